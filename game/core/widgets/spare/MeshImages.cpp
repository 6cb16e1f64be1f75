/*
 * Draws images as polygons, discs or rings, and limits pointer hits to the same outlines. A
 * MeshMask holds corners and triangle indices in its own coordinates; effects and buttons bring
 * them into theirs with SeenFrom. An effect throws away the rectangle it is given and builds the
 * polygon in its place, while its subclasses supply the texture and its range. CircleImage builds
 * its own corners and keeps the rims for the hit test.
 */
#include "game/core/widgets/spare/MeshImages.h"

#include "engine/assets/Assets.h"
#include "engine/scene/Describe.h"

DESCRIBED(MeshMask);
DESCRIBED(MeshEffectByMask);
DESCRIBED(MeshImage);
DESCRIBED(MeshRawImage);
DESCRIBED(MeshButton);
DESCRIBED(BaseImage);
DESCRIBED(CircleImage);

void MeshMask::Describe(Class<MeshMask>& c) {
    c.base<Component>().field("triangles", &MeshMask::triangles).field("vertices", &MeshMask::vertices);
}
void MeshEffectByMask::Describe(Class<MeshEffectByMask>& c) {
    c.base<Component>()
        .field("mask", &MeshEffectByMask::mask)
        .field("isRebuildMeshMask", &MeshEffectByMask::isRebuildMeshMask);
}
void MeshImage::Describe(Class<MeshImage>& c) { c.base<MeshEffectByMask>(); }
void MeshRawImage::Describe(Class<MeshRawImage>& c) { c.base<MeshEffectByMask>(); }
void MeshButton::Describe(Class<MeshButton>& c) { c.base<Component>().field("mask", &MeshButton::mask); }

void MeshMask::Created() {
    // Sets the mask on raw images that already exist below; the node's own is left out.
    for (MeshRawImage* image : GetNode().GetAllBelow<MeshRawImage>(false))
        if (&image->GetNode() != &GetNode()) {
            image->mask = this;
            image->MarkChanged();
        }
}

// Goes through world coordinates, so the two nodes may be moved, turned or scaled differently.
// Depth is dropped at the end.
List<Vec2> MeshMask::SeenFrom(const Node& node) const {
    List<Vec2> seen;
    for (const Vec2 corner : vertices) seen.Add(Vec2(node.ToLocal(GetNode().ToWorld(Vec3(corner, 0)))));
    return seen;
}

// The polygon is stored relative to this node, so moving, turning or scaling the node changes
// which part of the picture shows through, and the shape must be built again. Unchanged values
// return early to spare that work.
void MeshEffectByMask::LateFrame() {
    const Node& node = GetNode();
    const Vec3 position = node.GetLocalPosition(), scale = node.GetLocalScale();
    const Quat rotation = node.GetLocalRotation();
    if (position == lastPos && rotation == lastRot && scale == lastScale) return;
    lastPos = position;
    lastRot = rotation;
    lastScale = scale;
    MarkChanged();
}

void MeshEffectByMask::ModifyShape(Shape2D& shape) {
    // Read before Clear, which removes the corners that carry the color.
    const Tint tint = shape.corners.empty() ? Tint() : shape.corners[0].color;
    shape.Clear();
    // Without a mask the shape stays empty and nothing is drawn.
    if (!mask) return;
    vertices = mask->SeenFrom(GetNode());
    List<int> triangles = mask->triangles;
    const Rect& rect = *GetNode().GetRect();
    const Area area = rect.GetArea();
    if (isRebuildMeshMask) {
        const float right = area.x + area.width, top = area.y + area.height;
        List<Vec2> cut;
        // If the polygon and the image have nothing in common, the mask's own corners and
        // triangles stay in use, uncut.
        if (ImageUtil::PolygonClip(vertices, {{area.x, area.y}, {area.x, top}, {right, top}, {right, area.y}}, cut)) {
            // The hull ends on its starting point again. That second copy must go, as the
            // triangulation expects each corner once.
            if (cut.size() > 1 && glm::distance(cut.front(), cut.back()) < 1e-5f) cut.pop_back();
            vertices = cut;
            // The mask's indices refer to its own corners and do not fit the cut ones.
            triangles = Triangulator(cut).Triangulate();
        }
    }
    std::shared_ptr<Texture> texture;
    const Area uv = GetUvRange(texture);
    shape.textures.push_back(texture);
    for (const Vec2 corner : vertices) {
        // Corners are measured from the pivot, so adding it gives the share of the rectangle: with
        // pivot 0.5 and width 200, a corner at x 50 lies at 0.75. The lower limit on the size
        // prevents a division by zero.
        const Vec2 share = rect.GetPivot() + corner / glm::max(rect.GetSize(), Vec2(0.001f));
        shape.AddCorner(corner, {uv.x + uv.width * share.x, uv.y + uv.height * share.y}, tint);
    }
    // Indices come in threes. An incomplete last group is ignored, and a triangle that names a
    // corner outside the list is left out.
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        if (std::min({a, b, c}) >= 0 && std::max({a, b, c}) < vertices.Count()) shape.AddTriangle(a, b, c);
    }
}

Area MeshImage::GetUvRange(std::shared_ptr<Texture>& texture) const {
    const Image* image = GetNode().Get<Image>();
    // An empty range and an unset texture; the polygon is still drawn, in its tint.
    if (!image || !image->GetSprite()) return {};
    texture = image->GetSprite()->GetTexture();
    return image->GetSprite()->GetInnerUv();
}

