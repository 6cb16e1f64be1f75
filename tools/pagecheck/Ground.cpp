/*
 * Finds the colour behind a text and how far two colours stand apart. GetColor multiplies an
 * image's tint by the mean colour of its sprite, which MeasureMiddle reads from the PNG;
 * GetContrast compares luminances. An empty result means that there is no colour to judge by.
 */
#include "tools/pagecheck/Ground.h"

#include <cmath>

#include "engine/base/Strings.h"

namespace {
std::optional<Color> MeasureMiddle(const Sprite& sprite) {
    if (!sprite.GetBundle()) return std::nullopt;
    const std::string bytes = sprite.GetBundle()->Read(sprite.GetName() + ".sprite").value_or("");
    const std::optional<Picture> picture = Picture::FromPng(Sprite::FindPng(bytes));
    if (!picture) return std::nullopt;
    // The middle third each way: what nine-slices stretch.
    double sum[4] = {};
    int count = 0;
    for (int y = picture->height / 3; y < picture->height * 2 / 3; ++y)
        for (int x = picture->width / 3; x < picture->width * 2 / 3; ++x, ++count)
            for (int i = 0; i < 4; ++i) {
                const std::uint8_t* pixel = picture->At(x, y);
                // Colours weigh by their alpha, so the hidden colour of clear pixels does not tint
                // the mean.
                sum[i] += pixel[i] * (i < 3 ? pixel[3] / 255.0 : 1.0);
            }
    constexpr double leastCover = 0.6;
    // A middle that is half opaque and half clear covers 0.5 and gives no colour. A 1 x 1 picture
    // has no middle third, so count is 0.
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
    // A failed measurement is kept as well and not tried again.
    if (found == known.end()) found = known.emplace(sprite, MeasureMiddle(*sprite)).first;
    if (!found->second) return std::nullopt;
    return Color{found->second->r * tint.r, found->second->g * tint.g, found->second->b * tint.b, 1};
}

float GetContrast(Color a, Color b) {
    const double light = std::max(Luminance(a), Luminance(b)), dark = std::min(Luminance(a), Luminance(b));
    // Black and white give 1.05 / 0.05 = 21. The 0.05 also keeps black from dividing by zero.
    return float((light + 0.05) / (dark + 0.05));
}
