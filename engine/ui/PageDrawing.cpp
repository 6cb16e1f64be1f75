/*
 * Keeps the shown canvases in drawing order, brings their layout and triangles up to date, and
 * draws them. Update and Draw are registered with DrawOrder when the program starts. Update walks
 * from the topmost canvas down until one covers the screen, and leaves the result in seen and
 * covered; Draw relies on these to leave out what lies beneath. FindHits uses the same order but
 * goes through every canvas.
 */
#include "engine/ui/PageDrawing.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Log.h"
#include "engine/device/DrawPace.h"
#include "engine/device/Window.h"
#include "engine/draw/Font.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Text.h"

namespace {
std::vector<Canvas*> canvases;  // all that are shown
Vec2 screenSize{0};
std::uint32_t glyphEra = 0;
std::vector<Ref<Canvas>> seen;  // from the top down to the one that covers the screen
bool covered = false;

[[maybe_unused]] const bool prepares = DrawOrder::Prepare(&PageDrawing::Update);
[[maybe_unused]] const bool draws = DrawOrder::Add(DrawOrder::Pages, &PageDrawing::Draw);

// Child numbers from the root down: the order in which trees are drawn.
std::vector<int> PathOf(const Node& node) {
    std::vector<int> path;
    for (const Node* at = &node; at; at = at->GetParent()) path.push_back(at->GetSiblingIndex());
    // Collected from the node upwards, so it is turned round: the first child of the root's third
    // child ends in 2, 0. Compared number by number, a parent comes before its children.
    std::reverse(path.begin(), path.end());
    return path;
}

struct Layer {
    int order;
    std::vector<int> path;
    CanvasContent* content;
    // Null for the canvas itself; otherwise the one thing to draw at this place in the order.
    DrawnInPage* insert = nullptr;
    bool operator<(const Layer& other) const { return order != other.order ? order < other.order : path < other.path; }
};
}  // namespace

void PageDrawing::Add(Canvas& canvas) {
    canvases.push_back(&canvas);
    if (!canvas.content) canvas.content = std::make_unique<CanvasContent>(canvas);
}

// Hidden pages keep the shapes of their widgets, but nothing that was made of them.
void PageDrawing::Remove(Canvas& canvas) {
    // The list holds plain pointers, so a canvas must be taken out before it goes away.
    std::erase(canvases, &canvas);
    canvas.content.reset();
}

// Those that sort for themselves, lowest first. Others are drawn as part of the canvas above them.
std::vector<Canvas*> PageDrawing::GetOrdered() {
    std::vector<std::pair<std::vector<int>, Canvas*>> found;
    for (Canvas* canvas : canvases)
        if (canvas->ownSorting || canvas->IsRoot()) found.emplace_back(PathOf(canvas->GetNode()), canvas);
    std::sort(found.begin(), found.end(), [](const auto& a, const auto& b) {
        const int first = a.second->sortingOrder, second = b.second->sortingOrder;
        // Equal sorting orders fall back on the place in the tree. The paths are built once
        // beforehand, not anew for each comparison.
        return first != second ? first < second : a.first < b.first;
    });
    std::vector<Canvas*> ordered;
    for (const auto& each : found) ordered.push_back(each.second);
    return ordered;
}

void PageDrawing::Update() {
    const Vec2 size(Window::GetWidth(), Window::GetHeight());
    const bool resized = size != screenSize;
    screenSize = size;
    if (resized)
        for (Canvas* canvas : canvases) canvas->Fill();
    // Comes before the return below, so layouts settle even when no triangles are made.
    Layout::Update();
    if (!Gpu::IsOn() || !(resized || DrawPace::IsFrameDrawn())) return;
    // Characters drawn for a later text may have started the texture anew: earlier ones then fetch theirs again.
    bool changed = false;
    // If the era moves on during the first round, the second repaints everything. If it moves
    // again, glyphEra is left behind and the next Update repaints.
    for (int round = 0; round < 2; ++round) {
        const bool redrawAll = resized || glyphEra != Fonts::GetEra();
        glyphEra = Fonts::GetEra();
        // The call stands on the left so that it runs even if changed is already true; the same
        // holds for content.Update() below.
        changed = UpdateContents(redrawAll) || changed;
        if (glyphEra == Fonts::GetEra()) break;
    }
    if (covered) DrawPace::CoverWorld(!changed);
}

// Answers whether what can be seen of the pages may have changed.
bool PageDrawing::UpdateContents(bool redrawAll) {
    const std::vector<Ref<Canvas>> before = std::exchange(seen, {});
    const std::vector<Canvas*> ordered = GetOrdered();
    bool changed = false;
    covered = false;
    for (auto canvas = ordered.rbegin(); canvas != ordered.rend(); ++canvas) {
        CanvasContent& content = *(*canvas)->content;
        if (redrawAll) content.Repaint();
        // The last canvas in seen is the cover from here on. Canvases beneath it count as changed
        // only through inserts whose order is not below the cover's, since Draw may still show
        // those.
        if (covered) {
            content.UpdateUnseen();
            for (const DrawnInPage* insert : content.GetSorted())
                changed = changed || insert->GetSortingOrder() >= seen.back()->sortingOrder;
            continue;
        }
        changed = content.Update() || changed;
        const int pixels = content.GetCovered();
        // Covered pixels are counted from the lower edge, so reaching the window's height means
        // the whole screen.
        covered = pixels >= Window::GetHeight();
        DrawPace::CoverLowerEnd(pixels);
        seen.push_back(*canvas);
    }
    // Comparing the lists also catches canvases that came, went or changed places without any of
    // them changing in itself.
    return changed || seen != before;
}

void PageDrawing::Draw() {
    std::vector<Layer> layers;
    for (Canvas* canvas : GetOrdered()) {
        layers.push_back({canvas->sortingOrder, PathOf(canvas->GetNode()), canvas->content.get()});
        // An insert is sorted by its own order and node, so it can land between other canvases. It
        // must also be a Component, or the cast throws.
        for (DrawnInPage* insert : canvas->content->GetSorted())
            layers.push_back({insert->GetSortingOrder(), PathOf(dynamic_cast<Component&>(*insert).GetNode()),
                              canvas->content.get(), insert});
    }
    std::sort(layers.begin(), layers.end());
    // The Ref may have become empty since Update; then everything is drawn. Otherwise all layers
    // sorted before the cover are dropped, while inserts above it stay, even those of canvases
    // beneath it.
    if (covered && seen.back()) {
        const auto isCover = [](const Layer& one) { return !one.insert && one.content == seen.back()->content.get(); };
        layers.erase(layers.begin(), std::ranges::find_if(layers, isCover));
    }
    for (const Layer& layer : layers) {
        if (!layer.insert) {
            layer.content->Draw();
            continue;
        }
        Gpu::Clear({}, true);
        layer.content->DrawInPage(*layer.insert);
    }
    constexpr double spare = 0.001;  // seconds of each frame
    Text::DrawAhead(spare);
}

std::vector<Node*> PageDrawing::FindHits(Vec2 screen) {
    // Settles pending layouts first, so that hits match where things stand now and not at the last
    // frame.
    Layout::Update();
    std::vector<Node*> hits;
    const std::vector<Canvas*> ordered = GetOrdered();
    for (auto canvas = ordered.rbegin(); canvas != ordered.rend(); ++canvas) (*canvas)->content->FindHits(screen, hits);
    return hits;
}
