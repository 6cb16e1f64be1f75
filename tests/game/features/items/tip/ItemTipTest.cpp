/*
 * Opens the item tip, and the choice page that some packages lead to, for owned and unowned items,
 * and checks which buttons appear, what they do to the player's data and whether the texts fit.
 * Most tests follow one path: an item record is made, the tip is opened with flags that say where
 * the item was tapped, a button is pressed and the data is read again. The last tests leave the
 * tip aside and check item cells and the tables that the buttons depend on.
 */
#include <gmock/gmock.h>

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/resources/UIManager.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/popups/ItemSelectSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/platform/GameSettings.h"
#include "tests/game/support/FeatureTest.h"
#include "tools/pagecheck/Audit.h"
#include "views/uibag/UIItemTipPanel.h"
#include "views/uibag/UIItemsSelect.h"

namespace {
constexpr std::uint32_t sword = AppHelper::base_weapon, stone = AppHelper::chaos_stone_1;
constexpr std::uint32_t gem = 110001, skill = 3000001, casket = 420001, choice = 420114;
constexpr int weaponSlot = int(ItemSlot::E_Weapon);

class ItemTipTest : public FeatureTest {
protected:
    ItemTipTest()
        : FeatureTest({Row<ItemTipSys>(SystemEnum::ItemTip), Row<ItemSelectSys>(SystemEnum::ItemSelect),
                       Row<GuideSys>(SystemEnum::Guide)}) {}
    static UIItemTipPanelView& Tip() { return *ItemTipSys::Instance()->GetView(); }
    static ItemBase Piece(std::uint32_t id, std::uint32_t quality = 3) {
        Net().AddItemOne(id, 1, quality);
        // The new piece is taken from the end of the bag, so this holds only while pieces are
        // appended there. The result shares the bag's record: a lock set through it is a lock on
        // the owned piece.
        return ItemBase(Net().bagEquipCS->array.back());
    }
    static ItemBase Stack(std::uint32_t id, int count) {
        Net().AddItemOne(id, count);
        // The stack is looked up by id, so it includes what was owned before. A count of 0
        // therefore fetches the present stack without adding to it, which the package test uses.
        return ItemBase(CNetSys::GetItemOneCSById(Net().bagItemCS->array, id));
    }
    static ItemBase Worn(int slot = weaponSlot) { return ItemBase(Net().GetCurrentRoleSlotData(slot)); }
    // The names of the buttons that can be seen.
    static std::string Buttons() {
        std::string names;
        // Names come in the order of the page's tree, each followed by a space, so the expected
        // strings depend on that order and on their last space. The two parts left out serve the
        // page itself and not the item.
        for (Button* button : Tip().GetNode().GetAllBelow<Button>(false))
            if (const std::string& name = button->GetNode().GetName(); name != "ClickPart" && name != "CloseBtn")
                names += name + " ";
        return names;
    }
};

TEST_F(ItemTipTest, OffersWhatThePlaceAllowsAndNothingForWhatThePlayerDoesNotOwn) {
    Net().PutOnEquip(Piece(sword));
    const ItemBase piece = Piece(sword);
    // The buttons of the worn sword, which is shown on the left whenever another piece is compared
    // with it.
    const std::string left = "LockClick BtnLeftCreate BtnChange BtnEnhance ";
    // An item written as an id and a count has no record among the player's things. So {sword, 1}
    // adds no button to those of the worn piece, and {choice, 5} shows none, while the same ids
    // taken from the bag do.
    const struct {
        ItemBase item;
        TipFlags flags;
        std::string buttons;
    } cases[] = {
        {piece, TipFlags::Bag(true), left + "LockClick BtnFenjie BtnRightCreate PutInWareHouse BtnPutOn "},
        {piece, TipFlags::Warehouse(), left + "LockClick BtnFenjie BtnRightCreate TakeOutWareHouse "},
        {piece, TipFlags::InBook(), left + "BtnTakeOut "},
        {piece, TipFlags::ForBook(), "LockClick BtnActive "},
        {piece, TipFlags::Candidate(), ""},
        {Worn(), TipFlags::Worn(), left},
        {Worn(), TipFlags::Ranked(), "LockClick "},
        {Worn(), TipFlags::Owned(), "LockClick BtnFenjie BtnRightCreate "},
        {{sword, 1}, TipFlags::Bag(true), left},
        {Stack(gem, 2), TipFlags::Owned(), "BtnCom "},
        {Stack(skill, 3), TipFlags::Owned(), "BtnFenjie "},
        {{skill, 3}, TipFlags::Owned(), ""},
        {Stack(casket, 2), TipFlags::Owned(), "ReduceBtn AddBtn MaxBtn BtnUse "},
        {Stack(choice, 1), TipFlags::Owned(), "BtnUse "},
        {{choice, 5}, TipFlags::Owned(), ""},
        {Stack(stone, 9), TipFlags::Owned(), ""},
    };
    for (int i = 0; const auto& each : cases) {
        ItemTipSys::OpenItemTip(each.item, each.flags);  // stays open: each is drawn over the one before
        EXPECT_EQ(Buttons(), each.buttons) << "case " << i;
        Picture(Format("tip{0}", i++));
    }
}

TEST_F(ItemTipTest, APieceIsLockedStoredAndPutOnThroughItsButtons) {
    const ItemBase piece = Piece(sword);
    const int guid = piece.ItemGuid();
    int left = 0;
    // The callback counts how often the piece leaves the place it was opened from; locking it must
    // not count.
    ItemTipSys::OpenItemTip(piece, TipFlags::Bag(true), [&] { ++left; });
    Tap(Tip().RightPanel->LockClick);
    EXPECT_TRUE(Sees(Tip().RightPanel->LockImg));
    // A locked piece is not taken apart and the player is told so, yet it may still be moved to
    // the warehouse.
    Tap(Tip().BtnFenjie);
    EXPECT_TRUE(WasTold(100100));
    Tap(Tip().PutInWareHouse);
    EXPECT_TRUE(Net().GetInWareHouse(guid));
    EXPECT_EQ(left, 1);

    // The tip is opened on the record that now lies in the warehouse, not on the one held from
    // before the move.
    ItemTipSys::OpenItemTip(ItemBase(Net().warehouseCS->array[0]), TipFlags::Warehouse());
    // The lock travelled with the piece, so this tap removes it. That it is still off back in the
    // bag shows that a change made in the warehouse is kept too.
    Tap(Tip().RightPanel->LockClick);
    Tap(Tip().TakeOutWareHouse);
    ASSERT_TRUE(Net().GetEquipByGUID(guid));
    EXPECT_FALSE(Net().GetEquipByGUID(guid)->islock);

    // The bag's record is fetched once more, because the piece has moved again.
    ItemTipSys::OpenItemTip(ItemBase(Net().GetEquipByGUID(guid)), TipFlags::Bag(true));
    Tap(Tip().BtnPutOn);
    EXPECT_EQ(Worn().ItemGuid(), guid);
    EXPECT_FALSE(IsOpen(SystemEnum::ItemTip));
}

TEST_F(ItemTipTest, APieceIsTakenApartWhereItLiesAndASkillAsAWholeStack) {
    const ItemBase kept = Piece(sword), inBag = Piece(sword), stored = Piece(sword), stack = Stack(skill, 4);
    const int keptGuid = kept.ItemGuid();
    // One of the three swords is moved away, so the same button has to find its piece in the bag
    // once and in the warehouse once.
    Net().PutInWareHouse(stored.ItemGuid());
    for (const auto& [item, flags] :
         {std::pair(inBag, TipFlags::Bag(true)), {stored, TipFlags::Warehouse()}, {stack, TipFlags::Bag(false)}}) {
        const ResItemData::Row& row = item.itemTab->tab;
        // Worked out before the tap, from what is owned at that moment. A piece gives as many as
        // its quality, 3 here, and a stack gives its full count times the row's number: 4 skills
        // at 2 each would give 8.
        const std::int64_t expected =
            Net().GetNum(row.decomp) + (item.equipTab ? item.ItemQuality() : item.ItemNum() * row.decomp_num);
        ItemTipSys::OpenItemTip(item, flags);
        // Gear has its button on the page itself, while other items use the one in the small
        // panel.
        Tap(item.equipTab ? Tip().BtnFenjie : Tip().SmallPanel->BtnFenjie);
        EXPECT_EQ(Net().GetNum(row.decomp), expected) << item.ItemID;
        EXPECT_FALSE(IsOpen(SystemEnum::ItemTip));
    }
    // The restart shows that the removals were saved. The sword that was never opened must be the
    // one that is left, so a mix-up between equal pieces would be noticed by its guid.
    Restart();
    ASSERT_EQ(Net().bagEquipCS->array.Count(), 1);
    EXPECT_EQ(Net().bagEquipCS->array[0]->guid, keptGuid);
    EXPECT_TRUE(Net().warehouseCS->array.empty());
    EXPECT_EQ(Net().GetNum(skill), 0);
}

TEST_F(ItemTipTest, EnhancingSaysWhyNotOrShowsTheNextLevel) {
    Net().PutOnEquip(Piece(sword));
    // The cost of one step, read before anything is raised, so adding it below pays for exactly
    // one level.
    const List<SGReward> cost = Net().GetSlotStrengCost(weaponSlot);
    ItemTipSys::OpenItemTip(Worn(), TipFlags::Worn());
    const std::string before = Tip().LeftSlotAttrText->GetText();
    Tap(Tip().BtnEnhance);
    EXPECT_TRUE(WasTold(100025));
    Net().AddItems(cost, false);
    Tap(Tip().BtnEnhance);
    EXPECT_EQ(Worn().EnhanceLv(), 1u);
    EXPECT_NE(Tip().LeftSlotAttrText->GetText(), before);
    // The tip stays open on the raised slot. This refusal has another text than the first, which
    // was about the missing cost.
    Tap(Tip().BtnEnhance);
    EXPECT_TRUE(WasTold(100024));
}

TEST_F(ItemTipTest, AtMostFiveHundredPackagesAreOpenedAtOnceAndOfGearWhatTheBagHolds) {
    constexpr std::uint32_t gearBundle = 410009;
    // Chooses the maximum, uses the packages and returns how many are left, so each expected
    // number is the stock minus what was opened: 800 - 500 = 300.
    const auto openMost = [this](const ItemBase& package) {
        ItemTipSys::OpenItemTip(package, TipFlags::Owned());
        Tap(*Tip().SmallPanel->BatchUse->GetNode().Find("MaxBtn"));
        Tap(Tip().SmallPanel->BtnUse);
        return Net().GetNum(package.ItemID);
    };
    EXPECT_EQ(openMost(Stack(casket, 800)), 300);
    // Three places are left free, counted after the first packages were opened, so of 8 bundles 3
    // are opened and 5 stay.
    Net().bagEquipCS->capacity = Net().bagEquipCS->array.Count() + 3;
    EXPECT_EQ(openMost(Stack(gearBundle, 8)), 5);
    // Nothing is added: the same 5 bundles are tried again on the full bag, and all of them must
    // remain.
    EXPECT_EQ(openMost(Stack(gearBundle, 0)), 5);
    EXPECT_TRUE(WasTold(100087)) << "the bag is full";

    // From here the bag stays full while blue pieces are to be salvaged on arrival, and even so
    // nothing is opened until there is a place for a piece that is kept.
    GameSettings::AutoBlueToggle.Set(true);
    EXPECT_EQ(openMost(Stack(gearBundle, 0)), 5) << "a piece with all sockets would be lost";
    // One free place is now enough for all 5 bundles, because salvaged pieces do not use it up. Of
    // the 60 that follow 50 are opened, so 10 remain.
    ++Net().bagEquipCS->capacity;
    EXPECT_EQ(openMost(Stack(gearBundle, 0)), 0) << "all are salvaged at once";
    EXPECT_EQ(openMost(Stack(gearBundle, 60)), 10) << "but among many, a second piece could have all sockets";
}

TEST_F(ItemTipTest, AChoiceIsMultipliedAndCostsItsPackagesWhateverWasLookedAtMeanwhile) {
    const ItemBase package = Stack(choice, 5);
    // The second choice is copied before the packages are spent, since its id and count are needed
    // at the end.
    const SGReward line = package.selectPackage[1];
    const std::int64_t before = Net().GetNum(line.id);
    ItemTipSys::OpenItemTip(package, TipFlags::Owned());
    // Three of the five packages are used, so the choice gives three times its count and leaves 5
    // - 3 = 2.
    Tip().SmallPanel->BatchUse->SetCount(3);
    Tap(Tip().SmallPanel->BtnUse);

    UIItemsSelectView& select = *ItemSelectSys::Instance()->GetView();
    // Nothing is ticked yet, so taking is refused and the page stays open for the ticks that
    // follow.
    Tap(select.TakeBtn);
    EXPECT_TRUE(WasTold(100104));
    Tap(select.ScrollLooper->FindCell(0)->CheckBox);
    // Only one line can be chosen: ticking the second clears the first.
    Tap(select.ScrollLooper->FindCell(1)->CheckBox);
    EXPECT_FALSE(select.ScrollLooper->FindCell(0)->CheckBox->IsOn());
    Picture("select");
    // Tapping the cell beside its box only looks at the third item, which puts that item into the
    // tip. The choice page must keep its own package, count and ticked line, or the take below
    // would give or cost the wrong thing.
    Tap(select.ScrollLooper->FindCell(2));
    Tap(Tip().CloseBG);
    Tap(select.TakeBtn);
    EXPECT_EQ(Net().GetNum(line.id), before + 3 * line.count);
    EXPECT_EQ(Net().GetNum(choice), 2);
}

// "◇Life 20 → 24" says what the slot gives now and at its next level, which the hero's own list must hold then.
TEST_F(ItemTipTest, ASlotPromisesWhatItsNextLevelGives) {
    SetLanguage(Language::English);
    // Adds up what the whole hero has of the first attribute that the weapon slot raises. Several
    // groups may carry the same id, so they are summed and the first match is not enough.
    const auto given = [] {
        GroupList groups;
        RoleDataHelper::CalHeroGrouplist(groups, *Net().GetRolePlayer(), Net());
        float sum = 0;
        const std::uint32_t id = AppHelper::GetSlotAttr(ItemSlot::E_Weapon)->buffGroup[0]->id;
        for (const auto& group : groups) sum += group->id == id ? group->value : 0;
        return sum;
    };
    Net().PutOnEquip(Piece(sword));
    const ItemBase other = Piece(sword);
    // What the hero has before the loop sets a level. Taking it away leaves the slot's share
    // without that of the sword or the hero.
    const float bare = given();
    for (const std::uint32_t level : {0, 1, 7}) {
        // Slots are numbered from 1 but their levels are stored from index 0, hence the minus one.
        Net().rolePlayerCS->slotLevel[weaponSlot - 1] = level;
        const float now = given() - bare;
        Net().rolePlayerCS->slotLevel[weaponSlot - 1] = level + 1;
        // The hero is measured one level higher to learn what the promise should be. The brackets
        // belong to the markup around the numbers and keep 20 → 24 from matching inside 120 → 245.
        const std::string promise = Format(">{0:0.##} → {1:0.##}<", now, given() - bare);
        // The level is put back before the tip opens, or the tip would promise the level after the
        // next.
        Net().rolePlayerCS->slotLevel[weaponSlot - 1] = level;
        ItemTipSys::OpenItemTip(other, TipFlags::Bag(true));
        EXPECT_THAT(Tip().LeftSlotAttrText->GetText(), testing::HasSubstr(promise));
        Tap(Tip().CloseBG);
    }
}

// Every kind of piece is rolled at the best quality; the wordiest one is blighted, given gems and worn.
TEST_F(ItemTipTest, TheLongestPieceBesideTheWornOneCanBeReadInEnglishOnTheSmallScreen) {
    SetLanguage(Language::English);
    Net().expCS->level = 220;
    std::vector<Rec<SGItemOneCS>> rolled;
    for (const Rec<ResEquipData>& row : GetAllRecord<ResEquipData>()) {
        rolled.push_back(Net().AddNewEquipMed(row->id, 1, 6, 220));
        // The rolled records live on in the vector; clearing keeps the bag from filling up while
        // all rows are gone through.
        Net().bagEquipCS->array.clear();
    }
    // Length is measured on the texts in the language set above. A skill of the piece counts as a
    // flat 100, since its own text is not built here.
    const auto length = [](const Rec<SGItemOneCS>& piece) {
        return (AppHelper::CalAffixsToStr(piece->fixed_attr) + AppHelper::CalAffixsToStr(piece->equip_attr) +
                AppHelper::GetEquipWashAffixStr(*piece))
                   .size() +
               (piece->equip_skill ? 100 : 0);
    };
    const Rec<SGItemOneCS> longest = std::ranges::max(rolled, {}, length);
    longest->isRot_wash_num = 3;
    const Rec<SGRoleSlotDataCS> slot = Net().GetCurrentRoleSlotData(int(ItemBase(longest).Slot()));
    // The same piece is worn and compared, so both panels are at their longest. The copy is made
    // after the change above and thus includes it, and its guid is moved on by one so that the two
    // count as different pieces.
    slot->one = Rec<SGItemOneCS>::Make(*longest);
    ++slot->one->guid;
    // The last gem of the table, a common one and an empty socket, so that filled and empty lines
    // both appear.
    slot->gem_lst = {GetAllRecord<ResGemData>().back()->tab.id, gem, 0};
    Net().rolePlayerCS->slotLevel[slot->slot - 1] = 100;

    ItemTipSys::OpenItemTip(ItemBase(longest), TipFlags::Bag(true));
    RunSeconds(0.3);
    Picture("longest");
    EXPECT_THAT(AuditPage(Tip().GetNode()), testing::IsEmpty());
    for (const Ref<UIEquipTipPanelView>& panel : {Tip().LeftPanel, Tip().RightPanel}) {
        const Area view = panel->ScrollLooper->GetViewport().GetWorldArea();
        // The y of an area is its lower edge, so the washed affixes must end at or above the
        // bottom of what the panel shows.
        EXPECT_GE(panel->Wash->GetRect()->GetWorldArea().y, view.y) << "all affixes are seen without scrolling";
        // Both panels are moved to their end, and the frame run afterwards lets the pages settle
        // before they are checked a second time.
        panel->ScrollLooper->SetPlace({0, 0});
    }
    RunFrame();
    Picture("longest-end");
    EXPECT_THAT(AuditPage(Tip().GetNode()), testing::IsEmpty());
}

TEST_F(ItemTipTest, EveryOtherItemFitsInEnglish) {
    SetLanguage(Language::English);
    // The tip is opened once and given time to appear. The loop then only swaps the item and
    // updates the layout, which avoids waiting again for each row.
    ItemTipSys::OpenItemTip({stone, 1});
    RunSeconds(0.3);
    for (const Rec<ResItemData>& row : GetAllRecord<ResItemData>()) {
        if (row->type == ItemType::E_Equip) continue;
        // A large count makes the number as wide as it is likely to get. The item is made from its
        // id, so this is the tip of something that is not owned.
        ItemTipSys::OpenItemTip({row->id, 99999});
        Layout::Update();
        for (Text* text : Tip().SmallPanel->GetNode().GetAllBelow<Text>(false))
            ASSERT_TRUE(text->IsComplete()) << row->id << ": " << text->GetText();
    }
}

TEST_F(ItemTipTest, ACellShowsWhatItsItemHasAndNothingOfTheOneBefore) {
    SetLanguage(Language::English);
    // One cell serves all cases in turn, so anything a case fails to reset shows up in the next.
    UIBagItemView& cell = *UIManager::Instance()->GetItemUI<UIBagItemView>(UIBagItemView::pagePath);
    const ItemBase piece = Piece(sword);
    piece.oneCS->islock = true;
    const std::string level = Format("Lv.{0}", piece.ItemLevel());
    // A search ignores case and outer spaces, so " IRON " finds the sword, while one of spaces
    // alone finds nothing and darkens the cell. Large counts are cut and not rounded: 123456 is
    // 123.456 thousand and reads 123.4k, not 123.5k.
    const struct {
        ItemBase item;
        CellFlags flags;
        std::string number, stage;
        bool dark = false;
    } cases[] = {
        {piece, {.showOne = false}, level, ""},
        {piece, {}, "1", ""},
        {{gem, 1}, {.showOne = false}, "", "1"},
        {{casket, 123456}, {}, "123.4k", "1"},
        {{gem, 7}, {.showTxtInfo = false, .search = "iron"}, "", "", true},
        {piece, {.search = " IRON "}, "1", ""},
        {piece, {.search = "  "}, "1", "", true},
        {{stone, 2}, {}, "2", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.item.ItemName() + each.flags.search);
        ItemCells::Fill(cell, each.item, each.flags);
        EXPECT_EQ(Sees(cell.Num_Text) ? cell.Num_Text->GetText() : "", each.number);
        EXPECT_EQ(Sees(cell.Lv_Text) ? cell.Lv_Text->GetText() : "", each.stage);
        // An icon in any colour but the default counts as darkened.
        EXPECT_EQ(cell.ItemIcon_Image->GetColor() != Color(), each.dark);
        EXPECT_EQ(Sees(cell.Lock), each.item.IsLock());
    }
}

TEST_F(ItemTipTest, ALegendaryBundleHoldsSomethingAtEveryLampFromTheTenth) {
    constexpr int levelsBelowMap = 30, orange = 5;
    // Each level looks back 30 levels for pieces, so 220 draws from 190 to 220. At 10 the range
    // starts at -20, and a negative start has to be accepted.
    for (int level = 10; level <= 220; ++level)
        EXPECT_FALSE(
            AppHelper::GetRandomAllItemPool(ItemType::E_Equip, level - levelsBelowMap, level, orange, 0).empty())
            << level;
}

TEST_F(ItemTipTest, TheTablesLetEveryButtonOfTheTipDoSomething) {
    for (const Rec<ResItemData>& row : GetAllRecord<ResItemData>()) {
        SCOPED_TRACE(row->id);
        // A package whose contents are of a kind not named here would have a button that leads
        // nowhere.
        if (row->type == ItemType::E_ItemPackage)
            EXPECT_THAT(row->sub_type, testing::AnyOf(ItemType::E_Item, ItemType::E_Map, ItemType::E_Equip,
                                                      ItemType::E_SelectPackage));
        // Skills are always offered for taking apart, so the item they turn into must exist and
        // its number must be above 0.
        if (row->type == ItemType::E_Skill)
            EXPECT_TRUE(AppHelper::GetItemData(row->tab.decomp) && row->tab.decomp_num > 0);
        // Composing needs both a number of pieces and a goal that exists. The comparison works in
        // both directions: a chip without a recipe fails, and so does a recipe on an item that is
        // no chip.
        const bool composes = GameItemHelper::GetMaterialCompNum(row->id) > 0 &&
                              AppHelper::GetItemData(GameItemHelper::GetMaterialGoal(row->id));
        EXPECT_EQ(row->sub_type == ItemType::E_Chip, composes);
    }
}
}  // namespace
