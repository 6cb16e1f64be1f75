/*
 * Reads ".sprite" entries, a line of five numbers followed by a PNG, and tells where the picture
 * lies on its texture. Load hands the PNG to SpriteSheet::Add, builds the sprite from the sheet
 * and area it gets back, and keeps that place in the sprite.
 */
#include "engine/draw/Sprite.h"

#include <charconv>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
[[maybe_unused]] const bool known = AssetKind::Register<Sprite>(".sprite", &Sprite::Load);
}

std::string_view Sprite::FindPng(std::string_view bytes) {
    // Without a line break the result is empty: the smaller value is the last index, and one more
    // is the end. For empty input the subtraction wraps and adding 1 brings it back to 0.
    return bytes.substr(std::min(bytes.find('\n'), bytes.size() - 1) + 1);
}

std::shared_ptr<Sprite> Sprite::Load(Bundle&, std::string_view name, std::string bytes) {
    const std::string_view png = FindPng(bytes);
    const std::vector<std::string_view> words =
        Split(Trim(std::string_view(bytes).substr(0, bytes.size() - png.size())), ' ');
    float numbers[5] = {};
    // Checked before the loop, so that a sixth word cannot be written past the array.
    bool good = words.size() == std::size(numbers);
    for (std::size_t i = 0; good && i < words.size(); ++i) {
        const std::optional<double> number = ParseNumber(words[i]);
        good = number.has_value();
        numbers[i] = float(number.value_or(0));
    }
    // The fifth number is the density and must be above 0.
    std::unique_ptr<SpriteSheet::Place> held = good && numbers[4] > 0 ? SpriteSheet::Add(std::string(png)) : nullptr;
    if (!held) {
        Log::Error("the sprite {0} is damaged", name);
        return nullptr;
    }
    std::shared_ptr<Sprite> sprite =
        Make(held->GetSheet(), held->GetArea(), {numbers[0], numbers[1], numbers[2], numbers[3]}, numbers[4]);
    sprite->held = std::move(held);
    return sprite;
}

std::shared_ptr<Sprite> Sprite::Make(std::shared_ptr<Texture> texture, Area place, Border border, float density) {
    std::shared_ptr<Sprite> sprite(new Sprite);
    sprite->texture = std::move(texture);
    sprite->place = place;
    sprite->border = border;
    sprite->density = density;
    return sprite;
}

Area Sprite::GetUv() const {
    const float width = float(texture->GetWidth()), height = float(texture->GetHeight());
    // The area counts from the top, uv from the bottom. On a sheet 100 high, an area at y 10 with
    // a height of 20 starts at 1 - 30 / 100 = 0.7.
    return {place.x / width, 1 - (place.y + place.height) / height, place.width / width, place.height / height};
}

Area Sprite::GetInnerUv() const {
    const float width = float(texture->GetWidth()), height = float(texture->GetHeight());
    // The origin moves in by the left and bottom border, while the size loses both sides.
    Area uv = GetUv();
    uv.x += border.left / width;
    uv.y += border.bottom / height;
    uv.width -= (border.left + border.right) / width;
    uv.height -= (border.bottom + border.top) / height;
    return uv;
}
