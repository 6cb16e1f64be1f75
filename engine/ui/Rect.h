#pragma once
// The rectangle of an interface node. Its place hangs on two anchors, given as shares of the parent's rectangle: where
// they coincide it keeps its size, where they differ it stretches with the parent. Units are those of the page,
// 750 wide; x right, y up. Node::SetLocalPosition and the like move it as well.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Graphic;
class LayoutElement;
class LayoutGroup;
class SizeFitter;

class Rect : public Component {
public:
    static void Describe(Class<Rect>& c);
    Rect();
    ~Rect() override;

    Vec2 GetAnchorMin() const { return anchorMin; }
    Vec2 GetAnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);  // keeps anchored position and size difference
    void SetAnchorMin(Vec2 value) { SetAnchors(value, anchorMax); }
    void SetAnchorMax(Vec2 value) { SetAnchors(anchorMin, value); }
    Vec2 GetPivot() const { return pivot; }
    void SetPivot(Vec2 value);
    // From the anchors to the pivot.
    Vec2 GetAnchoredPosition() const;
    void SetAnchoredPosition(Vec2 value);
    // By how much it is larger than the span of its anchors.
    Vec2 GetSizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 value);
    // From the lower left anchor to the lower left corner, and the same on the upper right.
    Vec2 GetOffsetMin() const { return GetAnchoredPosition() - sizeDelta * pivot; }
    void SetOffsetMin(Vec2 value);
    Vec2 GetOffsetMax() const { return GetAnchoredPosition() + sizeDelta * (Vec2(1) - pivot); }
    void SetOffsetMax(Vec2 value);

    Vec2 GetSize() const { return size; }
    float GetWidth() const { return size.x; }
    float GetHeight() const { return size.y; }
    void SetSize(Vec2 value);
    void SetWidth(float value) { SetSize({value, size.y}); }
    void SetHeight(float value) { SetSize({size.x, value}); }

    // In its own coordinates: the pivot is the origin.
    Area GetArea() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
    // The smallest upright rectangle around it in the world, in page units.
    Area GetWorldArea() const;
    // Screen points are pixels from the lower left corner. False when the rectangle shows its edge to the player.
    bool FromScreen(Vec2 screen, Vec2& local) const;
    bool Contains(Vec2 screen) const;

    // Rises with every change of size or pivot.
    std::uint32_t GetSizeVersion() const { return sizeVersion; }

    bool IsPartOfNode() const override { return true; }
    void ParentChanged() override;
    void Enabled() override { Place(); }
    void CopyFrom(const Component& original, const CopyMap& copies) override;

private:
    friend class Graphic;
    friend class Layout;
    friend class LayoutElement;
    friend class LayoutGroup;
    friend class LayoutRule;
    friend class SizeFitter;
    Vec2 GetOrigin() const;  // of anchored positions, in the parent's coordinates
    void TakeMove();         // what was set on the node itself
    void Place();            // brings size and local position in line with the parent

    Vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f};
    Vec2 anchored{0}, sizeDelta{100};
    Vec2 size{100};
    Vec2 placed{0};  // the local position that belongs to `anchored`
    std::uint32_t sizeVersion = 1;
    // The first of each kind on this node, for the layout.
    Ref<Graphic> graphic;
    Ref<LayoutElement> element;
    Ref<LayoutGroup> group;
    Ref<SizeFitter> fitter;
    bool waits = false;  // for its layout
};
