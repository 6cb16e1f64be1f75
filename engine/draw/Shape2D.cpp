/*
 * Collects corners and the triangles that index them. A quad brings four corners of its own and is
 * split along the line from its first to its third; the rectangle form works out the corners and
 * passes them on.
 */
#include "engine/draw/Shape2D.h"

namespace {
// Rounds to the nearest: 0.5 gives 128. Clamping first keeps values outside 0 to 1 from wrapping.
std::uint8_t ToByte(float share) { return std::uint8_t(std::clamp(share, 0.f, 1.f) * 255 + 0.5f); }
}  // namespace

Tint::Tint(const Color& color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

void Shape2D::Clear() {
    corners.clear();
    triangles.clear();
    textures.clear();
    upright = false;
}

void Shape2D::AddQuad(const Corner2D (&quad)[4]) {
    // With four corners present, the new triangles are 4, 5, 6 and 6, 7, 4.
    const int first = int(corners.size());
    corners.insert(corners.end(), quad, quad + 4);
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void Shape2D::AddQuad(const Area& place, const Area& uv, Tint color, std::uint8_t picture) {
    Corner2D quad[4];
    // Upper left first, then clockwise, with y growing upwards.
    const Vec2 corner[4] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    for (int i = 0; i < 4; ++i) {
        quad[i].at = {place.x + corner[i].x * place.width, place.y + corner[i].y * place.height};
        quad[i].uv = {uv.x + corner[i].x * uv.width, uv.y + corner[i].y * uv.height};
        quad[i].color = color;
        quad[i].picture = picture;
    }
    AddQuad(quad);
}
