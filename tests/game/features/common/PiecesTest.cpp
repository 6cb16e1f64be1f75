/*
 * Tests the small interface pieces that pages are built from, such as tabs, pickers, red dots,
 * prices and item cells. A test that needs them on screen writes them as markup and calls OpenPage
 * first, because later paths start from that page's body. It then wires the pieces in code,
 * presses, taps or drags, and compares the visible nodes, the recorded callbacks and the player's
 * stock with what it expects. Bindings made with the fixture's scope live until the scope ends,
 * which some tests do halfway through.
 */
#include <gmock/gmock.h>

#include "engine/draw/ModelView.h"
#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Pets.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Gate.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/ModelSlot.h"
#include "game/features/common/PageTabs.h"
#include "game/features/common/Prices.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/TabSet.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/fight/roles/RoleManager.h"
#include "tests/game/support/FeatureTest.h"
#include "views/uibag/UIBagItem.h"

namespace {
using testing::ElementsAre;
constexpr std::uint32_t stone = AppHelper::chaos_stone_1, diamond = AppHelper::gold_stone;

class PiecesTest : public FeatureTest {
protected:
    PiecesTest()
        : FeatureTest({Row<ConfirmWinSys>(SystemEnum::ConfirmWin), Row<ItemTipSys>(SystemEnum::ItemTip),
                       Row<GuideSys>(SystemEnum::Guide)}) {}
    // The pieces stand in the body of a full page, which paths then start from.
    void OpenPage(std::string_view pieces) {
        // The page is narrowed to its body here, so anything in the header has to be reached
        // through page->GetParent(), as the money test does.
        page = OpenWithPieces(Format(R"(<Page order="Bag"><Use template="page" title="#500">{0}</Use></Page>)", pieces))
                   .Find("ViewRoot/Body");
    }
    template <class T>
    Ref<T> Part(std::string_view path) {
        return Get<T>(path);
    }
    // Holds the bindings of tabs, dots and guide steps. A test ends it early to show that they let
    // go.
    Scope scope;
};

TEST_F(PiecesTest, TabsHeedTheirOwnTypesAndARefusedOneLightsTheOpenTabAgain) {
    OpenPage(R"(<Use template="tabs" name="Tabs"><Use template="tab" name="A"/><Use template="tab" name="B"/></Use>
                <Node name="PanelA"/><Node name="PanelB"/>)");
    std::string drawn;
    bool allowed = false;
    TabSet tabs;
    // Both predicates of B read the same flag, so one switch decides whether the tab opens and
    // whether its red dot shows.
    tabs.Bind(scope, {{TabType::DayTask, Part<TabTypeBtn>("Tabs/Row/A"), At("PanelA"), [&] { drawn += "A"; }},
                      {TabType::AchieveTask, Part<TabTypeBtn>("Tabs/Row/B"), At("PanelB"), [&] { drawn += "B"; },
                       [&] { return allowed; }, [&] { return allowed; }}});
    tabs.Open(TabType::DayTask);
    // Bag_Gem is not among the bound types, so this event must change nothing. Pressing the open
    // tab must not draw it again, and B refuses, which leaves the single A that came from Open.
    Notify::Event::Fire(GameMsgID::E_GroupTab, GameNotify(int(TabType::Bag_Gem), 0, false, "", nullptr));
    Press("Tabs/Row/A");
    Press("Tabs/Row/B");
    EXPECT_EQ(drawn, "A");
    EXPECT_TRUE(IsShown("Tabs/Row/A/CheckmarkBg") && IsShown("PanelA"));
    EXPECT_FALSE(IsShown("Tabs/Row/B/CheckmarkBg") || IsShown("PanelB") || IsShown("Tabs/Row/B/Red"));

    allowed = true;
    Press("Tabs/Row/B");
    EXPECT_EQ(drawn, "AB");
    EXPECT_TRUE(IsShown("Tabs/Row/B/CheckmarkBg") && IsShown("PanelB") && IsShown("Tabs/Row/B/Red"));
    EXPECT_FALSE(IsShown("Tabs/Row/A/CheckmarkBg") || IsShown("PanelA"));
}

TEST_F(PiecesTest, TheBatchStaysInItsRangeAndANewRangeTellsNobody) {
    OpenPage(R"(<Use template="batch" name="Batch"/>)");
    BatchPicker& batch = Get<BatchPicker>("Batch");
    std::vector<std::int64_t> heard;
    const auto hear = [&](std::int64_t count) { heard.push_back(count); };
    // From 0 the first reduction has nowhere to go and is not reported. Adding gives 10, the
    // maximum gives 30, the last whole step below 35, the next addition is stopped there, and
    // reducing gives 20. Hence three reports for five presses.
    batch.Set({.least = 0, .most = 35, .step = 10}, hear);
    for (const char* button : {"ReduceBtn", "AddBtn", "MaxBtn", "AddBtn", "ReduceBtn"})
        Press(Format("Batch/{0}", button));
    EXPECT_THAT(heard, ElementsAre(10, 30, 20));
    EXPECT_EQ(Read("Batch/Count"), "20");

    heard.clear();
    // The start of 5 lies above the new upper end of 0, so the count is pulled down to 0. Neither
    // that correction nor a press that cannot move the count may reach the listener.
    batch.Set({.most = 0, .start = 5}, hear);
    for (const char* button : {"AddBtn", "MaxBtn", "Slider"}) Press(Format("Batch/{0}", button));
    EXPECT_EQ(batch.GetCount(), 0);
    EXPECT_THAT(heard, ElementsAre());

    // This number fits neither 32 bits nor a float exactly, so a slider that counted in either
    // would miss the end of the range or the step down from it.
    constexpr std::int64_t many = 5'000'000'003;
    batch.Set({.most = many}, hear);
    Drag("Batch/Slider", {300, 0});
    EXPECT_EQ(batch.GetCount(), many);
    Press("Batch/ReduceBtn");
    EXPECT_EQ(batch.GetCount(), many - 1);
}

int asked = 0;
bool waits = false;
// The comma counts the call first and then returns the flag. The counters stand outside the
// fixture, so the test has to set them itself.
bool CountedRule() { return ++asked, waits; }

TEST_F(PiecesTest, ARuleIsAskedOnceAStepHoweverManyDotsShowItAndNeverForHiddenOnes) {
    OpenPage(R"(<Node name="Dots"><Use template="red-dot" name="A"/><Use template="red-dot" name="B"/></Node>)");
    waits = false;
    // A names the rule directly and B reaches it through Ask, so the two dots come to the same
    // rule by different ways.
    RedDots::Show(scope, {{At("Dots/A"), {CountedRule}}, {At("Dots/B"), {[] { return RedDots::Ask(CountedRule); }}}});
    EXPECT_FALSE(IsShown("Dots/A"));
    asked = 0;
    waits = true;
    RunFrames(10);
    // If each dot asked for itself, ten frames would give about twenty calls. One is allowed
    // either way for the frame at the edge.
    EXPECT_NEAR(asked, 10, 1);
    EXPECT_TRUE(IsShown("Dots/A") && IsShown("Dots/B"));

    asked = 0;
    At("Dots").Show(false);
    RunFrames(3);
    // The dots are on view again, so from here it is the ended scope that must keep the rule from
    // being asked.
    At("Dots").Show(true);
    scope.End();
    RunFrames(3);
    EXPECT_EQ(asked, 0);
}

TEST_F(PiecesTest, APurchaseIsTestedAgainAfterTheQuestion) {
    int bought = 0;
    const Purchase purchase{.cost = {{stone, 3}}, .question = "?", .apply = [&] { ++bought; }};
    const auto sayYes = [&] { Tap(ConfirmWinSys::Instance()->GetView()->OkBtn_Button); };
    // The player has no stones yet, so the offer fails before the question is put.
    purchase.Offer();
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
    EXPECT_TRUE(WasTold(10356));

    // Four stones cover the price of three and the question opens. Two are then taken away behind
    // it, so the yes must neither apply the purchase nor take the two that are left.
    Net().AddItemOne(stone, 4);
    purchase.Offer();
    Net().ReduceItemOne(stone, 2);
    sayYes();
    EXPECT_EQ(bought, 0);
    EXPECT_EQ(Net().GetNum(stone), 2);

    // Two and two make four, the price of three is paid, and one stone remains.
    Net().AddItemOne(stone, 2);
    sayYes();  // the question has stayed
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(Net().GetNum(stone), 1);
    EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
}

TEST_F(PiecesTest, TheFrameFollowsThePlayersMoneyAndAPriceKnowsWhenItIsShort) {
    OpenPage(R"(<Use template="price" name="Price"/>)");
    const std::int64_t before = Net().GetNum(diamond);
    Net().AddMoney(CoinType::Diamond, 7);
    RunFrames(2);
    EXPECT_EQ(page->GetParent()->Find("Header/Money/Diamonds/Count")->Get<Text>()->GetText(), ToText(before + 7));
    // Both calls return whether the player has enough. With before + 7 in hand, a price of before
    // + 8 is one short, and the text then carries a colour tag.
    EXPECT_TRUE(Get<PriceView>("Price").ShowStock(diamond, before + 7));
    EXPECT_FALSE(Get<PriceView>("Price").ShowPrice(diamond, before + 8));
    EXPECT_THAT(Read("Price"), testing::HasSubstr("<color"));
}

TEST_F(PiecesTest, AGatedButtonSaysWhatItTakesUntilItsFunctionOpens) {
    constexpr std::uint32_t function = 1011;
    OpenPage(R"(<Use template="nav" name="Go" icon="uis/common/power"/>)");
    int pressed = 0;
    BoundButtons buttons;
    buttons.Bind({Gate::Row(At("Go"), ClickSound::Button, function, [&] { ++pressed; })});
    Press("Go");
    EXPECT_EQ(pressed, 0);
    EXPECT_TRUE(IsShown("Go/Lock"));
    EXPECT_TRUE(WasTold(int(GetRecordById<ResFuncUnlockData>(function)->tab_data.message_tip)));

    // Reaching this map opens the function. The same press that only brought a message before must
    // now run the action.
    Net().SetMainMap(112005);
    Notify::Event::Fire(GameMsgID::E_UpdateMainMap);
    Press("Go");
    EXPECT_EQ(pressed, 1);
    EXPECT_FALSE(IsShown("Go/Lock"));
}

TEST_F(PiecesTest, AGuideStepActsOnceAndOnlyWhileItsPageIsOpen) {
    OpenPage(R"(<Use template="button" name="Go"/>)");
    int pressed = 0;
    OnPress(At("Go"), [&] { ++pressed; });
    const Ref<Node> go = At("Go");
    GuideSteps::Offer(scope, {{4003, go}, {5003, go}, {8001, go}});
    // The second 4003 must not press the button again, and E_Redpoint must not set off step 8001
    // although it is on offer. Step 5003 is fired after the scope has ended, so one press is all
    // that may be counted.
    for (GameMsgID id : {GameMsgID::E_Guide_4003, GameMsgID::E_Guide_4003, GameMsgID::E_Redpoint})
        Notify::Event::Fire(id);
    scope.End();
    Notify::Event::Fire(GameMsgID::E_Guide_5003);
    EXPECT_EQ(pressed, 1);
    EXPECT_TRUE(Net().GuildIsDone(4003));
    EXPECT_FALSE(Net().GuildIsDone(5003) || Net().GuildIsDone(8001));
}

TEST_F(PiecesTest, TheGridPadsSelectsAndOpensTheTipButNotForAnEmptyCell) {
    OpenPage(R"(<Use template="item-grid" name="Grid"/>)");
    ItemGrid& grid = Get<ItemGrid>("Grid");
    // Cell 0 holds the stones and cell 1 is padding. Padding can be selected but has no item to
    // tell about, so no tip opens for it.
    grid.Show({{stone, 5}}, {.padTo = 300});
    Tap(grid.FindCell(1));
    EXPECT_TRUE(Sees(grid.FindCell(1)->Select_Image));
    EXPECT_FALSE(IsOpen(SystemEnum::ItemTip));
    Tap(grid.FindCell(0));
    EXPECT_FALSE(Sees(grid.FindCell(1)->Select_Image));
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));

