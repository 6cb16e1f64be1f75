/*
 * Fills a container by reusing its children and copying the template for the rest. BindDataSource
 * empties items, runs Init the first time, stores the callback and goes through the children in
 * order. Take then adds each one to items, lets Prepare set it up and calls the callback last. An
 * index therefore means the same to the callback, to Find and to the selection of the vertical
 * list.
 */
#include "game/core/widgets/ItemLists.h"

#include "engine/scene/Describe.h"
#include "engine/ui/Rect.h"
#include "game/core/widgets/UIEventListener.h"

DESCRIBED(ItemList);
DESCRIBED(GridLayoutHelper);
DESCRIBED(GroupHelper);
DESCRIBED(HorizontalLayoutHelper);
DESCRIBED(VerticalLayoutHelper);

void ItemList::Describe(Class<ItemList>& c) {
    c.base<Component>()
        .field("itemPrefab", &ItemList::itemPrefab)
        .readOnly("Count", &ItemList::Count)
        .method("Find", &ItemList::Find)
        .method("FindIndex", &ItemList::FindIndex)
        .function(
            "BindDataSource", +[](Ref<ItemList> list, int count, std::function<void(Ref<Node>, int)> fill) {
                // The wrapping lambda is never empty, so the test in Take cannot notice an empty
                // fill; it is tested here, since calling it would throw.
                list->BindDataSource(count, [fill](Node& item, int index) {
                    if (fill) fill(item, index);
                });
            });
}

// Joins the rectangles of the node and its shown descendants: spans of 0 to 100 and 80 to 150 give
// a width of 150. A hidden child is left out with all below it, but the node itself counts even
// when hidden, as a template may be.
Vec2 MeasureNode(const Node& node) {
    Vec2 low(1e30f), high(-1e30f);
    auto take = [&](auto& self, const Node& at) -> void {
        if (const Rect* rect = at.GetRect()) {
            const Area area = rect->GetArea();
            const Vec2 corner = Vec2(at.GetPosition()) + Vec2(area.x, area.y);
            low = glm::min(low, corner);
            high = glm::max(high, corner + rect->GetSize());
        }
        for (const Node* child : at.GetChildren())
            if (child->IsShown()) self(self, *child);
    };
    take(take, node);
    // With no rectangle found, high - low is still hugely negative and becomes 0, which
    // GridLayoutHelper::Init takes as nothing to measure.
    return glm::max(high - low, Vec2(0));
}

// ---- All lists

void ItemList::Created() {
    // Hides the children already in the container, unless the list was filled before this ran.
    if (items.empty()) BindDataSource(0, nullptr);
}

void ItemList::BindDataSource(int count, UpdateItem callback) {
    items.clear();
    GetNode().Show(true);
    // Init runs once, before any item is placed. A grid that sizes its cells by itemPrefab needs
    // it set by the first bind, as there is no second measurement.
    if (!std::exchange(m_IsInit, true)) Init();
    updateItemCallback = std::move(callback);
    Bind(count);
}

// With 3 children, a count of 5 reuses all three and copies two; a count of 2 hides the third and
// keeps it for a later bind. The children are listed before copying, so the copies are not taken
// twice.
void ItemList::Bind(int count) {
    const std::vector<Node*> children = GetNode().GetChildren();
    for (int i = 0; i < int(children.size()); ++i) {
        const bool used = i < count;
        children[std::size_t(i)]->Show(used);
        if (used) Take(*children[std::size_t(i)]);
    }
    if (count > int(children.size()) && !itemPrefab) Log::Error("{0}: a list has no item to copy", GetNode().GetName());
    for (int i = int(children.size()); i < count && itemPrefab; ++i) {
        Node* copy = itemPrefab->Copy(&GetNode());
        copy->SetLocalEuler(Vec3(0));
        copy->SetLocalPosition(Vec3(0));
        copy->SetLocalScale(1);
        copy->Show(true);
        Take(*copy);
    }
}

void ItemList::Take(Node& item) {
    const int index = items.Count();
    // Added before the callback runs, so the callback can already look the item up by its index.
    items.Add(item);
    Prepare(item, index);
    if (updateItemCallback) updateItemCallback(item, index);
}

void ItemList::UpdateAll() {
    // A null item is skipped but keeps its index, so the others still match their data.
    for (int i = 0; i < Count() && updateItemCallback; ++i)
        if (items[std::size_t(i)]) updateItemCallback(*items[std::size_t(i)], i);
}

