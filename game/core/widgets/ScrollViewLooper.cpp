/*
 * Shows a long list with few cells. Bind stores a count and an accessor, and Rebuild sizes the
 * content for all rows and fills the cells from the first visible row on. FixedStep then compares
 * that row with the scroll position and lets UpdateContent carry cells from one end of cellsInUse
 * to the other, a row at a time; a changed item count or a larger view leads to a full rebuild.
 * InitComponent has to succeed before a list is bound, since cell sizes, anchors and the first
 * cells come from it.
 */
#include "game/core/widgets/ScrollViewLooper.h"

#include "engine/base/Error.h"
#include "engine/scene/Describe.h"
#include "game/core/widgets/ItemLists.h"

DESCRIBED(ScrollViewLooper);
DESCRIBED_ENUM(INITSTATE, {{"LEFT", 0}, {"TOP", 1}, {"CENTER", 2}});

namespace {
// Rounds up for counts from 0: 7 items in 3 columns give (7 + 2) / 3 = 3 rows, and 0 items give
// none.
int DivideUp(int count, int by) { return (count + by - 1) / by; }

bool IsSame(const Value& a, const Value& b) {
    // Equal kinds are what allows the results for b to be used below without a check of their own.
    if (a.Kind() != b.Kind()) return false;
    if (const auto* record = a.As<RecordValue>()) return record->record == b.As<RecordValue>()->record;
    if (const auto* object = a.As<ObjectValue>()) return object->object == b.As<ObjectValue>()->object;
    if (a.Kind() == ValueKind::Number) return a.AsNumber() == b.AsNumber();
    return a.AsText() == b.AsText();
}
// Along the way it scrolls.
int AxisOf(const ScrollViewLooper& list) { return list.IsHorizontal() ? 0 : 1; }

int CountRowsInView(const ScrollViewLooper& list) {
    if (list.visibleCellsRowCount > 0) return list.visibleCellsRowCount;
    const float pitch = list.IsHorizontal() ? list.cellWidth : list.cellHeight;
    // A row that fits only in part counts as well: a view of 250 with a pitch of 100 gives 3.
    // InitComponent has made the pitch positive before this divides by it.
    return int(std::ceil(list.GetNode().GetRect()->GetSize()[AxisOf(list)] / pitch));
}

// Where the content of a centered list hangs when its first row is shown: a short one in the middle, a long one with
// its beginning at that of the view.
float FindStart(const ScrollViewLooper& list) {
    if (list.initStae != INITSTATE::CENTER) return 0;
    const int axis = AxisOf(list);
    const float hidden = list.content->GetSize()[axis] - list.GetScrollRect()->GetViewport().GetSize()[axis];
    // Content of 500 in a view of 300 hides 200, so its middle moves by half of that: 100 to the
    // right, or 100 down, which is negative because y points up.
    return std::max(hidden, 0.f) / (list.IsHorizontal() ? 2.f : -2.f);
}

// A copy is called: the callback may leave the page, whose next entry sets another one.
void Tell(const std::function<void(Ref<ScrollViewCell>, int, bool)>& callback, ScrollViewCell& cell, int index,
          bool selected) {
    if (const auto call = callback) call(cell, index, selected);
}
}  // namespace

void ScrollViewLooper::Describe(Class<ScrollViewLooper>& c) {
    c.base<Component>()
        .field("initStae", &ScrollViewLooper::initStae)
        .field("cellPrefab", &ScrollViewLooper::cellPrefab)
        .field("offset", &ScrollViewLooper::offset)
        .field("content", &ScrollViewLooper::content)
        .field("NUMBER_OF_COLUMNS", &ScrollViewLooper::NUMBER_OF_COLUMNS)
        .field("cellWidth", &ScrollViewLooper::cellWidth)
        .field("cellHeight", &ScrollViewLooper::cellHeight)
        .field("autoCalBox", &ScrollViewLooper::autoCalBox)
        .field("calOffset", &ScrollViewLooper::calOffset)
        .field("visibleCellsRowCount", &ScrollViewLooper::visibleCellsRowCount)
        .method("SelectCell", &ScrollViewLooper::SelectCell)
        .method("ClearSelectCell", &ScrollViewLooper::ClearSelectCell)
        .method("GetSelectCells", &ScrollViewLooper::GetSelectCells)
        .method("JumpTo", &ScrollViewLooper::JumpTo)
        .method("Clean", &ScrollViewLooper::Clean);
}

