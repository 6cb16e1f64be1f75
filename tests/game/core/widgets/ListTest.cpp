/*
 * Checks a scroll view that shows long data with a few cells, moving them to the other end as the
 * content scrolls. Tests bind numbers or records, move the content and then read which cells are
 * in use, with which item and at which place. A binding fills cells at once, while scrolling and
 * resizing need frames to take effect. The callbacks may change or rebind the list during their
 * own call, and several tests are about just that.
 */
#include <gmock/gmock.h>

#include "game/core/widgets/ScrollViewLooper.h"
#include "tests/engine/Harness.h"

namespace {
struct Item {
    int number;
};
}  // namespace

class ListTest : public PageTest {
protected:
    // A view 300 high with cells of 90 and a gap of 10.
    ScrollViewLooper& OpenList(std::string_view settings = "") {
        Open(Format(R"(<Node fill="0"><ScrollView name="List" size="400 300" content="Content">
            <ScrollViewLooper cellPrefab="Content/Cell" cellWidth="90" cellHeight="90" offset="10 10" {0}/>
            <Node name="Content"><Node name="Cell" size="90 90"><ScrollViewCell/><Image fill="0"/></Node></Node>
        </ScrollView></Node>)",
                    settings));
        auto& list = Get<ScrollViewLooper>("List");
        // Names each cell after its number so that it can be found by path. It expects data from
        // Tens; a test that binds something else has to replace it first.
        list.onCellInit = [](Ref<ScrollViewCell> cell, int index) {
            cell->GetNode().SetName(Format("{0}", cell->GetData<int>()));
            EXPECT_EQ(cell->GetData<int>(), index * 10);
        };
        return list;
    }
    static std::vector<int> Tens(int count) {
        std::vector<int> numbers;
        for (int i = 0; i < count; ++i) numbers.push_back(i * 10);
        return numbers;
    }
    // Items shown from the top, with their places.
    std::string Shown(ScrollViewLooper& list) {
        std::string out;
        for (const auto& cell : list.GetCellsInUse())
            if (cell->GetNode().IsShown())
                out += Format("{0}@{1} ", cell->GetNode().GetName(), -cell->GetNode().GetLocalPosition().y);
        return out;
    }
};

TEST_F(ListTest, OwnsOneRowMoreThanFits) {
    ScrollViewLooper& list = OpenList();
    list.BindDataSource(Tens(3), true);
    // Three rows of 100 fill the view and one is spare for scrolling. With three items the spare
    // cell exists but stays hidden.
    EXPECT_EQ(list.GetVisibleCellsTotalCount(), 4);
    EXPECT_EQ(Shown(list), "0@10 10@110 20@210 ");
    EXPECT_EQ(list.content->GetHeight(), 300);
}

TEST_F(ListTest, AViewThatGrowsShowsAllThatItHasRoomFor) {
    ScrollViewLooper& list = OpenList();
    list.BindDataSource(Tens(6), true);
    RunFrames(3);
    At("List").GetRect()->SetSize({400, 600});
    RunFrames(3);
    // 600 has room for six rows, more than the four cells the list began with, so it has to make
    // new ones.
    EXPECT_EQ(Shown(list), "0@10 10@110 20@210 30@310 40@410 50@510 ");
    At("List").GetRect()->SetSize({400, 300});
    RunFrames(3);
    // Place 0 is the end of the content. Only the three rows in view are checked, as the spare one
    // may stand before them.
    list.GetScrollRect()->SetPlace({0, 0});
    RunFrames(3);
    EXPECT_THAT(Shown(list), testing::HasSubstr("30@310 40@410 50@510 "));
}

TEST_F(ListTest, RowsComeBackAtTheOtherEnd) {
    ScrollViewLooper& list = OpenList();
    list.BindDataSource(Tens(20), true);
    RunFrames(3);
    list.GetScrollRect()->glides = false;
    list.Jumpto(250);
    RunFrames(2);
    // 250 lies within row 2, so the four cells are rows 2 to 5.
    EXPECT_EQ(Shown(list), "20@210 30@310 40@410 50@510 ");
    // Not the method used above: JumpTo takes an index, while Jumpto takes a distance.
    list.JumpTo(19);
    RunFrames(2);
    // The content ends at 2000, so the place stops at 1700 and rows 17 to 19 are in view. No row
    // follows, which puts the spare cell before them.
    EXPECT_EQ(Shown(list), "160@1610 170@1710 180@1810 190@1910 ");
    // With false the place is kept, but 18 rows allow at most 1800 - 300 = 1500. The window moves
    // back to rows 14 to 17.
    list.BindDataSource(Tens(18), false);
    EXPECT_EQ(Shown(list), "140@1410 150@1510 160@1610 170@1710 ") << "the place is kept as far as there are items";
    list.Jumpto(120);
    RunFrames(2);
    EXPECT_EQ(Shown(list), "10@110 20@210 30@310 40@410 ");
    list.BindDataSource(Tens(20), true);
    EXPECT_EQ(list.content->GetAnchoredPosition().y, 0);
    EXPECT_EQ(Shown(list), "0@10 10@110 20@210 30@310 ");
}

