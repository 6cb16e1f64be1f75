#include "tools/playtest/play/Screen.h"

#include "engine/base/Strings.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "tools/pagecheck/Words.h"

namespace {
// Shares of a widget's rectangle at which a finger tries it.
const Vec2 tries[] = {{0.5f, 0.5f},  {0.5f, 0.85f},  {0.5f, 0.15f}, {0.15f, 0.5f},
                      {0.85f, 0.5f}, {0.01f, 0.01f}, {0.99f, 0.99f}};

// One name of a path.
struct Step {
    explicit Step(std::string_view text) : name(text) {
        const std::size_t mark = text.rfind('#');
        if (mark == text.npos) return;
        ordinal = int(ParseInt(text.substr(mark + 1)).value_or(0));
        if (ordinal > 0) name = text.substr(0, mark);
    }
    bool Fits(const Node& node) const {
        return node.GetName() == name && (ordinal == 0 || ordinal == std::max(Screen::OrdinalOf(node), 1));
    }
    std::string_view name;
    int ordinal = 0;
};

class Search {
public:
    Search(std::string_view widget, bool hiddenToo) : hiddenToo(hiddenToo) {
        for (std::string_view name : Split(widget, '/')) path.emplace_back(name);
        if (path.empty()) return;
        for (Node* root : hiddenToo ? Scenes::GetRoots() : Screen::GetPages()) Visit(*root);
    }
    Node* best = nullptr;

private:
    void Visit(Node& node) {
        if (!hiddenToo && !node.IsActive()) return;
        Follow(node, 0);
        for (int i = 0; i < node.GetChildCount(); ++i) Visit(*node.GetChild(i));
    }
    void Follow(Node& node, std::size_t step) {
        if ((!hiddenToo && !node.IsActive()) || !path[step].Fits(node)) return;
        if (step + 1 < path.size())
            for (int i = 0; i < node.GetChildCount(); ++i) Follow(*node.GetChild(i), step + 1);
        else if (node.GetRect() && (!best || Screen::OrderOf(node) > Screen::OrderOf(*best)))
            best = &node;
    }
    std::vector<Step> path;
    bool hiddenToo;
};

Vec2 ScreenSize() { return {Window::GetWidth(), Window::GetHeight()}; }

// The ground around a drop-down list reaches far beyond the screen, so the shares are then the screen's.
Vec2 PointOf(const Node& widget, Vec2 share) {
    const Area area = widget.GetRect()->GetWorldArea();
    if (std::min(area.width, area.height) * Canvas::GetScale() > 2 * ScreenSize().y) return ScreenSize() * share;
    return Canvas::ToScreen(Vec3(area.x + area.width * share.x, area.y + area.height * share.y, 0));
}

bool IsOnScreen(Vec2 point) { return Area{0, 0, ScreenSize().x, ScreenSize().y}.Contains(point); }

Node* TopAt(Vec2 point) {
    const std::vector<Node*> hits = IsOnScreen(point) ? Pointers::HitsAt(point) : std::vector<Node*>();
    return hits.empty() ? nullptr : hits.front();
}

bool Takes(const Node& node, PointerEvent::Kind kind) {
    return std::ranges::any_of(node.GetAll<PointerTarget>(), [kind](PointerTarget* one) { return one->Takes(kind); });
}

bool HasMoreThanShows(const ScrollView& view) {
    if (!view.content) return false;
    const Vec2 more = view.content->GetSize() - view.GetViewport().GetSize();
    return (view.horizontal && more.x > 1) || (view.vertical && more.y > 1);
}

std::optional<Target::Kind> KindOf(const Node& node) {
    if (!node.Get<PointerTarget>()) return {};
    if (node.Get<InputField>()) return Target::Kind::Type;
    if (const auto* view = node.Get<ScrollView>(); view && !Takes(node, PointerEvent::Click))
        return HasMoreThanShows(*view) ? std::optional(Target::Kind::Drag) : std::nullopt;
    if (Takes(node, PointerEvent::Click)) return Target::Kind::Press;
    if (Takes(node, PointerEvent::Drag)) return Target::Kind::Drag;
    return {};
}

void Collect(Node& node, int leastOrder, std::vector<Target>& targets) {
    if (!node.IsActive()) return;
    if (const auto kind = node.GetRect() ? KindOf(node) : std::nullopt)
        if (Screen::OrderOf(node) >= leastOrder && Screen::Reach(node)) targets.push_back({&node, *kind});
    for (int i = 0; i < node.GetChildCount(); ++i) Collect(*node.GetChild(i), leastOrder, targets);
}

void CollectPages(Node& node, std::vector<Node*>& pages) {
    if (!node.IsActive()) return;
    if (node.GetRect() && node.Get<Canvas>()) return pages.push_back(&node);
    for (int i = 0; i < node.GetChildCount(); ++i) CollectPages(*node.GetChild(i), pages);
}
}  // namespace

Node* Screen::Find(std::string_view widget) { return Search(widget, false).best; }

