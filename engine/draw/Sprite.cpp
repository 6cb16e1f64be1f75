#include "engine/draw/Sprite.h"

#include <charconv>

#include "engine/base/Log.h"
#include "engine/base/Strings.h"

namespace {
[[maybe_unused]] const bool known = AssetKind::Register<Sprite>(".sprite", &Sprite::Load);
}

std::shared_ptr<Sprite> Sprite::Load(Bundle& bundle, std::string_view name, std::string bytes) {
    const std::vector<std::string_view> parts = Split(Trim(bytes), ' ');
    float numbers[9] = {};
    bool good = parts.size() == 10 && EndsWith(parts[0], ".png");
    for (std::size_t i = 1; good && i < parts.size(); ++i) {
        const std::optional<double> number = ParseNumber(parts[i]);
        good = number.has_value();
        numbers[i - 1] = float(number.value_or(0));
    }
    std::shared_ptr<Texture> texture;
    if (good && numbers[8] > 0)
        texture = bundle.Load<Texture>(parts[0].substr(0, parts[0].size() - 4));
    else
        Log::Error("the sprite {0} is damaged: {1}", name, bytes);
    if (!texture) return nullptr;
    return Make(std::move(texture), {numbers[0], numbers[1], numbers[2], numbers[3]},
                {numbers[4], numbers[5], numbers[6], numbers[7]}, numbers[8]);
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
    return {place.x / width, 1 - (place.y + place.height) / height, place.width / width, place.height / height};
}

Area Sprite::GetInnerUv() const {
    const float width = float(texture->GetWidth()), height = float(texture->GetHeight());
    Area uv = GetUv();
    uv.x += border.left / width;
    uv.y += border.bottom / height;
    uv.width -= (border.left + border.right) / width;
    uv.height -= (border.bottom + border.top) / height;
    return uv;
}