// ---- Set-up

void ScrollViewLooper::InitComponent() {
    // The flag is set only at the end, so a set-up that failed is tried again by the next Bind.
    if (m_IsScrollInit) return;
    scrollRect = GetNode().Get<ScrollView>();
    scrollRT = GetNode().GetRect();
    if (!scrollRect || !cellPrefab) {
        Log::Error("{0}: a list needs a scroll view and a cell", GetNode().GetName());
        return;
    }
    if (!content) content = scrollRect->content;
    if (!scrollRect->content) scrollRect->content = content;
    Layout::Update();  // what surrounds the list may give it its size
    const Vec2 view = scrollRT->GetSize();
    content->SetSize(view);
    const bool centered = initStae == INITSTATE::CENTER;
    // IsHorizontal reads scrollRect, so this cannot come before the lookup above.
    SetAnchors(centered ? Vec2(0.5f) : IsHorizontal() ? Vec2(0, 0.5f) : Vec2(0.5f, 1));
    if (autoCalBox) {
        const Vec2 size = MeasureNode(cellPrefab->GetNode());
        cellWidth = size.x;
        cellHeight = size.y;
    }
    // From here on width and height are the distance between neighbours: a cell of 100 with a gap
    // of 10 counts as 110.
    if (calOffset) {
        cellWidth += offset.x;
        cellHeight += offset.y;
    }
    // Both sizes are divided by later, so neither may stay at zero. Each is raised to its own
    // minimum: 20 by 0 becomes 30 by 25.
    if (cellWidth <= 0 || cellHeight <= 0) {
        Log::Error("{0}: the cells of this list have no size", GetNode().GetName());
        cellWidth = std::max(cellWidth, 30.f);
        cellHeight = std::max(cellHeight, 25.f);
    }
    // Index calculations divide by the number of columns and take remainders of it.
    NUMBER_OF_COLUMNS = std::max(NUMBER_OF_COLUMNS, 1);
    contentPostion = GetContentLocalPosition();
    MakeCells();
    content->GetNode().Show(false);
    m_IsScrollInit = true;
}

// Content and template share one point as anchor and pivot, so position 0 lines them up. The cells
// are copied from the template, which is why this runs before MakeCells.
void ScrollViewLooper::SetAnchors(Vec2 point) {
    for (Rect* rect : {content.Get(), cellPrefab->GetNode().GetRect()}) {
        rect->SetAnchors(point, point);
        rect->SetPivot(point);
        rect->SetAnchoredPosition(Vec2(0));
    }
}

// As many as the view has room for, which may have grown since the last time.
void ScrollViewLooper::MakeCells() {
    // The extra row covers the edge while two rows are partly visible: 3 columns and 3 rows in
    // view need 12 cells. The number only grows; a smaller view keeps the cells it has.
    const int needed = NUMBER_OF_COLUMNS * (CountRowsInView(*this) + 1);
    for (; visibleCellsTotalCount < needed; ++visibleCellsTotalCount) {
        Node* cell = cellPrefab->GetNode().Copy(&content->GetNode());
        if (!localCellsPool.empty() && localCellsPool.front())  // the page may have stretched them
            cell->GetRect()->SetSize(localCellsPool.front()->GetNode().GetRect()->GetSize());
        cell->Show(false);
        cell->SetLayer(GetNode().GetLayer());
        localCellsPool.push_back(cell->Get<ScrollViewCell>());
    }
    cellPrefab->GetNode().Show(false);
}

