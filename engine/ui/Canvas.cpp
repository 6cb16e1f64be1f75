/*
 * Keeps an outermost canvas as large as the page and converts between window pixels and page
 * units. A canvas is registered with PageDrawing while it is enabled, and taken out again when it
 * is disabled or destroyed. Both conversions use the same scale and the middle of the window, so
 * one undoes the other.
 */
#include "engine/ui/Canvas.h"

#include "engine/device/Window.h"
#include "engine/draw/DrawOrder.h"
#include "engine/scene/Describe.h"
#include "engine/ui/PageDrawing.h"
#include "engine/ui/Rect.h"

DESCRIBED(Canvas);
DESCRIBED(CanvasGroup);
DESCRIBED(ClipArea);

void Canvas::Describe(Class<Canvas>& c) {
    c.base<Component>().field("order", &Canvas::sortingOrder).field("ownSorting", &Canvas::ownSorting);
}
void CanvasGroup::Describe(Class<CanvasGroup>& c) {
    c.base<Component>().field("alpha", &CanvasGroup::alpha).field("takesHits", &CanvasGroup::takesHits);
}
void ClipArea::Describe(Class<ClipArea>& c) { c.base<Component>(); }

Canvas::Canvas() { GetNode().GetOrAdd<Rect>(); }
Canvas::~Canvas() { PageDrawing::Remove(*this); }

bool Canvas::IsRoot() const {
    const Node* parent = GetNode().GetParent();
    return !parent || !parent->GetAbove<Canvas>();
}

void Canvas::Enabled() {
    Fill();
    PageDrawing::Add(*this);
}
void Canvas::Disabled() { PageDrawing::Remove(*this); }

void Canvas::Fill() {
    // A nested canvas keeps the rectangle it was given. ParentChanged comes here too, so a canvas
    // that becomes outermost is fitted then.
    if (!IsRoot()) return;
    Rect& rect = *GetNode().GetRect();
    rect.SetAnchors(Vec2(0.5f), Vec2(0.5f));
    rect.SetPivot(Vec2(0.5f));
    rect.SetSize(DrawOrder::GetPageSize());
}

float Canvas::GetScale() { return DrawOrder::GetPageScale(); }

Vec3 Canvas::ToWorld(Vec2 screen) {
    // In a window of 800 by 600 with a scale of 2, the pixel (600, 300) becomes (100, 0).
    return Vec3((screen - Vec2(Window::GetWidth(), Window::GetHeight()) / 2.f) / GetScale(), 0);
}

Vec2 Canvas::ToScreen(Vec3 world) {
    return Vec2(world) * GetScale() + Vec2(Window::GetWidth(), Window::GetHeight()) / 2.f;
}