    grid.Show({});
    EXPECT_FALSE(grid.FindCell(0));
    EXPECT_TRUE(IsShown("Grid/Viewport/Empty"));
}

TEST_F(PiecesTest, ARefilledRewardRowKeepsNothingOfItsFormerRewards) {
    OpenPage(R"(<Use template="rewards" name="Row"/>)");
    RewardRow& row = Get<RewardRow>("Row");
    int tapped = -1;
    // The empty reward in the middle gets no cell, yet a tap reports the place in the list and not
    // among the cells: the second cell answers 2.
    row.Show(List<SGReward>{{stone, 1}, {0, 0}, {diamond, 20}},
             {.taken = true, .onTap = [&](int index) { tapped = index; }});
    const std::vector<UIBagItemView*> cells = row.GetNode().GetAllBelow<UIBagItemView>();
    ASSERT_EQ(cells.size(), 2u);
    Tap(cells[1]->GetNode());
    EXPECT_EQ(tapped, 2);

    // The cells found after the first filling are used again below, so the row must reuse them.
    // Without options the taken mark and the old tap action have to go, and a tap opens the item
    // tip instead.
    row.Show(List<SGReward>{{diamond, 3}});
    EXPECT_FALSE(Sees(cells[1]->GetNode()) || Sees(cells[0]->Taken));
    Tap(cells[0]->GetNode());
    EXPECT_TRUE(IsOpen(SystemEnum::ItemTip));
}

TEST_F(PiecesTest, AModelComesBackAfterAMapChangeAndIsReturnedWhenHidden) {
    OpenPage(R"(<Use template="model" name="Hero" anchor="top left"/>
                <Use template="model" name="Pet" anchor="top right" size="300 300"/>
                <Use template="model" name="Other" anchor="bottom left" size="300 300" at="0 200"/>
                <Use template="page-tabs" name="Pages" anchor="bottom wide" size="0 150"/>)");
    ModelSlot& hero = Get<ModelSlot>("Hero");
    const std::uint32_t skin = GetAllRecord<ResHeroSkinData>()[0]->data.model_id;
    // The slot is given a builder and not a finished model, so the model can be made anew after
    // UnloadAll has removed the first.
    hero.Show([skin](Node& stand) { return RoleManager::BuildRoleModelUI(skin, stand); });
    Get<ModelSlot>("Pet").ShowModel(GetAllRecord<ResPetData>().front()->res_id);
    Get<ModelSlot>("Other").ShowModel(GetAllRecord<ResPetData>()[1]->res_id);
    Get<PageTabs>("Pages").Show({.owned = 10, .open = 1, .shown = 11}, [](int) {});
    Picture("models");
    ResMgr::UnloadAll();
    RunFrame();
    ASSERT_TRUE(hero.GetModel());
    EXPECT_TRUE(At("Hero").GetBelow<ModelView>(false));

    At("Hero").Show(false);
    EXPECT_FALSE(At("Hero").GetBelow<ModelView>());
    At("Hero").Show(true);
    EXPECT_TRUE(At("Hero").GetBelow<ModelView>(false));
}
}  // namespace