// ---- Binding

void ScrollViewLooper::Bind(Items list, bool backToStart) {
    InitComponent();
    if (!m_IsScrollInit) return;
    if (!m_IsViewInit) {
        m_IsViewInit = true;
        // The first binding takes the position it finds as the start, and later scrolling is
        // measured from it.
        initpostion = GetScrollPosition();
    } else if (backToStart) {
        Vec2 position = content->GetAnchoredPosition();
        // The content still has the size of the former list here. Rebuild subtracts the same
        // FindStart before it resizes, so the new list begins unscrolled.
        position[AxisOf(*this)] = initpostion + FindStart(*this);
        content->SetAnchoredPosition(position);
        scrollRect->Stop();
    }
    allCellsData = std::move(list);
    UpdateView();
}

// What a callback asks for while the cells are being filled is done afterwards, and a second time at the next step.
void ScrollViewLooper::UpdateView() {
    // Rebuild clears the mark first, so it is set afterwards only if a callback asked again. One
    // repetition is done here and a further one is left to FixedStep, so a callback that asks
    // every time cannot loop forever.
    stale = true;
    if (filling || !m_IsViewInit) return;
    Rebuild();
    if (stale) Rebuild();
}

void ScrollViewLooper::Rebuild() {
    stale = false;
    shownCount = allCellsData.count();
    // All cells go back to the pool before they are dealt out again, so none is left with an index
    // from the former layout.
    localCellsPool.splice(localCellsPool.end(), cellsInUse);
    MakeCells();
    content->GetNode().Show(true);
    previousInitialIndex = 0;
    initialIndex = CalculateCurrentIndex();

    const int rows = CountRows();
    // Has to be read before the content is resized, because FindStart depends on the content's
    // size.
    const float scrolled = GetScrollPosition() - initpostion - FindStart(*this);
    if (IsHorizontal())
        content->SetWidth(cellWidth * float(rows));
    else
        content->SetSize({cellWidth * float(NUMBER_OF_COLUMNS), cellHeight * float(rows)});
    // With the pivot in the middle a new size shifts the beginning, so the position is set again
    // from the new start plus the way already scrolled.
    if (initStae == INITSTATE::CENTER) {
        Vec2 position = contentPostion;
        position[AxisOf(*this)] += FindStart(*this) + scrolled;
        SetContentLocalPosition(position);
    }
    for (int i = 0; i < visibleCellsTotalCount && !localCellsPool.empty(); ++i) {
        cellsInUse.splice(cellsInUse.end(), localCellsPool, localCellsPool.begin());
        // Indices may run past the end of the list; FillCell gives such cells no item. Row 2 of 3
        // columns starts at index 6.
        FillCell(cellsInUse.back(), i + initialIndex * NUMBER_OF_COLUMNS);
    }
}

// Uses the count from the last layout, not the live one, so rows and content size agree until the
// next rebuild.
int ScrollViewLooper::CountRows() const { return DivideUp(shownCount, NUMBER_OF_COLUMNS); }

Vec2 ScrollViewLooper::GetFirstCellPosition() const {
    const Vec2 size = content->GetSize();
    const bool centered = initStae == INITSTATE::CENTER;
    if (IsHorizontal()) return {centered ? (cellWidth - size.x) / 2 : 0, 0};
    const float columns = float(NUMBER_OF_COLUMNS);
    // Columns are spread evenly around the middle: with 3 columns in a width of 300 the first
    // stands at -300 / 6 * 2 = -100, the others at 0 and 100.
    return {-size.x / (2 * columns) * (columns - 1), centered ? (size.y - cellHeight) / 2 : -offset.y};
}

