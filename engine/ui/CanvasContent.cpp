/*
 * Turns the tree below one canvas into flat lists of elements, groups and clips, paints the
 * graphics from them, draws the result and finds the nodes under a point. Collect fills the lists
 * when IsCurrent finds them stale, UpdateSurroundings works out fading and clipping, and Paint
 * runs only after a change. Groups and clips name their outer one by index, -1 for none; an outer
 * one is stored before its inner ones, so one pass forward settles them. Draw uses the part
 * numbers that Paint stored and therefore comes after Update.
 */
#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PageDrawing.h"
#include "engine/ui/Pointers.h"

namespace {
// Areas that do not meet give an extent of 0, not a negative one: for 0 to 10 and 15 to 20, left
// is 15 and right is 10, so the width is 0.
Area Cross(const Area& a, const Area& b) {
    const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
    const float right = std::min(a.x + a.width, b.x + b.width), top = std::min(a.y + a.height, b.y + b.height);
    return {left, bottom, std::max(right - left, 0.f), std::max(top - bottom, 0.f)};
}

Area ToPixels(const Area& world) {
    const Vec2 low = Canvas::ToScreen({world.x, world.y, 0}),
               size = Vec2(world.width, world.height) * Canvas::GetScale();
    return {low.x, low.y, size.x, size.y};
}

// Neither turned nor scaled: its edges can lie on whole pixels.
bool IsPlain(const Mat4& m) {
    return std::abs(m[0].x - 1) < 1e-4f && std::abs(m[1].y - 1) < 1e-4f && std::abs(m[0].y) < 1e-4f &&
           std::abs(m[1].x) < 1e-4f;
}

// An inactive canvas counts as not separate, so a collected one with ownSorting also makes the
// lists stale when it becomes active or inactive.
bool IsSeparate(const Canvas& canvas) { return canvas.IsActive() && canvas.ownSorting; }
}  // namespace

DESCRIBED(Backdrop);
void Backdrop::Describe(Class<Backdrop>& c) { c.base<Component>(); }

CanvasContent::~CanvasContent() = default;

// Canvases and what stands between the widgets may get another order, and the canvas another place, without a change
// of the tree below it.
bool CanvasContent::IsCurrent() const {
    if (!collected || tree != canvas.GetNode().GetTreeVersion()) return false;
    for (const auto& [other, separate] : canvases)
        if (IsSeparate(*other) != separate) return false;
    // Inserts of order 0 stand in elements, the others in sorted. Only a change between zero and
    // another order moves one to the other list; from 2 to 3 nothing has to be collected.
    for (const Element& element : elements)
        if (element.insert && element.insert->GetSortingOrder() != 0) return false;
    for (const DrawnInPage* insert : sorted)
        if (insert->GetSortingOrder() == 0) return false;
    return around == FindAround();
}

void CanvasContent::Collect() {
    collected = true;
    // The new elements remember no versions, and the parts in the painter belong to the old list,
    // so the next Update has to paint.
    painted = false;
    tree = canvas.GetNode().GetTreeVersion();
    elements.clear();
    groups.clear();
    clips.clear();
    sorted.clear();
    canvases.clear();
    int group = -1, clip = -1;
    CollectAbove(group, clip);
    CollectNode(canvas.GetNode(), group, clip);
}

std::vector<Ref<Component>> CanvasContent::FindAround() const {
    std::vector<Ref<Component>> found;
    for (Node* at = canvas.GetNode().GetParent(); at; at = at->GetParent()) {
        if (auto* group = at->Get<CanvasGroup>()) found.push_back(group);
        // AddClip needs a rectangle, so a ClipArea on a node without one is passed over.
        if (auto* clip = at->GetRect() ? at->Get<ClipArea>() : nullptr) found.push_back(clip);
    }
    return found;
}

// A canvas that sorts for itself still fades with the groups around it and is cut off with them.
void CanvasContent::CollectAbove(int& group, int& clip) {
    around = FindAround();
    // FindAround lists the nearest first. Going backwards stores the outermost first, so that
    // group and clip already hold the index of the next outer one.
    for (auto at = around.rbegin(); at != around.rend(); ++at) {
        if (const auto* source = CastTo<CanvasGroup>(**at))
            group = AddGroup(*source, group);
        else
            clip = AddClip(*(*at)->GetNode().GetRect(), clip);
    }
}

int CanvasContent::AddGroup(const CanvasGroup& source, int outer) {
    groups.push_back({&source, outer, -1, true});
    // An index stays valid while the vector grows; a pointer to the entry would not.
    return int(groups.size()) - 1;
}

int CanvasContent::AddClip(const Rect& rect, int outer) {
    clips.push_back({&rect, outer, {}});
    return int(clips.size()) - 1;
}

