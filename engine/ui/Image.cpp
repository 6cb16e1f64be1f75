/*
 * Builds the corners of two kinds of picture: one with a sprite, slices, partial filling and grey
 * tones, and one that shows a texture as a single quad. Setters only store a value and mark the
 * graphic; the corners are made when Build runs. There an Image settles area and tint, adds one
 * quad or up to nine, cuts them by the fill, and only then writes grey and edge, so that corners
 * made by the cut get them too.
 */
#include "engine/ui/Image.h"

#include "engine/scene/Describe.h"

DESCRIBED(Image);
DESCRIBED(RawImage);
DESCRIBED_ENUM(
    Image::Fill,
    {{"None", 0}, {"Right", 1}, {"Left", 2}, {"Up", 3}, {"Down", 4}, {"Clockwise", 5}, {"CounterClockwise", 6}});

void Image::Describe(Class<Image>& c) {
    c.base<Graphic>()
        .property("fillAmount", &Image::GetFill, &Image::SetFill)
        .property("fillKind", &Image::GetFillKind, &Image::SetFillKind)
        .property("sliced", &Image::IsSliced, &Image::SetSliced)
        .property("keepsAspect", &Image::KeepsAspect, &Image::SetKeepsAspect)
        .property("grey", &Image::IsGrey, &Image::SetGrey)
        .method("SetNativeSize", &Image::SetNativeSize);
}

// The copy shares sprite and material with the original. Neither is among the properties named in
// Describe.
void Image::CopyFrom(const Component& original, const CopyMap&) {
    const auto& from = static_cast<const Image&>(original);
    sprite = from.sprite;
    material = from.material;
    MarkChanged();
}

void Image::SetSprite(std::shared_ptr<Sprite> value) {
    if (sprite == value) return;
    sprite = std::move(value);
    // GetLayoutSize depends on the sprite, so a layout has to hear of the new one as well.
    MarkSizeChanged();
}

// Most settings change nothing when they are set to what they are.
template <class T>
void Image::Change(T& field, T value) {
    if (field == value) return;
    field = value;
    MarkChanged();
}
void Image::SetFill(float share) { Change(fill, share > 0 ? std::min(share, 1.f) : 0.f); }  // 0 of 0 is 0
void Image::SetFillKind(Fill value) { Change(fillKind, value); }
void Image::SetSliced(bool on) { Change(sliced, on); }
void Image::SetKeepsAspect(bool on) { Change(keepsAspect, on); }
void Image::SetGrey(bool on) { Change(grey, on); }

void Image::SetMaterial(std::shared_ptr<Material> value) { Change(material, std::move(value)); }

void Image::SetNativeSize() {
    if (sprite) GetRect().SetSize(sprite->GetSize());
}

LayoutSize Image::GetLayoutSize(int axis) const { return {0, sprite ? sprite->GetSize()[axis] : 0, 0}; }

Area Image::GetDrawnArea() const {
    Area area = GetRect().GetArea();
    if (!keepsAspect || !sprite) return area;
    const Vec2 size = sprite->GetSize();
    // The smaller scale lets the whole sprite fit. A sprite of 50 by 50 in 200 by 100 gets min(4,
    // 2) = 2 and is drawn 100 by 100, beginning 50 from the left.
    const float scale = std::min(area.width / size.x, area.height / size.y);
    const Vec2 left = Vec2(area.width, area.height) - size * scale;
    return {area.x + left.x / 2, area.y + left.y / 2, size.x * scale, size.y * scale};
}

