#pragma once
// Short lists whose items all exist: reward rows, grids of attributes, columns of options. The container's children
// are the items; more are copied from itemPrefab, those too many are hidden, and the layout on the container places
// them.
//
//     grid->BindDataSource(costs.Count(), [this](Node& item, int index) { FillCost(item, costs[index]); });
#include <functional>

#include "engine/base/Rec.h"
#include "engine/base/Signal.h"
#include "engine/ui/Layout.h"

class ItemList : public Component {
public:
    static void Describe(Class<ItemList>& c);
    using UpdateItem = std::function<void(Node& item, int index)>;

    Ref<Node> itemPrefab;
    UpdateItem updateItemCallback;
    List<Ref<Node>> items;  // in use, in child order

    virtual void BindDataSource(int count, UpdateItem callback);
    virtual void CleanDataSource(std::function<void(Node& item)> callback = nullptr);
    int Count() const { return items.Count(); }
    Ref<Node> Find(int index) const { return index >= 0 && index < Count() ? items[std::size_t(index)] : nullptr; }
    int FindIndex(Ref<Node> item) const;
    void Created() override;

protected:
    virtual void Init() {}
    virtual void Prepare(Node& item, int index) {}  // before the callback fills it
    void UpdateAll();
    Routine UpdateContentLater();

private:
    void Bind(int count);
    void Take(Node& item);
    bool m_IsInit = false;
};

// Lists that can be filled again without binding.
class RefreshableList : public ItemList {
public:
    // The same without touching the items when there are as many as before.
    void RefreshDataSource(int count, UpdateItem callback);
    void Refresh() { UpdateAll(); }  // by the last callback: what it uses must still be there
};

class GridLayoutHelper : public RefreshableList {
public:
    static void Describe(Class<GridLayoutHelper>& c);
    bool autoCalculateBorder = false;  // cells as large as the item template
    Ref<GridGroup> group;

protected:
    void Init() override;
};

class GroupHelper : public RefreshableList {
public:
    static void Describe(Class<GroupHelper>& c);
    bool autoCalculateBorder = false;
};

class HorizontalLayoutHelper : public ItemList {
public:
    static void Describe(Class<HorizontalLayoutHelper>& c);
    void UpdateContent() { UpdateContentLater(); }  // lays it out anew within two frames
};

class VerticalLayoutHelper : public ItemList {
public:
    static void Describe(Class<VerticalLayoutHelper>& c);
    Signal<int, Ref<Node>> OnItemClicked;
    Signal<int, Ref<Node>> OnItemSelected;  // -1 and nothing when none is
    int GetSelectedIndex() const { return selectedIndex; }
    void SetSelected(int index);
    void UpdateContent() { UpdateContentLater(); }

    void BindDataSource(int count, UpdateItem callback) override;
    void CleanDataSource(std::function<void(Node& item)> callback = nullptr) override;

protected:
    void Prepare(Node& item, int index) override;

private:
    int selectedIndex = -1;
};

// The size of a template with everything in it that it shows.
Vec2 MeasureNode(const Node& node);