int Screen::OrdinalOf(const Node& widget) {
    const Node* parent = widget.GetParent();
    int count = 0, own = 0;
    for (int i = 0; parent && i < parent->GetChildCount(); ++i) {
        const Node* other = parent->GetChild(i);
        if (other->IsShown() && other->GetName() == widget.GetName()) ++count;
        if (other == &widget) own = count;
    }
    return count > 1 ? own : 0;
}

std::string Screen::NameOf(Node& widget) {
    std::string name;
    for (const Node* at = &widget; at; at = at->GetParent()) {
        const int ordinal = OrdinalOf(*at);
        name = at->GetName() + (ordinal ? Format("#{0}", ordinal) : "") + (name.empty() ? "" : "/") + name;
        if (Find(name) == &widget) break;
    }
    return name;
}

std::string Screen::TextOf(const Node& widget) {
    const Text* text = widget.GetBelow<Text>(false);
    return text ? text->GetText() : "";
}

std::string Screen::CaptionOf(const Node& widget) {
    std::string caption;
    for (const Text* text : widget.GetAllBelow<Text>(false))
        if (!text->GetText().empty()) caption += (caption.empty() ? "" : " | ") + WithoutTags(text->GetText());
    return Replace(caption, "\n", " ");
}

// A place where the widget itself gets the press goes before one where a button upon it would.
std::optional<Vec2> Screen::Reach(const Node& widget) {
    std::optional<Vec2> upon;
    const bool takesPress = Takes(widget, PointerEvent::Click);
    for (Vec2 share : tries) {
        const Vec2 point = PointOf(widget, share);
        Node* hit = TopAt(point);
        if (!hit || (hit != &widget && !hit->IsBelow(widget))) continue;
        if (!takesPress || Pointers::FindTaker(hit, PointerEvent::Click) == &widget) return point;
        if (!upon) upon = point;
    }
    return upon;
}

std::string Screen::WhyNotReached(std::string_view widget) {
    if (const Node* shown = Find(widget)) {
        const Vec2 middle = PointOf(*shown, tries[0]);
        if (!Pointers::IsEnabled()) return "is there, but the game takes no input";
        if (!IsOnScreen(middle)) return "is off the screen";
        const Node* hit = TopAt(middle);
        const ClipArea* clip = shown->GetAbove<ClipArea>();
        if (clip && !clip->GetNode().GetRect()->GetWorldArea().Contains(Vec2(Canvas::ToWorld(middle))))
            return "is scrolled out of " + PathOf(clip->GetNode());
        return hit && !shown->IsBelow(*hit) ? "is covered by " + PathOf(*hit) : "takes no finger";
    }
    const Node* hidden = Search(widget, true).best;
    if (!hidden) return "is on no page that was opened";
    while (hidden->IsShown() && hidden->GetParent()) hidden = hidden->GetParent();
    return "is hidden with " + PathOf(*hidden);
}

std::vector<Target> Screen::GetTargets() {
    const Node* blocker = GetBlocker();
    std::vector<Target> found, targets;
    for (Node* page : GetPages()) Collect(*page, blocker ? OrderOf(*blocker) : INT_MIN, found);
    std::map<int, std::vector<Target>, std::greater<>> byOrder;
    for (const Target& target : found) byOrder[OrderOf(*target.node)].push_back(target);
    for (const auto& [order, some] : byOrder) targets.insert(targets.end(), some.begin(), some.end());
    return targets;
}

bool Screen::TakesPress(const Node& widget) { return Takes(widget, PointerEvent::Click); }

std::vector<Node*> Screen::GetPages() {
    std::vector<Node*> pages;
    for (Node* root : Scenes::GetRoots()) CollectPages(*root, pages);
    return pages;
}

std::string Screen::PathOf(const Node& node) {
    const bool isPage = !node.GetParent() || PageOf(node) == &node;
    return isPage ? node.GetName() : PathOf(*node.GetParent()) + "/" + node.GetName();
}

Node* Screen::PageOf(const Node& widget) {
    Node* page = nullptr;
    for (const Node* at = &widget; at; at = at->GetParent())
        if (const Canvas* canvas = at->Get<Canvas>()) page = &canvas->GetNode();
    return page;
}

int Screen::OrderOf(const Node& widget) {
    for (const Node* at = &widget; at; at = at->GetParent())
        if (const Canvas* canvas = at->Get<Canvas>(); canvas && (canvas->ownSorting || canvas->IsRoot()))
            return canvas->sortingOrder;
    return -1;
}

Node* Screen::GetBlocker() {
    for (Node* hit : Pointers::HitsAt(ScreenSize() / 2.f)) {
        const Vec2 size = PointOf(*hit, Vec2(1)) - PointOf(*hit, Vec2(0));
        const bool covers = size.x >= ScreenSize().x - 1 && size.y >= ScreenSize().y - 1;
        if (covers && hit->Get<Graphic>() && !hit->Get<HitFilter>()) return hit;
    }
    return nullptr;
}