void CanvasContent::CollectNode(Node& node, int group, int clip) {
    if (!node.IsActive()) return;
    // The canvas's own node is left out of this test. Otherwise a canvas that sorts for itself
    // would count as separate from itself and collect nothing.
    if (const Canvas* inner = &node == &canvas.GetNode() ? nullptr : node.Get<Canvas>()) {
        canvases.emplace_back(inner, IsSeparate(*inner));
        // What lies below is left out here, but the canvas has been noted, so IsCurrent sees when
        // it stops sorting for itself.
        if (canvases.back().second) return;
    }
    if (const auto* source = node.Get<CanvasGroup>()) group = AddGroup(*source, group);
    AddComponents(node, group, clip);
    // The clip is opened after the node's own components were added and so cuts only its children,
    // while a group also fades the node it sits on.
    if (node.GetRect() && node.Get<ClipArea>()) clip = AddClip(*node.GetRect(), clip);
    for (Node* child : node.GetChildren()) CollectNode(*child, group, clip);
}

void CanvasContent::AddComponents(Node& node, int group, int clip) {
    bool pressed = false, drawn = false;
    for (Component* component : node.GetComponents()) {
        auto* graphic = CastTo<Graphic>(*component);
        auto* insert = graphic ? nullptr : CastTo<DrawnInPage>(*component);
        if (insert) PageDrawing::SetInPage(*insert, true);
        if (insert && insert->GetSortingOrder() != 0)
            sorted.push_back(insert);
        else if (graphic || insert)
            elements.push_back({.node = &node,
                                .graphic = graphic,
                                .insert = insert,
                                .group = group,
                                .clip = clip,
                                .isBackdrop = graphic && node.Get<Backdrop>()});
        drawn = drawn || graphic;
        pressed = pressed || CastTo<PointerTarget>(*component);
    }
    // A pointer target without a graphic gets an element with neither graphic nor insert: nothing
    // is painted for it, but FindHits can find its rectangle. A graphic on the node, even an
    // inactive one, rules this out, since the graphic then decides about the pointer.
    if (pressed && !drawn && node.GetRect()) elements.push_back({&node, nullptr, nullptr, group, clip, 0});
}

// Answers whether anything fades or is cut off in another way than before.
bool CanvasContent::UpdateSurroundings() {
    bool changed = false;
    for (Group& group : groups) {
        // Fading multiplies inwards: 0.5 inside 0.5 gives 0.25. A disabled group counts as 1.
        const float alpha = GetAlpha(group.outer) * (group.source->IsEnabled() ? group.source->alpha : 1);
        changed = changed || alpha != group.alpha;
        group.alpha = alpha;
        // Not part of the answer, as it changes what the pointer finds and not what is painted.
        group.takesHits = group.source->takesHits && (group.outer < 0 || groups[std::size_t(group.outer)].takesHits);
    }
    for (Clip& clip : clips) {
        Area area = ToPixels(clip.rect->GetWorldArea());
        if (clip.outer >= 0) area = Cross(area, clips[std::size_t(clip.outer)].area);
        changed = changed || !(area == clip.area);
        clip.area = area;
    }
    return changed;
}

bool CanvasContent::UpdateElement(Element& element) {
    if (!element.graphic) return false;
    const bool shown = element.graphic->IsActive();
    const std::uint32_t place = element.node->GetPlaceVersion();
    // Called for its effect: an outdated shape is built now, which raises the version read next.
    // Hidden graphics are not built, and moving them causes no painting.
    if (shown) element.graphic->GetShape();
    const std::uint32_t shape = element.graphic->GetShapeVersion();
    const bool changed = shown != element.shown || (shown && (place != element.place || shape != element.shape));
    element.shown = shown;
    element.place = place;
    element.shape = shape;
    return changed;
}

bool CanvasContent::Update() {
    UpdateUnseen();
    bool changed = !painted, moves = !sorted.empty();
    for (Element& element : elements) {
        // UpdateElement stands first so that it runs for each element even after a change was
        // found. The other way round, later elements would keep old versions and report their
        // change a frame late.
        changed = UpdateElement(element) || changed;
        moves = moves || element.insert;
    }
    if (changed) Paint();
    // Inserts may look different without any change noticed here, so their presence alone gives
    // true, even when nothing was painted.
    return changed || moves;
}

// What stands in a covered canvas may be sorted above the cover.
void CanvasContent::UpdateUnseen() {
    if (!IsCurrent()) Collect();
    // Only noted here; the painting itself waits for Update.
    if (UpdateSurroundings()) painted = false;
}