Area MeshRawImage::GetUvRange(std::shared_ptr<Texture>& texture) const {
    const RawImage* image = GetNode().Get<RawImage>();
    if (!image || !image->GetTexture()) return {};
    texture = image->GetTexture();
    return image->GetUv();
}

bool MeshButton::AcceptsHit(Vec2 point) {
    const Image* image = GetNode().Get<Image>();
    // Without a sprite, a mask or corners there is no outline to test, so the button takes the
    // hit.
    if (!image || !image->GetSprite() || !mask || mask->vertices.empty()) return true;
    return ImageUtil::Contains(mask->SeenFrom(GetNode()), point);
}

void BaseImage::Describe(Class<BaseImage>& c) {
    c.base<Graphic>().property("sprite", &BaseImage::GetPath, &BaseImage::SetPath);
}

void BaseImage::SetPath(std::string path) {
    if (!path.empty()) SetSprite(Assets::Load<Sprite>(path));
}

void BaseImage::SetSprite(std::shared_ptr<Sprite> value) {
    if (m_Sprite == value) return;
    m_Sprite = std::move(value);
    // The layout size comes from the sprite, so a new one affects more than the drawing.
    MarkSizeChanged();
}

void BaseImage::SetOverrideSprite(std::shared_ptr<Sprite> value) {
    if (m_OverrideSprite == value) return;
    m_OverrideSprite = std::move(value);
    MarkSizeChanged();
}

void BaseImage::CopyFrom(const Component& original, const CopyMap&) {
    // The cast is unchecked: original must be a BaseImage. Both sprites are then shared with it,
    // not duplicated.
    const auto& from = static_cast<const BaseImage&>(original);
    m_Sprite = from.m_Sprite;
    m_OverrideSprite = from.m_OverrideSprite;
    MarkChanged();
}

LayoutSize BaseImage::GetLayoutSize(int axis) const {
    const auto& sprite = GetShownSprite();
    return {0, sprite ? sprite->GetSize()[axis] : 0, 0};
}

void BaseImage::Build(Shape2D& shape) {
    const auto& sprite = GetShownSprite();
    shape.textures.push_back(sprite ? sprite->GetTexture() : nullptr);
    shape.upright = true;
    shape.AddQuad(GetRect().GetArea(), sprite ? sprite->GetUv() : Area(), GetColor());
}

void CircleImage::Describe(Class<CircleImage>& c) {
    c.base<BaseImage>()
        .field("fillPercent", &CircleImage::fillPercent)
        .field("fill", &CircleImage::fill)
        .field("thickness", &CircleImage::thickness)
        .field("segements", &CircleImage::segements);
}

// Corners are laid from angle 0 counterclockwise around the pivot. The outer radius is the width
// times the pivot's x: width 100 and pivot 0.5 give 50, and a thickness of 5 puts the inner rim at
// 45.
void CircleImage::Build(Shape2D& shape) {
    innerVertices.clear();
    outterVertices.clear();
    const auto& sprite = GetShownSprite();
    shape.textures.push_back(sprite ? sprite->GetTexture() : nullptr);
    const Vec2 size = GetRect().GetSize();
    const Area uv = sprite ? sprite->GetUv() : Area();
    const float outer = size.x * GetRect().GetPivot().x;
    const float inner = outer - std::clamp(thickness, 0.f, size.x / 2);
    auto add = [&](Vec2 at) {
        return shape.AddCorner(
            at, {uv.x + uv.width * (0.5f + at.x / size.x), uv.y + uv.height * (0.5f + at.y / size.y)}, GetColor());
    };
    // Cut down to a whole number: half of 20 segments gives 10 rim points, joined by 9 steps.
    const int count = int(fillPercent * float(segements));
    // The middle is corner 0 of a disc, so its rim begins at 1. A ring has no middle corner.
    const int middle = fill ? add(Vec2(0)) : 0;
    for (int i = 0; i < count; ++i) {
        const float angle = float(i) / float(segements) * 360 * toRadians;
        const Vec2 way(std::cos(angle), std::sin(angle));
        if (!fill) innerVertices.Add(way * inner);
        if (!fill) add(way * inner);
        outterVertices.Add(way * outer);
        add(way * outer);
    }
    const int steps = fillPercent >= 1 ? count : count - 1;  // a whole turn closes
    for (int i = 0; i < steps; ++i) {
        // On a whole turn the last step wraps to the first rim point.
        const int next = (i + 1) % count;
        if (fill) {
            shape.AddTriangle(1 + i, middle, 1 + next);
            continue;
        }
        // A ring's corners lie in pairs, inner at 2i and outer at 2i + 1. Step 0 fills the piece
        // between the first two pairs with triangles 1, 0, 3 and 0, 2, 3.
        shape.AddTriangle(2 * i + 1, 2 * i, 2 * next + 1);
        shape.AddTriangle(2 * i, 2 * next, 2 * next + 1);
    }
}

// The hole of a ring is crossed by both rims.
bool CircleImage::AcceptsHit(Vec2 point) {
    if (!GetShownSprite()) return true;
    // Build fills the rims, so the shape is asked for before they are read.
    GetShape();
    // A point in the hole of a whole ring crosses 1 + 1 edges, which is even and refused; one in
    // the band crosses only the outer rim. A disc has no inner points and adds nothing for them.
    return (ImageUtil::CountCrossings(innerVertices, point) + ImageUtil::CountCrossings(outterVertices, point)) % 2 ==
           1;
}
