#pragma once
// A small picture, as the packer writes it: "NAME.sprite" begins with a line "left bottom right top density", the
// borders that keep their size when the picture is stretched and how many pixels make a page unit, so that panels stay
// sharp on dense screens. A PNG follows.
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/SpriteSheet.h"

class Sprite : public Asset {
public:
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool IsEmpty() const { return left + bottom + right + top <= 0; }
    };
    static std::shared_ptr<Sprite> Load(Bundle& bundle, std::string_view name, std::string bytes);
    static std::string_view FindPng(std::string_view bytes);  // of what was packed
    // `place` and `border` in pixels, from the texture's upper left corner; `density` is pixels for each page unit.
    static std::shared_ptr<Sprite> Make(std::shared_ptr<Texture> texture, Area place, Border border, float density = 1);

    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    Vec2 GetSize() const { return Vec2(place.width, place.height) / density; }  // in page units, like the border
    Border GetBorder() const {
        return {border.left / density, border.bottom / density, border.right / density, border.top / density};
    }
    Area GetUv() const;       // of the whole picture; v grows upwards
    Area GetInnerUv() const;  // of the part inside the borders

private:
    Sprite() = default;
    std::unique_ptr<SpriteSheet::Place> held;  // unless it was made of another texture
    std::shared_ptr<Texture> texture;
    Area place;
    Border border;
    float density = 1;
};
