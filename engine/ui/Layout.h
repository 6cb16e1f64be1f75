#pragma once
// Rows, columns and grids that place their children, and rectangles that take the size of their content. Whatever
// changed is laid out once before the frame is drawn; Layout::Now gives the result at once.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Rect;

struct LayoutSize {
    float least = 0, wanted = 0;
    float share = 0;  // of the room that is left over
};

// Implemented by what knows the size its node should have.
class LayoutPart {
public:
    virtual ~LayoutPart() = default;
    virtual LayoutSize GetLayoutSize(int axis) const = 0;  // 0 width; 1 height, for the present width
};

// What a node asks for, over what its content says. Negative values leave that alone.
class LayoutElement : public Component {
public:
    static void Describe(Class<LayoutElement>& c);
    LayoutElement();
    Vec2 least{-1}, wanted{-1}, share{-1};
    bool ignored = false;  // the parent's layout leaves it where it is
    void Enabled() override;
    void Disabled() override;
};

// Base of what places children or sizes its own node. Call Changed after setting a field by code.
class LayoutRule : public Component {
public:
    LayoutRule();
    virtual void Apply(int axis) = 0;
    void ApplyHorizontal() { Apply(0); }
    void ApplyVertical() { Apply(1); }
    void Changed();
    void Enabled() override { Changed(); }
    void Disabled() override { Changed(); }
};

class LayoutGroup : public LayoutRule, public LayoutPart {
public:
    static void Describe(Class<LayoutGroup>& c);
    LayoutGroup();
    Vec4 padding{0};  // left, bottom, right, top
    Vec2 gap{0};
    Vec2 align{0, 1};  // of the children in the room that is left over: 0 left and bottom, 1 right and top
    void ChildrenChanged() override { Changed(); }
    std::string GetPadding() const;  // as templates write it
    void SetPadding(std::string text);

protected:
    std::vector<Rect*> GetMembers() const;
    float GetMargins(int axis) const { return padding[axis] + padding[axis + 2]; }
    // From the left or from the top edge.
    void Place(Rect& child, int axis, float start, float size) const;
};

// Children one after the other, from the left or from the top.
class LineGroup : public LayoutGroup {
public:
    static void Describe(Class<LineGroup>& c);
    // Gives the children the size they ask for; off, they keep their own.
    bool sizesWidth = false, sizesHeight = false;
    // Shares out the room that is left over: to sized children as size, else as space around them.
    bool fillsWidth = false, fillsHeight = false;
    bool backwards = false;
    LayoutSize GetLayoutSize(int axis) const override;
    void Apply(int axis) override;

private:
    virtual int GetAxis() const = 0;  // along which they stand
    LayoutSize Ask(const Rect& child, int axis) const;
    void ApplyAlong(const std::vector<Rect*>& members, float room);
    void ApplyAcross(const std::vector<Rect*>& members, float room);
};

class HorizontalGroup : public LineGroup {
public:
    static void Describe(Class<HorizontalGroup>& c);

private:
    int GetAxis() const override { return 0; }
};

class VerticalGroup : public LineGroup {
public:
    static void Describe(Class<VerticalGroup>& c);

private:
    int GetAxis() const override { return 1; }
};

// Cells of one size, row by row from the upper left.
class GridGroup : public LayoutGroup {
public:
    static void Describe(Class<GridGroup>& c);
    Vec2 cell{100};
    int columns = 0;  // 0: as many as fit
    LayoutSize GetLayoutSize(int axis) const override;
    void Apply(int axis) override;

private:
    int GetColumns(float width) const;
};

// Gives its own node the size that its content asks for.
class SizeFitter : public LayoutRule {
public:
    static void Describe(Class<SizeFitter>& c);
    SizeFitter();
    bool width = false, height = true;
    void Apply(int axis) override;
    // Whether one gives the rectangle its size along this axis.
    static bool Fits(const Rect& rect, int axis);
};

class Layout {
public:
    // The size a node asks for: its element's word first, then its content's.
    static LayoutSize Ask(const Rect& rect, int axis);
    // Something that a layout may depend on has changed here.
    static void Touch(Rect& rect);
    // Lays out what this node belongs to at once.
    static void Now(Rect& rect);
    // All that was touched: part of each frame, before drawing.
    static void Update();

private:
    static Rect& FindTop(Rect& rect);
    static void Apply(Rect& rect, int axis);
    static void Run(Rect& top);
};