void Image::Build(Shape2D& shape) {
    // Leaves the shape empty, without even a texture.
    if (fill <= 0) return;
    shape.textures.push_back(sprite ? sprite->GetTexture() : nullptr);
    shape.upright = true;
    const Area area = GetDrawnArea();
    Color tint = GetColor();
    const bool greyed = grey || (sprite && tint == Color{0, 0, 0, 1});
    // Black was only the sign for grey; kept as the tint it would leave the picture black.
    if (greyed && tint == Color{0, 0, 0, 1}) tint = {1, 1, 1, 1};
    if (sprite && sliced && !sprite->GetBorder().IsEmpty())
        AddSlices(shape, area, tint);
    else
        shape.AddQuad(area, sprite ? sprite->GetUv() : Area{0, 0, 1, 1}, tint);
    if (fill < 1) CutFill(shape, area);
    for (Corner2D& corner : shape.corners) {
        corner.grey = greyed ? 255 : 0;
        // The place of the corner in the drawn area, counted from the lower left, which a material
        // receives in edge. For an area that begins at 100 and is 10 wide, a corner at 105 gives
        // 0.5. Dividing by at least 1 avoids a division by zero in an empty area.
        const Vec2 share = (corner.at - Vec2(area.x, area.y)) / glm::max(Vec2(area.width, area.height), Vec2(1));
        if (material) corner.edge = Color{share.x, share.y, 0, 1};
    }
}

// Nine parts: corners keep their size, edges stretch one way, the middle both ways.
void Image::AddSlices(Shape2D& shape, const Area& area, Tint tint) const {
    const Sprite::Border& border = sprite->GetBorder();
    const Area outer = sprite->GetUv(), inner = sprite->GetInnerUv();
    // Borders shrink together where the picture is smaller than they are.
    const float fitX = std::min(1.f, area.width / std::max(border.left + border.right, 1.f));
    const float fitY = std::min(1.f, area.height / std::max(border.bottom + border.top, 1.f));
    // One factor for both axes keeps the corners in proportion. With borders of 20 and 20 in a
    // width of 30 and height enough, it is 0.75: both corners become 15 wide and the middle column
    // has no width left.
    const float fit = std::min(fitX, fitY);
    const float x[4] = {area.x, area.x + border.left * fit, area.x + area.width - border.right * fit,
                        area.x + area.width};
    const float y[4] = {area.y, area.y + border.bottom * fit, area.y + area.height - border.top * fit,
                        area.y + area.height};
    // The cuts in the texture do not shrink with the borders, so a shrunken corner still shows the
    // whole corner of the sprite.
    const float u[4] = {outer.x, inner.x, inner.x + inner.width, outer.x + outer.width};
    const float v[4] = {outer.y, inner.y, inner.y + inner.height, outer.y + outer.height};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const float width = x[column + 1] - x[column], height = y[row + 1] - y[row];
            if (width <= 0 || height <= 0) continue;
            shape.AddQuad({x[column], y[row], width, height},
                          {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, tint);
        }
}

namespace {
// Only place and texture coordinates are mixed; the rest comes from the first corner, which
// suffices because a quad is added with a single tint.
Corner2D Mix(const Corner2D& a, const Corner2D& b, float share) {
    Corner2D mixed = a;
    mixed.at = glm::mix(a.at, b.at, share);
    mixed.uv = glm::mix(a.uv, b.uv, share);
    return mixed;
}

// Keeps what lies on the side of the line through `point` to which `normal` shows.
std::vector<Corner2D> Keep(const std::vector<Corner2D>& polygon, Vec2 point, Vec2 normal) {
    std::vector<Corner2D> kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        // The last corner is joined to the first, so the closing edge is cut as well.
        const Corner2D &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        const float start = glm::dot(from.at - point, normal), end = glm::dot(to.at - point, normal);
        if (start >= 0) kept.push_back(from);
        // The edge crosses the line where the distance becomes 0: distances of 3 and -1 give a
        // share of 3 / 4. The signs differ here, so the divisor cannot be 0.
        if ((start >= 0) != (end >= 0)) kept.push_back(Mix(from, to, start / (start - end)));
    }
    return kept;
}

void AddPolygon(Shape2D& shape, const std::vector<Corner2D>& polygon) {
    const int first = int(shape.corners.size());
    shape.corners.insert(shape.corners.end(), polygon.begin(), polygon.end());
    // A fan around the first corner, right only for convex polygons, which a quad stays however
    // often it is cut by lines. Five corners give three triangles, fewer than three give none.
    for (int i = 2; i < int(polygon.size()); ++i) shape.AddTriangle(first, first + i - 1, first + i);
}
}  // namespace

