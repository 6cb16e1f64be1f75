#pragma once
// Whatever a page shows: images, texts and shapes of your own. Override Build; everything else follows.
#include "engine/draw/Shape2D.h"
#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"

class Material;

class Graphic : public Component, public LayoutPart {
public:
    static void Describe(Class<Graphic>& c);
    Graphic();

    Rect& GetRect() const { return *GetNode().GetRect(); }
    Color GetColor() const { return color; }
    void SetColor(Color value);
    float GetAlpha() const { return color.a; }
    void SetAlpha(float value) { SetColor(color.WithAlpha(value)); }
    // Whether the pointer stops at it. Images do, texts let it through.
    bool takesHits = true;
    // Refuses the pointer at a point in its own coordinates, as round buttons do.
    virtual bool AcceptsHit(Vec2 point) { return true; }

    // The shape is built anew before the next drawing.
    void MarkChanged() { changed = true; }
    // The size it asks of a layout may be another.
    void MarkSizeChanged();
    // Built now if anything changed.
    const Shape2D& GetShape();
    // A look of its own (engine/draw/PageLooks.cpp); null for the plain one.
    virtual std::shared_ptr<Material> GetLook() const { return nullptr; }
    std::uint32_t GetShapeVersion() const { return shapeVersion; }

    LayoutSize GetLayoutSize(int axis) const override { return {}; }

protected:
    // Adds corners and triangles, in the rectangle's own coordinates, to the empty shape.
    virtual void Build(Shape2D& shape) = 0;
    // Asked in every frame that shows it: cheap.
    virtual bool IsOutdated() const { return changed || builtSize != GetRect().GetSizeVersion(); }

private:
    Color color;
    bool changed = true;
    std::uint32_t builtSize = 0, shapeVersion = 0;
    Shape2D shape;
};

// Changes the shape of the graphic on the same node after it was built; several act in component order.
class MeshEffect : public Component {
public:
    virtual void ModifyShape(Shape2D& shape) = 0;
    void MarkChanged();  // have the graphic built anew
    void Enabled() override { MarkChanged(); }
    void Disabled() override { MarkChanged(); }
};

// Refuses the pointer for the graphic on the same node, at a point in the node's own coordinates.
class HitFilter {
public:
    virtual ~HitFilter() = default;
    virtual bool AcceptsHit(Vec2 point) = 0;
};
