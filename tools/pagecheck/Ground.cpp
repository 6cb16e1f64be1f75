#include "tools/pagecheck/Ground.h"

#include <cmath>

#include "engine/base/Strings.h"

namespace {
// The atlas of the sprite that was asked for last; a page's sprites mostly share one.
const Picture& GetAtlas(Bundle& bundle, const std::string& entry) {
    static std::map<std::string, Picture> atlases;
    std::string key = bundle.GetFile().string() + "/" + entry;
    auto found = atlases.find(key);
    if (found != atlases.end()) return found->second;
    return atlases[key] = Picture::FromPng(bundle.Read(entry).value_or("")).value_or(Picture());
}

std::optional<Color> MeasureMiddle(const Sprite& sprite) {
    if (!sprite.GetBundle()) return std::nullopt;
    const std::string text = sprite.GetBundle()->Read(sprite.GetName() + ".sprite").value_or("");
    const std::vector<std::string_view> parts = Split(Trim(text), ' ');
    if (parts.size() < 5) return std::nullopt;
    const Picture& atlas = GetAtlas(*sprite.GetBundle(), std::string(parts[0]));
    int place[4];
    for (std::size_t i = 0; i < 4; ++i) place[i] = int(ParseInt(parts[i + 1]).value_or(0));
    // The middle third each way: what nine-slices stretch.
    double sum[4] = {};
    int count = 0;
    for (int y = place[1] + place[3] / 3; y < place[1] + place[3] * 2 / 3 && y < atlas.height; ++y)
        for (int x = place[0] + place[2] / 3; x < place[0] + place[2] * 2 / 3 && x < atlas.width; ++x, ++count)
            for (int i = 0; i < 4; ++i) sum[i] += atlas.At(x, y)[i] * (i < 3 ? atlas.At(x, y)[3] / 255.0 : 1.0);
    constexpr double leastCover = 0.6;
    if (count == 0 || sum[3] < leastCover * 255 * count) return std::nullopt;
    const double opaque = sum[3] / 255;
    return Color{float(sum[0] / opaque / 255), float(sum[1] / opaque / 255), float(sum[2] / opaque / 255), 1};
}

double Luminance(Color color) {
    auto linear = [](float part) { return part <= 0.04045f ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4); };
    return 0.2126 * linear(color.r) + 0.7152 * linear(color.g) + 0.0722 * linear(color.b);
}
}  // namespace

std::optional<Color> Grounds::GetColor(const Image& image) {
    const Color tint = image.GetColor();
    if (tint.a < 0.6f) return std::nullopt;
    const Sprite* sprite = image.GetSprite().get();
    if (!sprite) return tint;
    auto found = known.find(sprite);
    if (found == known.end()) found = known.emplace(sprite, MeasureMiddle(*sprite)).first;
    if (!found->second) return std::nullopt;
    return Color{found->second->r * tint.r, found->second->g * tint.g, found->second->b * tint.b, 1};
}

float GetContrast(Color a, Color b) {
    const double light = std::max(Luminance(a), Luminance(b)), dark = std::min(Luminance(a), Luminance(b));
    return float((light + 0.05) / (dark + 0.05));
}