void ScrollViewLooper::PositionCell(Rect& cell, int index) const {
    // Index 7 in 3 columns is column 1 of row 2. In a vertical list that is one width to the right
    // and two heights down.
    const float across = float(index % NUMBER_OF_COLUMNS), along = float(index / NUMBER_OF_COLUMNS);
    const Vec2 steps = IsHorizontal() ? Vec2(along, across) : Vec2(across, along);
    const Vec2 place = GetFirstCellPosition() + Vec2(cellWidth, -cellHeight) * steps;
    cell.GetNode().SetLocalPosition(Vec3(place, 0));
}

void ScrollViewLooper::FillCell(Ref<ScrollViewCell> cell, int index) {
    if (!cell) return;
    PositionCell(*cell->GetNode().GetRect(), index);
    cell->GetNode().Show(true);
    // A cell past the end gets an empty value and keeps its index; no drawing and no callback
    // follows for it.
    cell->InitCell(this, HasItem(index) ? allCellsData.at(index) : Value(), index);
    if (!HasItem(index)) return;
    // While this is set, UpdateView only marks the list as stale, so a callback cannot move cells
    // between the lists that the caller is walking.
    filling = true;
    Guard("a list's cell", [&] {
        cell->ConfigureBlockData();
        cell->ChooseBlockData(IsSelected(index));
        if (const auto call = onCellInit) call(cell, index);
        // Asked again because onCellInit may have destroyed the cell or bound a shorter list,
        // which replaces the items at once.
        if (cell && HasItem(index)) Tell(onCellSelected, *cell, index, IsSelected(index));
    });
    filling = false;
}

// ---- Scrolling

// Measured from the anchors, so that a change of the window's height is no scrolling.
float ScrollViewLooper::GetScrollPosition() const { return content->GetAnchoredPosition()[AxisOf(*this)]; }

int ScrollViewLooper::CalculateCurrentIndex() const {
    const float way = GetScrollPosition() - initpostion - FindStart(*this);
    const int row = IsHorizontal() ? std::abs(int(way / cellWidth)) : int(std::floor(way / cellHeight));
    // The last row at which all cells still have a place: 10 rows with 12 cells in 3 columns give
    // a limit of 7, so row 6 is the highest. A list shorter than its cells goes below zero and
    // ends at 0.
    const int limit = CountRows() + 1 - visibleCellsTotalCount / NUMBER_OF_COLUMNS;
    return std::max(row >= limit ? limit - 1 : row, 0);
}

void ScrollViewLooper::FixedStep() {
    // Keeps the time fresh until a list is bound, so that scrolling is first looked at more than
    // one fixed step later.
    if (!m_IsScrollInit || !m_IsViewInit) {
        m_InitFinishTime = Clock::Game();
        return;
    }
    const bool hasGrown = visibleCellsTotalCount < NUMBER_OF_COLUMNS * (CountRowsInView(*this) + 1);
    if (stale || hasGrown || shownCount != allCellsData.count()) return UpdateView();
    if (Clock::Game() - m_InitFinishTime <= Clock::fixedStep) return;
    previousInitialIndex = initialIndex;
    initialIndex = CalculateCurrentIndex();
    const bool forward = initialIndex > previousInitialIndex;
    const int step = forward ? 1 : -1;
    // Each row passed is handled on its own: from 2 to 4 this fills for rows 3 and 4, back from 4
    // to 2 for rows 3 and 2.
    for (int row = previousInitialIndex; row != initialIndex; row += step) UpdateContent(row + step, forward);
}

void ScrollViewLooper::UpdateContent(int row, bool forward) {
    // Forward, the row to fill is the last one held: 12 cells in 3 columns with row 3 on top start
    // at 12 + 3 * 2 = 18. Backward it is the new top row itself.
    const int first = forward ? visibleCellsTotalCount + NUMBER_OF_COLUMNS * (row - 1) : row * NUMBER_OF_COLUMNS;
    // Moving back, the row is put in from its end, so that the cells stay in the order of the list.
    for (int i = 0; i < NUMBER_OF_COLUMNS && !cellsInUse.empty(); ++i) {
        const int column = forward ? i : NUMBER_OF_COLUMNS - 1 - i;
        const auto moved = forward ? cellsInUse.begin() : std::prev(cellsInUse.end());
        // Splicing moves the list node without copying it, so the iterator still points to the
        // same cell for FillCell.
        cellsInUse.splice(forward ? cellsInUse.end() : cellsInUse.begin(), cellsInUse, moved);
        FillCell(*moved, first + column);
    }
}

