/*
 * Drives the bag, its warehouse, the compose window and the window of left loot through their
 * widgets, and asks the player's stored data what came of the presses. Pieces are told apart by
 * guid, which stays with a piece through wearing and restarting, while item ids repeat. Cells are
 * found by their place, so the order in which pieces are gained matters. Where a result has to
 * last, the test restarts the game before it looks.
 */
#include "game/core/records/SGPrefs.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/items/books/EquipBookSys.h"
#include "game/player/ads/AdController.h"
#include "tests/game/features/items/ItemPagesTest.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UIBagPage.h"
#include "views/uibag/UIBagTempPanel.h"
#include "views/uigem/UIGemCompPanel.h"
#include "views/uigem/UIGemItemComp.h"

namespace {
class BagTest : public ItemPagesTest {
protected:
    static UIBagPageView& Open() {
        CGameRoot::SwitchState(SystemEnum::Bag);
        return *BagSys::Instance()->GetView();
    }
    static List<std::uint32_t> Ids(const List<ItemBase>& items) {
        List<std::uint32_t> ids;
        for (const ItemBase& item : items) ids.Add(item.ItemID);
        return ids;
    }
    static bool InBag(int guid) { return bool(Net().GetEquipByGUID(guid)); }
};
using IdList = List<std::uint32_t>;

TEST_F(BagTest, ListsShowWhatHasARowAndCountTheBagWithoutTheWarehouse) {
    Net().PutInWareHouse(Piece(sword).ItemGuid());
    Piece(sword);
    Piece(helm);
    // A record without a row in the tables is hidden from the lists, yet takes up room: with one
    // sword and one helm it makes three, which fills a capacity of 3. The sword in the warehouse
    // does not count.
    Piece(helm).oneCS->id = 999999999;
    EXPECT_EQ(Ids(BagSys::GetListByType(ItemType::E_Equip)), (IdList{helm, sword}));
    EXPECT_EQ(BagSys::GetListByType(ItemType::E_Equip, true).Count(), Net().GetTotalBagEquipCapacity());
    EXPECT_EQ(BagSys::GetItemNum(sword), 1);
    EXPECT_TRUE(BagSys::GetWareHouseListByType(ItemType::E_Equip, ItemSlot::E_Head, false).empty());
    EXPECT_FALSE(BagSys::IsBagEquipFull());
    Net().bagEquipCS->capacity = 3;
    EXPECT_TRUE(BagSys::IsBagEquipFull());
}

TEST_F(BagTest, OfflineHostingTakesMapsOneLevelLowerThanOnlineHosting) {
    const ItemBase map(600011, 1);
    Net().AddItemOne(map.ItemID, 1);
    // For a map of level L, GetAllMaps wants L + 2 and GetMapsByQuality wants L + 3; both are
    // asked just below their bound and at it.
    const int level = int(map.ItemLevel()) + 2;
    EXPECT_TRUE(BagSys::GetAllMaps(level - 1).empty());
    EXPECT_EQ(BagSys::GetAllMaps(level).Count(), 1);
    EXPECT_TRUE(BagSys::GetMapsByQuality(1, level).empty());
    EXPECT_EQ(BagSys::GetMapsByQuality(1, level + 1).Count(), 1);
}

TEST_F(BagTest, TheStrongestComesFirstAndOfEqualOnesWhatCanBeWorn) {
    // Listed against the expected order, so a sort that left equal pieces alone would fail. The
    // two swords tie at 100, and the new player cannot wear lateSword yet.
    List<ItemBase> pieces{Piece(lateSword), Piece(sword), Piece(helm)};
    for (const ItemBase& piece : pieces) piece.oneCS->combat = piece.ItemID == helm ? 101 : 100;
    BagSys::SortBagList(pieces, 1);
    EXPECT_EQ(Ids(pieces), (IdList{helm, sword, lateSword}));
}

TEST_F(BagTest, TakingApartSparesWhatWasNotTickedAlsoAfterAPieceWasWorn) {
    Net().PutOnEquip(Piece(sword, orange));
    // The initialisers run from left to right, so cells 0 to 4 of the bag hold worn, ticked,
    // unticked, byHand and locked.
    const int takenOff = Worn().ItemGuid(), worn = Piece(sword).ItemGuid(), ticked = Piece(helm).ItemGuid(),
              unticked = Piece(helm).ItemGuid(), byHand = Piece(helm, blue).ItemGuid(), locked = Piece(helm).ItemGuid();
    Net().GetEquipByGUID(locked)->islock = true;
    Net().GetEquipByGUID(byHand)->combat = 9999;  // the ticks on qualities would leave him that one
    UIBagPageView& bag = Open();
    Press(bag.BtnEquipSmelting);
    Press(bag.UpSelBtn);
    // Ticks the whites. The presses on cells then take the tick off unticked and set one on
    // byHand, a blue piece that this quality does not cover. The locked piece offers no box at
    // all.
    Press(bag.QualityToggles.back());
    Picture("bag-qualities");
    UIEventListener::Get(*bag.QualitySelPanel->Find("Outside"))->onClick(*bag.QualitySelPanel);
    Press(bag.BagScrollLooper->FindCell(2)->CheckBox);
    Press(bag.BagScrollLooper->FindCell(3)->CheckBox);
    EXPECT_FALSE(Sees(bag.BagScrollLooper->FindCell(4)->CheckBox));
    // Wearing a piece now changes the bag under the ticks: worn leaves it and takenOff comes in,
    // which must not inherit a tick.
    Press(bag.BagScrollLooper->FindCell(0));
    Press(Tip().BtnPutOn);
    Press(bag.BtnSure);

    Restart();
    EXPECT_EQ(Worn().ItemGuid(), worn);
    EXPECT_TRUE(InBag(takenOff) && InBag(unticked) && InBag(locked));
    EXPECT_FALSE(InBag(ticked) || InBag(byHand));
    EXPECT_EQ(SGPrefs::GetInt("QualityEChecked", 0), 1);
}

TEST_F(BagTest, TicksOnQualitiesLeaveWhatIsBetterAndALegendForTheArmoury) {
    const auto make = [](std::uint32_t id, int combat) {
        const ItemBase piece = Piece(id, orange);
        piece.oneCS->combat = combat;
        return piece;
    };
    constexpr std::uint32_t bow = 510109;
    const std::uint32_t ownLegend = EquipBookSys::GetEntries(ItemSlot::E_Head)[0]->id,
                        newLegend = EquipBookSys::GetEntries(ItemSlot::E_Head)[1]->id;
    Net().PutInEquipBook(make(ownLegend, 1).ItemGuid());
    Net().PutOnEquip(make(sword, 100));
    Net().CreatRolePlayer(1, AppHelper::playerID, "Liv");
    const ItemBase bowOfLiv = make(bow, 10);
    // The slot list counts from 0 and ItemSlot from 1. Her bow is a clone, so she keeps it when
    // the original is removed from the bag.
    Net().GetAllRolePlayers()[1]->slot_lst[int(ItemSlot::E_Weapon) - 1]->one =
        SGItemOneCS::CloneItemOne(bowOfLiv.oneCS);
    Net().RemoveBagOne(bowOfLiv.ItemGuid(), false);

    // Of the pieces that beat what is worn, only the best stays: 150 beats his 100 but falls to
    // 200. The bows are measured against Liv's 10. Both helms beat an empty slot, and 7 is the
    // better. ownLegend at 6 is weaker than that and already in the armoury; newLegend at 4 is
    // weaker still, but its best copy is kept because the armoury lacks it.
    const struct {
        std::uint32_t id;
        int combat;
        bool stays;
    } pieces[] = {{sword, 90, false},    {sword, 150, false},   {sword, 200, true},  // better than his
                  {bow, 20, false},      {bow, 50, true},                            // than hers, who is not in charge
                  {helm, 5, false},      {helm, 7, true},                            // than none
                  {ownLegend, 6, false}, {newLegend, 3, false}, {newLegend, 4, true}};
    std::vector<int> guids;
    for (const auto& piece : pieces) guids.push_back(make(piece.id, piece.combat).ItemGuid());
    UIBagPageView& bag = Open();
    Press(bag.BtnEquipSmelting);
    Press(bag.UpSelBtn);
    Press(bag.QualityToggles.front());
    UIEventListener::Get(*bag.QualitySelPanel->Find("Outside"))->onClick(*bag.QualitySelPanel);
    Press(bag.BtnSure);
    for (std::size_t i = 0; i < std::size(pieces); ++i)
        EXPECT_EQ(InBag(guids[i]), pieces[i].stays) << pieces[i].id << " with " << pieces[i].combat;
}

TEST_F(BagTest, TheWarehouseIsFilteredAndOrderedAndGivesPiecesBack) {
    Piece(sword, blue);
    Piece(helm, pink);
    UIBagPageView& bag = Open();
    // Cell 0 both times: once the first piece is stored, the other one moves up.
    for (int i = 0; i < 2; ++i) {
        Press(bag.BagScrollLooper->FindCell(0));
        Press(Tip().PutInWareHouse);
    }
    Press(bag.WarehouseType);
    const auto first = [&] { return bag.WarehouseScrollLooper->GetItems().front().ItemID; };
    // Blue is 3 and pink is 4, so the rising order begins with the sword and the falling one with
    // the helm.
    for (const auto& [order, id] :
         {std::pair(WareHouseOrderEnum::OrderByQualityUp, sword), {WareHouseOrderEnum::OrderByQualityDown, helm}}) {
        Press(bag.CabUpOrderBtn);
        Press(bag.OrderToggles[int(order)]);
        EXPECT_EQ(first(), id);
    }
    Press(bag.CabUpSelBtn);
    Picture("bag-slots");
    // The order is still falling, so the sword comes first only because the helm is filtered out.
    // Once the sword is taken back, the first cell is empty and has id 0, though the helm is still
    // stored.
    Press(bag.SlotToggles[1]);
    EXPECT_EQ(first(), sword);
    Press(bag.WarehouseScrollLooper->FindCell(0));
    Press(Tip().TakeOutWareHouse);
    EXPECT_EQ(first(), 0u);
    EXPECT_EQ(BagSys::GetItemNum(sword), 1);
}

TEST_F(BagTest, APressBesideAnOpenListClosesItAndDoesNothingElse) {
    UIBagPageView& bag = Open();
    // The press is aimed at a place on the screen and not at the tab, so whatever lies on top
    // there receives it. A failed ASSERT in here leaves only the lambda, not the test.
    const auto pressThrough = [&](Widget opener, Widget list, Widget tab) {
        Press(opener);
        ASSERT_TRUE(Sees(list));
        const Vec2 place = Canvas::ToScreen(Vec3(tab->GetRect()->GetWorldArea().Center(), 0));
        Window::Push({.kind = InputEvent::Kind::Press, .position = place});
        RunFrame();
        Release(place);
        Pump();
        EXPECT_FALSE(Sees(list));
        EXPECT_TRUE(Sees(opener)) << "the other tab was not opened";
    };
    Press(bag.BtnEquipSmelting);
    pressThrough(bag.UpSelBtn, bag.QualitySelPanel, bag.WarehouseType);
    Press(bag.WarehouseType);
    pressThrough(bag.CabUpSelBtn, bag.CabSelPanel, bag.BagType);
    pressThrough(bag.CabUpOrderBtn, bag.OrderSelPanel, bag.BagType);
}

TEST_F(BagTest, AVideoAddsCellsToItsOwnStore) {
    constexpr double videoSeconds = 20;
    RunFrames(2);
    AdController& videos = *AdController::Instance();
    videos.InitMaxCount();
    videos.NewDayCome();
    const int inBag = Net().GetTotalBagEquipCapacity(), inWarehouse = Net().GetTotalWareHouseCapacity();
    UIBagPageView& bag = Open();
    Press(bag.AddBagCountBtn);
    // Starting the video gives nothing yet; the cells come once it has run.
    EXPECT_EQ(Net().GetTotalBagEquipCapacity(), inBag);
    RunSeconds(videoSeconds);
    const int block = Net().GetTotalBagEquipCapacity() - inBag;
    EXPECT_GT(block, 0);
    EXPECT_EQ(bag.BagScrollLooper->GetItems().Count(), inBag + block);

    videos.NewDayCome();  // ends the cool-down
    Press(bag.WarehouseType);
    Press(bag.AddWareHouseCountBtn);
    RunSeconds(videoSeconds);
    // Both stores are compared with their size before the videos, so cells given to the wrong
    // store, or not saved, would show.
    Restart();
    EXPECT_EQ(Net().GetTotalBagEquipCapacity(), inBag + block);
    EXPECT_EQ(Net().GetTotalWareHouseCapacity(), inWarehouse + block);
}

TEST_F(BagTest, SearchesForChineseWordsAndInEnglishForNames) {
    UIBagPageView& bag = Open();
    const auto accepts = [&](const std::string& input) {
        // A refused word leaves the panel open, so it is opened only when closed, and its closing
        // is the sign that the word was accepted.
        if (!Sees(bag.SearchPanel)) Press(bag.SearchBtn);
        bag.SearchPanel->EditInputField->SetText(input);
        Press(bag.SearchPanel->BtnSearchOk);
        return !Sees(bag.SearchPanel);
    };
    SetLanguage(Language::Chinese);
    // In Chinese an empty field, a single character, six characters and Latin letters are refused,
    // while two characters pass.
    for (const char* input : {"", "剑", "守夜人的长剑", "sword"}) EXPECT_FALSE(accepts(input)) << input;
    EXPECT_TRUE(accepts("长剑"));
    SetLanguage(Language::English);
    EXPECT_FALSE(accepts("<b>"));
    EXPECT_TRUE(accepts(" Iron Sword "));
    EXPECT_EQ(bag.SearchText->GetText(), "Search: Iron Sword");
    Press(bag.SearchBtn);
    Picture("bag-search");
    // Earlier words are listed with the newest first, so child 1 is the one before Iron Sword.
    Press(bag.SearchPanel->SearchContent->Find(1));
    EXPECT_EQ(bag.SearchPanel->EditInputField->GetText(), "长剑");
}

TEST_F(BagTest, ASearchLeavesBrightOnlyThePiecesWhoseNameOrAffixHoldsTheWord) {
    SetLanguage(Language::English);
    Piece(sword);
    Piece(helm);
    UIBagPageView& bag = Open();
    const auto brightFor = [&](const char* word) {
        Press(bag.SearchBtn);
        bag.SearchPanel->EditInputField->SetText(word);
        Press(bag.SearchPanel->BtnSearchOk);
        IdList bright;
        // The icon of a piece that does not match is darkened, so a full red channel marks a
        // match.
        for (int i = 0; i < 2; ++i)
            if (bag.BagScrollLooper->FindCell(i)->ItemIcon_Image->GetColor().r == 1)
                bright.Add(bag.BagScrollLooper->GetItems()[i].ItemID);
        return bright;
    };
    // Washed affixes could themselves hold one of the words; without them, names and base affixes
    // are left to match.
    for (const auto& piece : Net().bagEquipCS->array) piece->wash_attr.clear();
    EXPECT_EQ(brightFor("SWORD"), IdList{sword});
    EXPECT_EQ(brightFor("armour"), IdList{helm}) << "its base affix";
    EXPECT_EQ(brightFor("lantern"), IdList{});
    EXPECT_EQ(brightFor("").Count(), 2) << "an empty field ends the search";
}

TEST_F(BagTest, ScrollingAFullBagMakesNoCells) {
    Net().bagEquipCS->capacity = 300;
    Net().AddItemOne(sword, 300, pink);
    const Node& grid = Open().BagScrollLooper->GetNode();
    RunFrames(2);
    // Counted before the jump, so that cell 245 has to be served by cells that already exist.
    const auto cells = grid.GetAllBelow<ScrollViewCell>(true).size();
    grid.Get<ScrollViewLooper>()->JumpTo(40);
    RunFrames(5);
    EXPECT_TRUE(grid.Get<ItemGrid>()->FindCell(245));
    EXPECT_EQ(grid.GetAllBelow<ScrollViewCell>(true).size(), cells);
    EXPECT_LT(cells, 80u);
}

TEST_F(BagTest, ComposesTheChosenBatchOnEveryTab) {
    Net().AddItemOne(AppHelper::coin_stone, 100'000'000);
    UIBagPageView& bag = Open();
    Press(bag.ButtonGem);
    Press(bag.BtnGemComp);
    UIGemCompPanelView& window = *GemCompSys::Instance()->GetView();
    const std::tuple<GemCompType, std::uint32_t, Widget> tabs[] = {
        {GemCompType::StoneChip, 210024, window.ChipCompoundTab},
        {GemCompType::MaterialComp, AppHelper::chaos_stone_1, window.MaterialCompoundTab},
        {GemCompType::Gem, gem, window.GemCompoundTab}};
    for (const auto& [type, id, tab] : tabs) {
        const Composition recipe(type, ItemBase(id, 1));
        Net().ClearBag();
        // Enough for two and one over, so the batch starts at 2 and ReduceBtn brings it down to 1.
        // If three are needed, seven go in, one result comes out and four are left, shown as 4/3.
        Net().AddItemOne(id, 2 * recipe.needed + 1);
        const std::uint64_t coins = Net().GetCoin();
        Press(tab);
        UIGemItemCompView& row = RowOf<UIGemItemCompView>(window.ScrollLooper, 0);
        Press(PartOf(*row.BatchUse, "ReduceBtn"));
        Picture(Format("compose-{0}", int(type)));
        Press(row.BtnComp);
        EXPECT_EQ(Net().GetItemNum(recipe.result), 1) << id;
        EXPECT_EQ(coins - Net().GetCoin(), std::uint64_t(recipe.coins)) << id;
        EXPECT_EQ(RowOf<UIGemItemCompView>(window.ScrollLooper, 0).UseNumText->GetText(),
                  Format("{0}/{1}", recipe.needed + 1, recipe.needed));
    }
}

TEST_F(BagTest, TooFewChipsAreNeverTaken) {
    constexpr std::uint32_t chip = 210024;
    Net().AddItemOne(chip, 1);
    UIBagPageView& bag = Open();
    Press(bag.ButtonItem);
    Press(bag.BtnChipComp);
    UIGemCompPanelView& window = *GemCompSys::Instance()->GetView();
    UIGemItemCompView& row = RowOf<UIGemItemCompView>(window.ScrollLooper, 0);
    Press(PartOf(*row.BatchUse, "AddBtn"));
    EXPECT_TRUE(Sees(row.BtnNoComp) && !Sees(row.BtnComp));
    // Goes past the button, so Make has to check the number itself.
    Composition(GemCompType::StoneChip, ItemBase(chip, 1)).Make(1);
    EXPECT_EQ(Net().GetItemNum(chip), 1);
    EXPECT_EQ(Net().GetItemNum(GameItemHelper::GetChipGoal(chip)), 0);
}

TEST_F(BagTest, NothingIsComposedForFreeOrWithoutItsPrice) {
    // A chaos stone is no chip and has no recipe here, so even ninety-nine of them compose
    // nothing.
    EXPECT_FALSE(Composition(GemCompType::StoneChip, ItemBase(AppHelper::chaos_stone_1, 99)).IsPossible(1));
    const Composition gems(GemCompType::Gem, ItemBase(gem, 99));
    // Coins for exactly one composition, so two fail on the price.
    Net().AddItemOne(AppHelper::coin_stone, gems.coins);
    EXPECT_TRUE(gems.IsPossible(1));
    EXPECT_FALSE(gems.IsPossible(2));
}

TEST_F(BagTest, LootOfABrokenRunIsOfferedOnceInItsOwnQuality) {
    UIBagTempSys::SetmapDropTemp({{sword, 1, pink}, {gem, 3}});
    UIBagTempSys::OpenSysTry();
    UIBagTempPanelView& window = *UIBagTempSys::Instance()->GetView();
    EXPECT_EQ(window.ScrollLooper->GetItems().front().ItemQuality(), pink);
    Picture("left-loot");
    Press(window.TakeBtn);
    EXPECT_EQ(Net().GetItemNum(gem), 3);
    // Loot that was taken is forgotten, so the next try has nothing to open for.
    UIBagTempSys::OpenSysTry();
    EXPECT_FALSE(IsOpen(SystemEnum::BagTemp));
}

TEST_F(BagTest, LootThatTheDayNoLongerGivesIsNotOfferedAndItsRefusalIsTold) {
    constexpr std::uint32_t scale = AppHelper::dragon_item;
    UIBagTempSys::SetmapDropTemp({{scale, 5}, {gem, 3}});
    // Counted after the loot was noted, so the day's limit has to be judged when the window opens.
    Net().AddItemDayNum(scale, 1, 1);
    UIBagTempSys::OpenSysTry();
    EXPECT_EQ(UIBagTempSys::Instance()->GetView()->ScrollLooper->GetItems().Count(), 1);
    Press(UIBagTempSys::Instance()->GetView()->TakeBtn);
    EXPECT_TRUE(WasTold(100152));
    EXPECT_EQ(Net().GetItemNum(scale), 0);
}

TEST_F(BagTest, WhatWaitsForRoomIsOfferedOnceAStart) {
    CDropTempCS::Current().waiting = {{sword, 7, pink}};
    // Two of the seven swords fit, so five go on waiting.
    Net().bagEquipCS->capacity = 2;
    UIBagTempSys::OpenSysTry();
    Press(UIBagTempSys::Instance()->GetView()->TakeBtn);
    EXPECT_TRUE(WasTold(803623));
    EXPECT_EQ(CDropTempCS::Current().CountWaiting(), 5);
    UIBagTempSys::OpenSysTry();
    EXPECT_FALSE(IsOpen(SystemEnum::BagTemp)) << "after every lost fight";
    // New loot does open the window again in the same start, but the five swords are not listed
    // beside it.
    UIBagTempSys::SetmapDropTemp({{gem, 3}});
    UIBagTempSys::OpenSysTry();
    EXPECT_EQ(UIBagTempSys::Instance()->GetView()->ScrollLooper->GetItems().Count(), 1) << "only what is new";
}
}  // namespace