// Hides the children without destroying them and leaves items as it is; BindDataSource shows them
// again.
void ItemList::CleanDataSource(std::function<void(Node& item)> callback) {
    for (Node* child : GetNode().GetChildren()) {
        child->Show(false);
        if (callback) callback(*child);
    }
}

int ItemList::FindIndex(Ref<Node> item) const {
    const auto found = std::find(items.begin(), items.end(), item);
    return found == items.end() ? -1 : int(found - items.begin());
}

// The routine lives on this node, so the layout is touched instead of hiding and showing the node around it.
Routine ItemList::UpdateContentLater() {
    co_await NextFrame();
    // Runs a frame before the group, which then lays out with the fitted size. Either component
    // may be absent.
    if (auto* fitter = GetNode().Get<SizeFitter>()) fitter->ApplyVertical();
    co_await NextFrame();
    if (auto* group = GetNode().Get<LayoutGroup>()) group->ApplyVertical();
}

void RefreshableList::RefreshDataSource(int count, UpdateItem callback) {
    if (count != Count()) return BindDataSource(count, std::move(callback));
    updateItemCallback = std::move(callback);  // the one before may know things that are gone
    UpdateAll();
}

// ---- The four kinds

void GridLayoutHelper::Describe(Class<GridLayoutHelper>& c) {
    c.base<ItemList>()
        .field("autoCalculateBorder", &GridLayoutHelper::autoCalculateBorder)
        .field("group", &GridLayoutHelper::group);
}
void GroupHelper::Describe(Class<GroupHelper>& c) {
    c.base<ItemList>().field("autoCalculateBorder", &GroupHelper::autoCalculateBorder);
}
void HorizontalLayoutHelper::Describe(Class<HorizontalLayoutHelper>& c) {
    c.base<ItemList>().method("UpdateContent", &HorizontalLayoutHelper::UpdateContent);
}

void GridLayoutHelper::Init() {
    if (!group) group = GetNode().Get<GridGroup>();
    if (!autoCalculateBorder || !itemPrefab || !group) return;
    const Vec2 size = MeasureNode(*itemPrefab);
    // A cell of size 0 would collapse the grid, so the group keeps the cell size it has.
    if (size == Vec2(0)) return;
    group->cell = size;
    group->Changed();
}

void VerticalLayoutHelper::Describe(Class<VerticalLayoutHelper>& c) {
    c.base<ItemList>()
        .method("SetSelected", &VerticalLayoutHelper::SetSelected)
        .method("UpdateContent", &VerticalLayoutHelper::UpdateContent);
}

void VerticalLayoutHelper::BindDataSource(int count, UpdateItem callback) {
    // Deselects while the old items are still listed. It also forgets the old index, so choosing
    // the same row after the bind is reported again.
    SetSelected(-1);
    ItemList::BindDataSource(count, std::move(callback));
}

void VerticalLayoutHelper::CleanDataSource(std::function<void(Node& item)> callback) {
    ItemList::CleanDataSource(std::move(callback));
    SetSelected(-1);
}

void VerticalLayoutHelper::SetSelected(int index) {
    if (index == selectedIndex) return;
    // Stored before the signal, so a listener that selects the same index again returns at once
    // instead of looping. An index out of range reaches listeners as -1 with no item.
    selectedIndex = index;
    const bool valid = index >= 0 && index < Count();
    OnItemSelected.Raise(valid ? index : -1, Find(index));
}

void VerticalLayoutHelper::Prepare(Node& item, int index) {
    // Items are reused by later binds, so the trigger of the last bind has to go, or one click
    // would be reported once for each bind. Triggers that are a UIEventListener stay.
    for (EventTrigger* old : item.GetAll<EventTrigger>())
        if (!CastTo<UIEventListener>(*old)) old->Destroy();
    item.Add<EventTrigger>()->AddEntry(PointerEvent::Click,
                                       [self = Ref<VerticalLayoutHelper>(this), index](const PointerEvent&) {
                                           if (self) self->OnItemClicked.Raise(index, self->Find(index));
                                           // Tested again because a listener of OnItemClicked may
                                           // have destroyed the list. Clicking the selected item
                                           // again raises OnItemClicked but not OnItemSelected.
                                           if (self) self->SetSelected(index);
                                       });
}