int CanvasContent::GetCovered() const {
    int covered = 0;
    for (const Element& element : elements) {
        if (!element.isBackdrop || !element.shown || element.clip >= 0) continue;
        if (GetAlpha(element.group) * element.graphic->GetColor().a < 1) continue;
        const Area area = ToPixels(element.graphic->GetRect().GetWorldArea());
        constexpr float rounded = 0.5f;
        if (IsPlain(element.node->GetMatrix()) && area.x < rounded && area.y < rounded &&
            area.x + area.width > float(Window::GetWidth()) - rounded)
            covered = std::max(covered, int(std::ceil(area.y + area.height - rounded)));
    }
    return covered;
}

std::optional<Area> CanvasContent::GetClip(int clip) const {
    if (clip < 0) return std::nullopt;
    return clips[std::size_t(clip)].area;
}

void CanvasContent::Paint() {
    painted = true;
    painter.Clear();
    const float scale = Canvas::GetScale();
    for (Element& element : elements) {
        // Graphics added from here on go into a new part, so that Draw can put the insert between
        // what lies below and above it.
        if (element.insert) element.part = painter.Split();
        if (!element.graphic || !element.shown) continue;
        const Mat4& matrix = element.node->GetMatrix();
        const Area area = element.graphic->GetRect().GetArea();
        painter.Add(element.graphic->GetShape(),
                    {.right = Vec2(matrix[0]) * scale,
                     .up = Vec2(matrix[1]) * scale,
                     .origin = Canvas::ToScreen(Vec3(matrix[3])),
                     .alpha = GetAlpha(element.group),
                     .clip = GetClip(element.clip),
                     .crisp = IsPlain(matrix),
                     .anchor = {area.x, area.y + area.height}},
                    element.graphic->GetLook());
    }
}

// Part 0 holds what comes before the first insert. For an image, two models and a text, this draws
// part 0, clears once, draws both models and ends with the part that was split off at the second
// model. Between the models there is nothing to paint, so that part is skipped.
void CanvasContent::Draw() {
    const int width = Window::GetWidth(), height = Window::GetHeight();
    int part = 0;
    bool follows = false;  // models in a row hide each other by depth
    for (const Element& element : elements) {
        if (element.insert) {
            if (!follows) painter.Draw(part, width, height);
            if (!follows) Gpu::Clear({}, true);
            part = element.part;
            DrawInPage(*element.insert);
        }
        follows = element.insert;
    }
    painter.Draw(part, width, height);
}

void CanvasContent::DrawInPage(DrawnInPage& insert) const {
    const auto* component = dynamic_cast<const Component*>(&insert);
    if (!component || !component->IsActive()) return;
    constexpr float depth = 5000;
    const Vec2 half = DrawOrder::GetPageSize() / 2.f;
    // Looks straight at the page in page units with the origin in its middle: a page of 800 by 600
    // reaches from -400 to 400 and from -300 to 300.
    PageView view{Mat4(1), glm::ortho(-half.x, half.x, -half.y, half.y, -depth, depth), 1};
    std::optional<Area> clip;
    // An insert that is not among the elements keeps an alpha of 1 and is not cut off.
    for (const Element& element : elements)
        if (element.insert == &insert) {
            view.alpha = GetAlpha(element.group);
            clip = GetClip(element.clip);
        }
    Gpu::SetScissor(clip);
    Guard("drawing in a page", [&] { insert.DrawInPage(view); });
    // Lifted again, or the parts drawn after this insert would be cut off by its clip.
    Gpu::SetScissor({});
}

void CanvasContent::FindHits(Vec2 screen, std::vector<Node*>& hits) {
    // The tree, the fading and the clips may have changed since the last Update, so they are
    // brought up to date before the search.
    if (!IsCurrent()) Collect();
    UpdateSurroundings();
    // Later elements lie on top, so going backwards puts the topmost node first in hits.
    for (auto element = elements.rbegin(); element != elements.rend(); ++element) {
        if (element->insert || (element->group >= 0 && !groups[std::size_t(element->group)].takesHits)) continue;
        const std::optional<Area> clip = GetClip(element->clip);
        if (clip && !clip->Contains(screen)) continue;
        Node& node = *element->node;
        Vec2 point;
        if (!node.GetRect()->FromScreen(screen, point) || !node.GetRect()->GetArea().Contains(point)) continue;
        if (Graphic* graphic = element->graphic) {
            if (!graphic->IsActive() || !graphic->takesHits || !graphic->AcceptsHit(point)) continue;
            const std::vector<HitFilter*> filters = node.GetAll<HitFilter>();
            if (!std::all_of(filters.begin(), filters.end(), [&](HitFilter* f) { return f->AcceptsHit(point); }))
                continue;
        }
        // Elements of one node follow each other in the list, so comparing with the last hit is
        // enough to name a node with several graphics once.
        if (hits.empty() || hits.back() != &node) hits.push_back(&node);
    }
}
