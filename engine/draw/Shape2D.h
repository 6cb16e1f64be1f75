#pragma once
// Flat triangles of an interface graphic, in the units of its rectangle. Effects may move, recolour, add or drop
// corners. Images and characters both come as quads of four corners: upper left, upper right, lower right, lower left.
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Gpu.h"

struct Tint {  // a colour in four bytes
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    Tint() = default;
    Tint(const Color& color);
    bool operator==(const Tint&) const = default;
};

struct Corner2D {
    static constexpr std::uint8_t glyphs = 255;  // as `picture`: the characters' own texture
    Vec2 at{0};
    Vec2 uv{0};
    Tint color;
    Tint edge;                 // the outline of characters; of no use elsewhere
    std::uint8_t picture = 0;  // which of the shape's textures
    std::uint8_t grey = 0;     // 255 takes all colour out
    std::uint8_t unused[2] = {};
};

struct Shape2D {
    std::vector<Corner2D> corners;
    std::vector<std::uint16_t> triangles;            // clockwise
    std::vector<std::shared_ptr<Texture>> textures;  // at most 7; null is plain white
    bool upright = false;  // made of upright rectangles: its edges may be moved to whole pixels

    void Clear();
    // A rectangle with the texture's part `uv` on it, both as x, y, width, height.
    void AddQuad(const Area& place, const Area& uv, Tint color, std::uint8_t picture = 0);
    void AddQuad(const Corner2D (&quad)[4]);
    int AddCorner(Vec2 at, Vec2 uv, Tint color) {
        corners.push_back({at, uv, color, {}, 0, 0, {}});
        return int(corners.size()) - 1;
    }
    void AddTriangle(int a, int b, int c) {
        for (const int index : {a, b, c}) triangles.push_back(std::uint16_t(index));
    }
};
