/*
 * Queues the rectangles whose layout is out of date and lays them out from the outermost down. A
 * change climbs to the top of its chain of groups and fitters, and that top waits once, however
 * many changes reach it. Update, or Now for a result at once, then runs each top, first along the
 * width and then along the height. Ask is where both passes learn what size a node asks for.
 */
#include "engine/ui/Layout.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

DESCRIBED(LayoutElement);
DESCRIBED(SizeFitter);

namespace {
std::vector<Ref<Rect>> waiting;
const Rect* running = nullptr;  // the top of what is being laid out
}  // namespace

void LayoutElement::Describe(Class<LayoutElement>& c) {
    c.base<Component>()
        .field("least", &LayoutElement::least)
        .field("wanted", &LayoutElement::wanted)
        .field("share", &LayoutElement::share)
        .field("ignored", &LayoutElement::ignored);
}
LayoutElement::LayoutElement() {
    Rect* rect = GetNode().GetOrAdd<Rect>();
    // The first element on a node stays the one that counts; a second one leaves it in place.
    if (!rect->element) rect->element = this;
}
void LayoutElement::Enabled() { Layout::Touch(*GetNode().GetRect()); }
void LayoutElement::Disabled() { Layout::Touch(*GetNode().GetRect()); }

LayoutRule::LayoutRule() { GetNode().GetOrAdd<Rect>(); }
void LayoutRule::Changed() { Layout::Touch(*GetNode().GetRect()); }

void SizeFitter::Describe(Class<SizeFitter>& c) {
    c.base<Component>()
        .field("width", &SizeFitter::width)
        .field("height", &SizeFitter::height)
        .method("ApplyHorizontal", &SizeFitter::ApplyHorizontal)
        .method("ApplyVertical", &SizeFitter::ApplyVertical);
}
SizeFitter::SizeFitter() {
    Rect& rect = *GetNode().GetRect();
    if (!rect.fitter) rect.fitter = this;
}
bool SizeFitter::Fits(const Rect& rect, int axis) {
    const SizeFitter* fitter = rect.fitter.Get();
    return fitter && fitter->IsEnabled() && (axis == 0 ? fitter->width : fitter->height);
}
void SizeFitter::Apply(int axis) {
    if (axis == 0 ? !width : !height) return;
    Rect& rect = *GetNode().GetRect();
    Vec2 size = rect.GetSize();
    // Only this axis changes. When the height is asked for, the width pass is already over, so
    // wrapped content answers for its final width.
    size[axis] = Layout::Ask(rect, axis).wanted;
    rect.SetSize(size);
}

LayoutSize Layout::Ask(const Rect& rect, int axis) {
    LayoutSize size;
    if (const LayoutGroup* group = rect.group.Get(); group && group->IsEnabled()) size = group->GetLayoutSize(axis);
    if (const Graphic* graphic = rect.graphic.Get(); graphic && graphic->IsEnabled()) {
        const LayoutSize asked = graphic->GetLayoutSize(axis);
        size = {std::max(size.least, asked.least), std::max(size.wanted, asked.wanted),
                std::max(size.share, asked.share)};
    }
    if (const LayoutElement* element = rect.element.Get(); element && element->IsEnabled()) {
        if (element->least[axis] >= 0) size.least = element->least[axis];
        if (element->wanted[axis] >= 0) size.wanted = element->wanted[axis];
        if (element->share[axis] >= 0) size.share = element->share[axis];
    }
    // An element may raise least alone: content of 20 and 80 with an element's least of 100 gives
    // wanted 100 too. LineGroup's clamping and shrinking rely on least never being above wanted.
    size.wanted = std::max(size.wanted, size.least);
    return size;
}

// The outermost node whose layout depends on this one, through groups and fitters without a break.
Rect& Layout::FindTop(Rect& rect) {
    Rect* top = &rect;
    for (const Node* at = rect.GetNode().GetParent(); at; at = at->GetParent()) {
        Rect* above = at->GetRect();
        // One plain parent ends the climb, so a change beneath it does not reach groups further
        // up.
        if (!above || (!above->group && !above->fitter)) break;
        top = above;
    }
    return *top;
}

void Layout::Touch(Rect& rect) {
    Rect& top = FindTop(rect);
    // Changes that a run makes to its own tree lead back to the running top and are dropped here,
    // or each layout would queue itself again.
    if (top.waits || &top == running || (!top.group && !top.fitter)) return;
    top.waits = true;
    waiting.push_back(top);
}

void Layout::Apply(Rect& rect, int axis) {
    // The fitter goes first because the group divides up the size it sets. Children follow last,
    // once the group has placed them.
    if (SizeFitter::Fits(rect, axis)) rect.fitter->Apply(axis);
    if (LayoutGroup* group = rect.group.Get(); group && group->IsEnabled()) group->Apply(axis);
    for (Node* child : rect.GetNode().GetChildren()) {
        Rect* below = child->GetRect();
        if (below && child->IsShown() && (below->group || below->fitter)) Apply(*below, axis);
    }
}

// Heights depend on widths, as with texts that wrap, so all widths come first.
void Layout::Run(Rect& top) {
    // Runs can nest, so the outer top is kept and put back afterwards.
    const Rect* outer = std::exchange(running, &top);
    top.waits = false;
    Guard("layout", [&] {
        Apply(top, 0);
        Apply(top, 1);
    });
    running = outer;
}

void Layout::Now(Rect& rect) {
    // Runs even if nothing was touched. An entry still queued for this top is then skipped by
    // Update, as its waits flag is down.
    Run(FindTop(rect));
    Update();
}

// Each round takes the whole list away first, so tops touched meanwhile go into a fresh one for
// the next round. What is left after 16 rounds stays queued for the next call.
void Layout::Update() {
    // A layout may touch others below it, which stretch with it. They settle within a few rounds.
    for (int round = 0; round < 16 && !waiting.empty(); ++round)
        for (const Ref<Rect>& rect : std::exchange(waiting, {}))
            if (rect && rect->waits) Run(*rect);
}
