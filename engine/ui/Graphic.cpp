/*
 * Keeps the colour of a graphic and builds its shape only when someone asks for it after a change.
 * Setters just mark the graphic; GetShape builds, lets the active mesh effects of the node alter
 * the result, and raises the version by which a canvas notices it.
 */
#include "engine/ui/Graphic.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"

DESCRIBED(Graphic);

void Graphic::Describe(Class<Graphic>& c) {
    c.base<Component>()
        .property("color", &Graphic::GetColor, &Graphic::SetColor)
        .field("takesHits", &Graphic::takesHits);
}

Graphic::Graphic() {
    Rect* rect = GetNode().GetRect();
    if (!rect) rect = GetNode().Add<Rect>();
    // With several graphics on a node, the first keeps this place.
    if (!rect->graphic) rect->graphic = this;
}

void Graphic::SetColor(Color value) {
    if (color == value) return;
    color = value;
    changed = true;
}

void Graphic::MarkSizeChanged() {
    changed = true;
    Layout::Touch(GetRect());
}

const Shape2D& Graphic::GetShape() {
    if (!IsOutdated()) return shape;
    // Reset before building, so that a mark set during Build leads to another build at the next
    // call.
    changed = false;
    builtSize = GetRect().GetSizeVersion();
    ++shapeVersion;
    shape.Clear();
    Guard("shape", [this] {
        Build(shape);
        for (MeshEffect* effect : GetNode().GetAll<MeshEffect>())
            if (effect->IsActive()) effect->ModifyShape(shape);
    });
    return shape;
}

void MeshEffect::MarkChanged() {
    if (auto* graphic = GetNode().Get<Graphic>()) graphic->MarkChanged();
}