TEST_F(ListTest, AGridCountsInRows) {
    ScrollViewLooper& list = OpenList(R"(NUMBER_OF_COLUMNS="4")");
    list.BindDataSource(Tens(10), true);
    // Ten items in four columns need three rows, the last one half empty.
    EXPECT_EQ(list.content->GetSize(), Vec2(400, 300));
    const Node& sixth = At("List/Content/60");
    // Index 6 is 6 / 4 = row 1 and 6 % 4 = column 2. x is measured from the middle of the 400 wide
    // content: -200 + 2.5 * 100 = 50.
    EXPECT_EQ(Vec2(sixth.GetLocalPosition()), Vec2(50, -110)) << "column 2 of row 1";
    list.BindDataSource(Tens(40), true);
    RunFrames(3);
    // Scrolling down and back up moves rows to both ends. The cells in use must still be in the
    // order of their data, starting with the first item of row 1, index 4.
    list.Jumpto(300);
    RunFrames(2);
    list.Jumpto(100);
    RunFrames(2);
    std::vector<int> order;
    for (const auto& cell : list.GetCellsInUse()) order.push_back(cell->dataIndex);
    EXPECT_TRUE(std::is_sorted(order.begin(), order.end()));
    EXPECT_EQ(order.front(), 4);
}

TEST_F(ListTest, OneOrSeveralCanBeSelected) {
    ScrollViewLooper& list = OpenList();
    std::string marks;
    int clicked = -1;
    list.onCellSelected = [&](Ref<ScrollViewCell>, int, bool selected) { marks += selected ? "x" : "-"; };
    list.onCellClick = [&](Ref<ScrollViewCell>, int index) { clicked = index; };
    list.BindDataSource(Tens(20), true);
    RunFrame();
    // Drops the marks that the binding may have left, so that only those of the calls below are
    // counted.
    marks.clear();
    Press("List/Content/20");
    EXPECT_EQ(clicked, 2);
    EXPECT_EQ(marks, "") << "a click alone selects nothing";
    list.SelectCell(2, false);
    list.SelectCell(2, false);
    // Each call tells all four cells in use, in order, whether they are selected. Choosing the
    // same one again keeps it selected.
    EXPECT_EQ(marks, "--x---x-");
    list.SelectCell(3, true);
    EXPECT_EQ(list.GetSelectCells(), (List<int>{2, 3}));
    list.SelectCell(3, true);
    list.SelectCell(0, false);
    // With false the choice replaces whatever was selected before.
    EXPECT_EQ(list.GetSelectCells(), (List<int>{0}));
}

TEST_F(ListTest, AClickMayLeadToOtherCallbacks) {
    ScrollViewLooper& list = OpenList();
    list.BindDataSource(Tens(20), true);
    const std::string text = "what the callback holds, too long to lie in it";
    std::string heard;
    // Clears itself and then reads its own copy of the text. The list must keep the function alive
    // until the call is over, or the text would be gone by then.
    list.onCellClick = [&, text](Ref<ScrollViewCell>, int) {
        list.onCellClick = nullptr;
        heard = text;
    };
    RunFrame();
    Press("List/Content/20");
    EXPECT_EQ(heard, text);
}

TEST_F(ListTest, AnItemMayArriveBeforeItsList) {
    ScrollViewLooper& list = OpenList();
    const auto first = Rec<Item>::Make(Item{1}), second = Rec<Item>::Make(Item{2});
    // The default callback reads an int and these cells hold records.
    list.onCellInit = nullptr;
    // Data for a cell may be set before anything is bound. It is kept over the frames that follow
    // and replaces the bound item a few frames after the binding.
    list.SetCellsData(second, 0);
    RunFrames(3);
    list.BindDataSource(std::vector<Rec<Item>>{first}, true);
    EXPECT_EQ(list.GetCellsInUse()[0]->GetData<Rec<Item>>()->number, 1);
    RunFrames(3);
    EXPECT_EQ(list.GetCellsInUse()[0]->GetData<Rec<Item>>()->number, 2);
    // Index -1 leaves it to the list to find the cell for this record.
    list.SetCellsData(first, -1);
    EXPECT_EQ(list.GetCellsInUse()[0]->GetData<Rec<Item>>()->number, 1) << "found by what the list was bound with";
}

TEST_F(ListTest, AShortListCanStandInTheMiddle) {
    ScrollViewLooper& list = OpenList(R"(initStae="CENTER")");
    list.BindDataSource(Tens(2), true);
    RunFrames(5);
    // Two rows are centred as a pair around the middle of the view at 0, so their centres are 50
    // above and 50 below it.
    EXPECT_NEAR(At("List/Content/0").GetRect()->GetWorldArea().Center().y, 50, 0.1);
    EXPECT_NEAR(At("List/Content/10").GetRect()->GetWorldArea().Center().y, -50, 0.1);
}