void ScrollViewLooper::Jumpto(float position) {
    // Content of 1000 in a view of 300 can move by 700. For content shorter than the view the
    // limit is negative and is raised to 0, as clamp needs ordered bounds. The cells follow at a
    // later FixedStep.
    const float limit = content->GetHeight() - scrollRect->GetViewport().GetHeight();
    scrollRect->Stop();
    content->SetAnchoredPosition({content->GetAnchoredPosition().x, std::clamp(position, 0.f, std::max(limit, 0.f))});
}

// ---- Selection and single cells

void ScrollViewLooper::SelectCell(int dataIndex, bool multiple) {
    // With multiple set, a selected index is toggled off; without it, choosing a selected index
    // changes nothing. Indices are kept, not items, and Bind does not clear them.
    if (!IsSelected(dataIndex)) {
        if (!multiple) selectedIndex.clear();
        selectedIndex.Add(dataIndex);
    } else if (multiple) {
        selectedIndex.Remove(dataIndex);
    }
    // Walks a copy, since a callback may bind the list again and so rearrange cellsInUse.
    for (const Ref<ScrollViewCell>& cell : GetCellsInUse())
        if (cell) ShowSelection(*cell);
}

void ScrollViewLooper::ShowSelection(ScrollViewCell& cell) {
    const int index = cell.dataIndex;
    if (!HasItem(index)) return;
    cell.ChooseBlockData(IsSelected(index));
    Tell(onCellSelected, cell, index, IsSelected(index));
}

List<Ref<ScrollViewCell>> ScrollViewLooper::GetCellsInUse() const {
    return List<Ref<ScrollViewCell>>(cellsInUse.begin(), cellsInUse.end());
}

void ScrollViewLooper::SetCellValue(Value data, int index) {
    if (!m_IsViewInit) {
        SetCellValueLater(std::move(data), index);
        return;
    }
    // The search ends at the first match, so of equal items the earliest counts. Without a match
    // the index stays -1 and nothing happens.
    for (int i = 0; index == -1 && HasItem(i); ++i)
        if (IsSame(allCellsData.at(i), data)) index = i;
    if (index < 0) return;
    // Only the cell changes, not the bound list: the next fill shows the list's own item again. An
    // index that is scrolled out of view has no effect.
    for (const Ref<ScrollViewCell>& cell : GetCellsInUse())
        if (cell && cell->dataIndex == index) return cell->SetDataObj(std::move(data));
}

// Takes the value by copy because it has to outlive the caller. If there is still no list
// afterwards, SetCellValue starts another wait.
Routine ScrollViewLooper::SetCellValueLater(Value data, int index) {
    co_await EndOfFrame();
    co_await NextFixedStep();
    SetCellValue(std::move(data), index);
}

void ScrollViewLooper::Clean() {
    // Cells waiting in the pool are included, as they may still hold something. Each list is
    // copied first, so that CleanBlock may change the original.
    for (const Cells* cells : {&cellsInUse, &localCellsPool})
        for (const Ref<ScrollViewCell>& cell : Cells(*cells))
            if (cell) cell->CleanBlock();
}

void ScrollViewLooper::CleanWithChildren() {
    for (const Cells* cells : {&cellsInUse, &localCellsPool})
        for (const Ref<ScrollViewCell>& cell : Cells(*cells))
            if (cell)
                for (ScrollViewCell* each : cell->GetNode().GetAllBelow<ScrollViewCell>()) each->CleanBlock();
}
