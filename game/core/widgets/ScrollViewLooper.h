#pragma once
// A list or grid of any length with only as many cells as fit into its scroll view and one row more: the row that
// leaves at one edge comes back at the other with the next items.
//
//     list->onCellInit = [this](Ref<ScrollViewCell> cell, int index) { Fill(*cell, pets[index]); };
//     list->onCellClick = [this](Ref<ScrollViewCell> cell, int index) { list->SelectCell(index, false); };
//     list->BindDataSource(this, pets, true);
//
// No callback is told an index that the bound list does not have, and any of them may bind the list again.
#include <functional>
#include <list>

#include "engine/base/Rec.h"
#include "engine/ui/ScrollView.h"
#include "game/core/widgets/ScrollViewCell.h"

enum class INITSTATE { LEFT = 0, TOP = 1, CENTER = 2 };

class ScrollViewLooper : public Component {
public:
    static void Describe(Class<ScrollViewLooper>& c);
    using OnCellClick = std::function<void(Ref<ScrollViewCell> cell, int dataIndex)>;
    using OnCellSelected = std::function<void(Ref<ScrollViewCell> cell, int dataIndex, bool selected)>;

    // Set on the page.
    INITSTATE initStae = INITSTATE::LEFT;
    Ref<ScrollViewCell> cellPrefab;  // hidden, copied for each cell
    Vec2 offset{0};                  // gap between cells
    Ref<Rect> content;               // unset, that of the scroll view
    int NUMBER_OF_COLUMNS = 1;       // cells side by side, across the way it scrolls
    float cellWidth = 30, cellHeight = 25;
    bool autoCalBox = false;       // measures the template
    bool calOffset = true;         // the gap comes on top of width and height
    int visibleCellsRowCount = 0;  // 0: as many as fit

    OnCellSelected onCellSelected;  // whether a shown cell is selected
    OnCellClick onCellClick;
    OnCellClick onCellInit;  // a cell got an item
    OnCellClick onBeginDrag, onEndDrag;

    // Shows a list that lives as long as `owner` and is read live: when it grows or shrinks, the cells follow.
    template <class T>
    void BindDataSource(Ref<Object> owner, const std::vector<T>& list, bool backToStart) {
        Bind({[owner, &list] { return owner ? int(list.size()) : 0; },
              [&list](int index) { return ScrollViewCell::Wrap(list[std::size_t(index)]); }},
             backToStart);
    }
    // Shows a copy of a list. The callbacks take their item from the cell: cell->GetData<T>().
    template <class T>
    void BindDataSource(const std::vector<T>& list, bool backToStart) {
        Bind(CopyOf(list), backToStart);
    }
    template <class T>
    void RefreshList(const std::vector<T>& list, bool backToStart) {
        BindDataSource(list, backToStart);
    }
    void UpdateView();  // fills every shown cell again

    void SelectCell(int dataIndex, bool multiple);
    void ClearSelectCell() { selectedIndex.clear(); }  // the cells are not redrawn
    List<int> GetSelectCells() const { return selectedIndex; }

    // Replaces the item that a shown cell shows; -1 looks the item up. Waits until there is a list.
    template <class T>
    void SetCellsData(const T& data, int index) {
        SetCellValue(ScrollViewCell::Wrap(data), index);
    }
    void JumpTo(int row) { Jumpto(float(row) * cellHeight); }
    void Jumpto(float position);

    void Clean();              // every cell gives back what it holds
    void CleanWithChildren();  // and every cell inside a cell

    bool HasItem(int index) const { return index >= 0 && index < allCellsData.count(); }
    bool IsHorizontal() const { return scrollRect && scrollRect->horizontal; }
    Vec2 GetContentLocalPosition() const { return Vec2(content->GetNode().GetLocalPosition()); }
    void SetContentLocalPosition(Vec2 value) { content->GetNode().SetLocalPosition(Vec3(value, 0)); }
    Ref<ScrollView> GetScrollRect() const { return scrollRect; }
    int GetVisibleCellsTotalCount() const { return visibleCellsTotalCount; }
    // The cells that show items, in list order.
    List<Ref<ScrollViewCell>> GetCellsInUse() const;

    void Created() override { InitComponent(); }
    void FixedStep() override;

private:
    using Cells = std::list<Ref<ScrollViewCell>>;
    struct Items {
        std::function<int()> count = [] { return 0; };
        std::function<Value(int index)> at;
    };
    template <class T>
    static Items CopyOf(const std::vector<T>& list) {
        const auto copy = std::make_shared<const std::vector<T>>(list);
        return {[copy] { return int(copy->size()); },
                [copy](int index) { return ScrollViewCell::Wrap((*copy)[std::size_t(index)]); }};
    }
    void Bind(Items list, bool backToStart);
    void Rebuild();
    void InitComponent();
    void SetAnchors(Vec2 point);
    void MakeCells();
    Vec2 GetFirstCellPosition() const;
    void PositionCell(Rect& cell, int index) const;
    void FillCell(Ref<ScrollViewCell> cell, int index);
    void ShowSelection(ScrollViewCell& cell);
    int CalculateCurrentIndex() const;
    void UpdateContent(int row, bool forward);
    void SetCellValue(Value data, int index);
    Routine SetCellValueLater(Value data, int index);
    int CountRows() const;
    float GetScrollPosition() const;  // of the content along the way it scrolls
    bool IsSelected(int index) const { return selectedIndex.Contains(index); }

    Ref<ScrollView> scrollRect;
    Ref<Rect> scrollRT;
    int visibleCellsTotalCount = 0;
    Cells localCellsPool, cellsInUse;
    Items allCellsData;
    int shownCount = 0;                              // of the items when the cells were laid out
    bool filling = false;                            // a callback of FillCell may be running
    bool stale = false;                              // it asked for the cells to be filled again
    int previousInitialIndex = 0, initialIndex = 0;  // first shown row
    float initpostion = 0;                           // of the content at the first binding
    Vec2 contentPostion{0};                          // when the list was set up
    bool m_IsViewInit = false, m_IsScrollInit = false;
    List<int> selectedIndex;
    double m_InitFinishTime = 0;
};