TEST_F(ListTest, ALongCenteredListIsScrolledFromItsFirstRowToItsLast) {
    ScrollViewLooper& list = OpenList(R"(initStae="CENTER")");
    list.BindDataSource(Tens(20), true);
    // 20 rows with 3 in view leave 17 steps. Place 1 is the top, so each step of 1/17 moves the
    // content by exactly one row.
    for (int row = 0; row <= 17; ++row) {
        list.GetScrollRect()->SetPlace({0, 1 - float(row) / 17});
        RunFrames(3);
        for (int cell = row; cell < row + 3; ++cell) {
            const Node* node = At("List/Content").Find(ToText(cell * 10));
            ASSERT_TRUE(node && node->IsActive()) << cell;
            // The row at the top has its centre at 100, the next ones at 0 and -100.
            EXPECT_NEAR(node->GetRect()->GetWorldArea().Center().y, float(100 + (row - cell) * 100), 0.5);
        }
        // An update halfway must not upset the rows that come after it.
        if (row == 9) list.UpdateView();
    }
    list.BindDataSource(Tens(20), true);
    RunFrames(3);
    EXPECT_NEAR(At("List/Content/0").GetRect()->GetWorldArea().Center().y, 100, 0.5);
}

TEST_F(ListTest, FollowsAListThatShrinksAndEndsWithItsOwner) {
    ScrollViewLooper& list = OpenList();
    auto owner = std::make_unique<Object>();
    // The items are all alike, so the cells are named after their index instead.
    List<Item> items(20, Item{7});
    list.onCellInit = [&](Ref<ScrollViewCell> cell, int index) {
        EXPECT_EQ(cell->GetData<Item>().number, items[index].number);
        cell->GetNode().SetName(ToText(index));
    };
    // This form reads the caller's list, which may change later without a new binding, and lasts
    // as long as the owner does.
    list.BindDataSource(owner.get(), items, true);
    RunFrames(3);
    items.resize(2);
    // 900 is far past the two rows that are left, so the list has to notice the new size and go
    // back to its start.
    list.Jumpto(900);
    RunFrames(2);
    EXPECT_EQ(Shown(list), "0@10 1@110 ");
    owner.reset();
    RunFrames(2);
    EXPECT_EQ(Shown(list), "");
}

TEST_F(ListTest, ACallbackMayBindAgain) {
    ScrollViewLooper& list = OpenList();
    list.onCellInit = [&](Ref<ScrollViewCell> cell, int index) {
        cell->GetNode().SetName(ToText(cell->GetData<int>()));
        // Runs in the middle of the outer binding. The newer data must win, and the outer binding
        // may not go on filling cells from its 20 items.
        list.BindDataSource(Tens(2), false);
    };
    list.BindDataSource(Tens(20), true);
    EXPECT_EQ(Shown(list), "0@10 10@110 ");
}

TEST_F(ListTest, ARowMeasuresItsCellAndScrollsSideways) {
    Open(R"(<Node fill="0"><ScrollView name="List" size="300 100" content="Content" horizontal="1" vertical="0">
        <ScrollViewLooper cellPrefab="Content/Cell" autoCalBox="1" offset="10 0"/>
        <Node name="Content"><Node name="Cell" size="90 90"><ScrollViewCell/><Image fill="0"/></Node></Node>
    </ScrollView></Node>)");
    auto& list = Get<ScrollViewLooper>("List");
    list.BindDataSource(Tens(20), true);
    RunFrames(3);
    // autoCalBox takes the 90 from the cell prefab, as no cell size is given: 20 * (90 + 10) =
    // 2000.
    EXPECT_EQ(list.content->GetWidth(), 2000);
    // Sideways the content moves to negative x. 250 lies within column 2, so columns 2 to 5 are in
    // use.
    list.content->SetAnchoredPosition({-250, 0});
    RunFrames(2);
    std::string shown;
    for (const auto& cell : list.GetCellsInUse())
        shown += Format("{0}@{1} ", cell->GetData<int>(), cell->GetNode().GetLocalPosition().x);
    EXPECT_EQ(shown, "20@200 30@300 40@400 50@500 ");
}

TEST_F(ListTest, ACellThatIsDroppedOnAnotherTellsBoth) {
    struct Cell : ScrollDragCell {
        std::string heard;
        void BeginDrag(const PointerEvent&) override { heard += "begin "; }
        void EndDrag(const PointerEvent&) override { heard += "end "; }
        void Droped(const PointerEvent& event) override { heard += "got " + event.dragged->GetName(); }
    };
    Open(R"(<Node fill="0"><Image name="A" size="90 90"/><Image name="B" size="90 90" at="200 0"/></Node>)");
    const Cell *from = At("A").Add<Cell>(), *to = At("B").Add<Cell>();
    // Goes exactly from A to B, which stands 200 to the right. The dragged cell hears begin and
    // end, the one below the pointer hears the drop and learns which node came.
    Drag("A", {200, 0});
    EXPECT_EQ(from->heard, "begin end ");
    EXPECT_EQ(to->heard, "got A");
}