// Cuts the finished picture by straight lines: one for a bar, two half planes for a sector that begins at the top.
void Image::CutFill(Shape2D& shape, const Area& area) const {
    const Shape2D whole = std::exchange(shape, {});
    // The exchange emptied the textures too, and the cut quads still need them.
    shape.textures = whole.textures;
    // Depends on the order of the enum: the kinds before Clockwise cut parallel to the sides.
    shape.upright = fillKind < Fill::Clockwise;
    const Vec2 low(area.x, area.y), high(area.x + area.width, area.y + area.height), middle = area.Center();
    const float side = fillKind == Fill::CounterClockwise ? -1.f : 1.f;
    const float angle = fill * 360 * toRadians;
    // Normals of the two lines through the middle. Clockwise with a fill of 0.25 they are (1, 0)
    // and (0, 1), which leaves the upper right quarter; counterclockwise the first is (-1, 0),
    // which leaves the upper left.
    const Vec2 first(side, 0), second = Vec2(-side * std::cos(angle), std::sin(angle));
    // Relies on each four corners in a row forming one quad, as AddQuad adds them; each is cut by
    // itself.
    for (std::size_t i = 0; i + 3 < whole.corners.size(); i += 4) {
        const std::vector<Corner2D> quad(whole.corners.begin() + std::ptrdiff_t(i),
                                         whole.corners.begin() + std::ptrdiff_t(i) + 4);
        switch (fillKind) {
            case Fill::None:
            case Fill::Right:
                // For a picture from 0 to 200 and a fill of 0.25 the line lies at 50, and the
                // normal to the left keeps what is before it. Left mirrors this and keeps what is
                // beyond 150.
                AddPolygon(shape, Keep(quad, glm::mix(low, high, fill), {-1, 0}));
                break;
            case Fill::Left:
                AddPolygon(shape, Keep(quad, glm::mix(high, low, fill), {1, 0}));
                break;
            case Fill::Up:
                AddPolygon(shape, Keep(quad, glm::mix(low, high, fill), {0, -1}));
                break;
            case Fill::Down:
                AddPolygon(shape, Keep(quad, glm::mix(high, low, fill), {0, 1}));
                break;
            default:
                // Up to half, the sector is what both half planes share. Beyond that it is no
                // longer convex, so the first half is added whole and the second line cuts only
                // the other half: at 0.75 the lower quarter of that half is added.
                if (fill <= 0.5f) {
                    AddPolygon(shape, Keep(Keep(quad, middle, first), middle, second));
                    break;
                }
                AddPolygon(shape, Keep(quad, middle, first));
                AddPolygon(shape, Keep(Keep(quad, middle, -first), middle, second));
        }
    }
}

void RawImage::Describe(Class<RawImage>& c) { c.base<Graphic>().method("SetNativeSize", &RawImage::SetNativeSize); }

void RawImage::CopyFrom(const Component& original, const CopyMap&) {
    const auto& from = static_cast<const RawImage&>(original);
    texture = from.texture;
    uv = from.uv;
    MarkChanged();
}

// Marks without comparing, so even the same texture leads to a new build.
void RawImage::SetTexture(std::shared_ptr<Texture> value) {
    texture = std::move(value);
    MarkChanged();
}

void RawImage::SetUv(Area value) {
    uv = value;
    MarkChanged();
}

void RawImage::SetNativeSize() {
    // One page unit for each pixel of the texture; without a texture the size stays as it is.
    if (texture) GetRect().SetSize(Vec2(texture->GetWidth(), texture->GetHeight()));
}

void RawImage::Build(Shape2D& shape) {
    shape.textures.push_back(texture);
    shape.upright = true;
    shape.AddQuad(GetRect().GetArea(), uv, GetColor());
}
