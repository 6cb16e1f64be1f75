/*
 * Works out the size and local position of an interface node from its parent's rectangle and
 * writes the position to the node. Setters store their value and go through Place, which passes a
 * change of size on to the child rectangles. As the node can also be moved directly, `placed`
 * holds the local position that `anchored` accounts for, and a difference between the two is
 * counted as a move.
 */
#include "engine/ui/Rect.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

DESCRIBED(Rect);

void Rect::Describe(Class<Rect>& c) {
    c.base<Component>()
        .property("AnchorMin", &Rect::GetAnchorMin, &Rect::SetAnchorMin)
        .property("AnchorMax", &Rect::GetAnchorMax, &Rect::SetAnchorMax)
        .property("Pivot", &Rect::GetPivot, &Rect::SetPivot)
        .property("AnchoredPosition", &Rect::GetAnchoredPosition, &Rect::SetAnchoredPosition)
        .property("SizeDelta", &Rect::GetSizeDelta, &Rect::SetSizeDelta)
        .method("GetSize", &Rect::GetSize)
        .method("SetSize", &Rect::SetSize);
}

Rect::Rect() { GetNode().rect = this; }

Rect::~Rect() = default;

void Rect::CopyFrom(const Component& original, const CopyMap&) {
    const auto& from = static_cast<const Rect&>(original);
    anchorMin = from.anchorMin;
    anchorMax = from.anchorMax;
    pivot = from.pivot;
    sizeDelta = from.sizeDelta;
    // The getter includes a direct move of the original's node. Setting `placed` to this node's
    // own position then keeps Place from adding a difference.
    anchored = from.GetAnchoredPosition();
    placed = Vec2(GetNode().GetLocalPosition());
    Place();
}

// Under a parent 750 wide with its pivot at 0.5, both anchors at 0 give 750 * (0 - 0.5) = -375,
// the parent's left edge.
Vec2 Rect::GetOrigin() const {
    const Node* parent = GetNode().GetParent();
    const Rect* above = parent ? parent->GetRect() : nullptr;
    if (!above) return Vec2(0);
    return above->size * (glm::mix(anchorMin, anchorMax, pivot) - above->pivot);
}

Vec2 Rect::GetAnchoredPosition() const {
    const Vec2 now = GetNode().GetLocalPosition();
    return now == placed ? anchored : anchored + (now - placed);
}

void Rect::TakeMove() {
    anchored = GetAnchoredPosition();
    placed = Vec2(GetNode().GetLocalPosition());
}

// A node that was to keep its place in the world has a new local one: that is where it now belongs.
void Rect::ParentChanged() {
    const Vec2 now = GetNode().GetLocalPosition();
    // An unchanged position skips this: `anchored` stays, and Place moves the node to the same
    // offset from its anchors in the new parent.
    if (now != placed) anchored = now - GetOrigin();
    placed = now;
    Place();
}

// Takes over direct moves first, or writing the position would undo them. Anchors 0 and 1 under a
// parent 750 wide with a size difference of -20 give a width of 730.
void Rect::Place() {
    TakeMove();
    const Node* parent = GetNode().GetParent();
    const Rect* above = parent ? parent->GetRect() : nullptr;
    const Vec2 now = (above ? above->size * (anchorMax - anchorMin) : Vec2(0)) + sizeDelta;
    placed = GetOrigin() + anchored;
    GetNode().SetLocalPosition(Vec3(placed, GetNode().GetLocalPosition().z));
    // Children depend on this size and pivot alone, so a mere move ends here.
    if (now == size) return;
    size = now;
    ++sizeVersion;
    Layout::Touch(*this);
    for (const Node* child : GetNode().children)
        if (child->rect) child->rect->Place();
}

void Rect::SetAnchors(Vec2 min, Vec2 max) {
    if ((anchorMin == min && anchorMax == max) || !GetNode().IsNumber(min + max)) return;
    anchorMin = min;
    anchorMax = max;
    Place();
}

void Rect::SetPivot(Vec2 value) {
    if (pivot == value) return;
    pivot = value;
    ++sizeVersion;
    Place();
    // Place stops early while the size is the same, but the children's origins depend on this
    // pivot too.
    for (const Node* child : GetNode().children)
        if (child->rect) child->rect->Place();
}

void Rect::SetAnchoredPosition(Vec2 value) {
    if (!GetNode().IsNumber(value)) return;
    anchored = value;
    // Drops a direct move not yet taken over, which Place would otherwise add to the new value.
    placed = Vec2(GetNode().GetLocalPosition());
    Place();
}

void Rect::SetSizeDelta(Vec2 value) {
    if (sizeDelta == value || !GetNode().IsNumber(value)) return;
    sizeDelta = value;
    Place();
}

void Rect::SetSize(Vec2 value) {
    // The span of the anchors stays, so the difference takes the whole change: from size 700 with
    // -50, asking for 600 gives -150.
    if (value != size) SetSizeDelta(sizeDelta + value - size);
}

// Leaves the upper right corner in place. With the pivot at 0.5, a change of 10 shifts the pivot
// by 5 and shrinks the size by 10.
void Rect::SetOffsetMin(Vec2 value) {
    const Vec2 change = value - GetOffsetMin();
    TakeMove();
    anchored += change * (Vec2(1) - pivot);
    sizeDelta -= change;
    Place();
}

void Rect::SetOffsetMax(Vec2 value) {
    const Vec2 change = value - GetOffsetMax();
    TakeMove();
    anchored += change * pivot;
    sizeDelta += change;
    Place();
}

Area Rect::GetWorldArea() const {
    const Mat4& matrix = GetNode().GetMatrix();
    const Area area = GetArea();
    Vec2 low(1e30f), high(-1e30f);
    // A turned rectangle may have its extremes at any corner, so all four are measured.
    for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1), Vec2(1, 1)}) {
        const Vec2 local = Vec2(area.x, area.y) + corner * size;
        const Vec2 world = Vec2(matrix[0]) * local.x + Vec2(matrix[1]) * local.y + Vec2(matrix[3]);
        low = glm::min(low, world);
        high = glm::max(high, world);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Pages are seen straight from the front, so the place on the screen decides alone.
bool Rect::FromScreen(Vec2 screen, Vec2& local) const {
    const Mat4& matrix = GetNode().GetMatrix();
    const Vec2 right(matrix[0]), up(matrix[1]), from = Vec2(Canvas::ToWorld(screen)) - Vec2(matrix[3]);
    // The determinant of the two axes. Near zero they span no area and cannot be inverted; `local`
    // is then left unset.
    const float extent = right.x * up.y - right.y * up.x;
    if (std::abs(extent) < 1e-9f) return false;
    local = {(from.x * up.y - from.y * up.x) / extent, (right.x * from.y - right.y * from.x) / extent};
    return true;
}

bool Rect::Contains(Vec2 screen) const {
    Vec2 local;
    return FromScreen(screen, local) && GetArea().Contains(local);
}
