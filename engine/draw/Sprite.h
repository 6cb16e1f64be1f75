#pragma once
// A picture in an atlas, as the packer writes it: "NAME.sprite" holds "ATLAS.png x y width height left bottom right
// top", in pixels from the upper left corner, then the borders that keep their size when the picture is stretched.
#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Gpu.h"

class Sprite : public Asset {
public:
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        bool IsEmpty() const { return left + bottom + right + top <= 0; }
    };
    static std::shared_ptr<Sprite> Load(Bundle& bundle, std::string_view name, std::string bytes);
    // `place` in pixels from the texture's upper left corner.
    static std::shared_ptr<Sprite> Make(std::shared_ptr<Texture> texture, Area place, Border border);

    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    Vec2 GetSize() const { return {place.width, place.height}; }
    const Border& GetBorder() const { return border; }
    Area GetUv() const;       // of the whole picture; v grows upwards
    Area GetInnerUv() const;  // of the part inside the borders

private:
    Sprite() = default;
    std::shared_ptr<Texture> texture;
    Area place;
    Border border;
};
