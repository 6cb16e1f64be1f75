/*
 * Covers the ways in which owned things turn into others: smelting, taking apart, opening boxes
 * and merging. Tests grant exact amounts, often try a call that must be refused before one that
 * must succeed, and then compare what is left with what was gained. A refused call that took
 * something would upset the closing counts.
 */
#include "game/player/items/ItemSmeltData.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
class ConversionsTest : public GoodsTest {
protected:
    static constexpr std::uint32_t oil = 210040, gem = 110001;
    static ItemSmeltData Row(std::uint32_t id, std::int64_t chosen) {
        ItemSmeltData row(id, chosen);
        row.setSelectedNum(chosen);
        return row;
    }
    static int GuidOf(std::uint32_t id) { return CNetSys::GetItemOneCSById(Net().bagItemCS->array, id)->guid; }
};
}  // namespace

TEST_F(ConversionsTest, SmeltingIsExactWithLargeNumbersAndNeedsItemsAndCoins) {
    // 2^24 + 1, the first whole number that a float cannot hold, so arithmetic in floats would
    // show in the exact counts.
    constexpr std::int64_t many = 16'777'217;
    const auto& row = AppHelper::GetItemData(stone)->tab;
    // Two rows ask for the same stone, many + 2 in all. With many + 1 owned, either row could be
    // met alone, but not both together.
    const List<ItemSmeltData> rows{Row(stone, many), ItemSmeltData(0, 0), Row(stone, 2)};
    Net().AddFakeItems(stone, many + 1);
    Give(coins, (many + 2) * row.smelt_coin - 1);
    EXPECT_FALSE(Net().SmeltItems(rows));
    EXPECT_FALSE(WasTold(100117));
    Give(stone, 1);
    EXPECT_FALSE(Net().SmeltItems(rows));
    EXPECT_TRUE(WasTold(100117));
    Give(coins, 1);
    EXPECT_TRUE(Net().SmeltItems(rows));
    EXPECT_EQ(Net().GetNum(oil), (many + 2) * row.smelt_value);
    EXPECT_EQ(Net().GetNum(stone) + Net().GetNum(coins), 0);
    EXPECT_EQ(FakePlayerPages().shown.Count(), 1);
}

TEST_F(ConversionsTest, OnlyWhatIsOwnedAndFreeIsTakenApart) {
    const ItemBase worn = Wear(Make(helm)), locked(Make(mail)), six(WithSockets(Make(lateSword, pink), 6));
    Net().LockBagEquip(locked, true);
    // The same piece is listed twice, and the last entry is not an owned piece.
    Net().ItemDecomp({worn, locked, six, six, ItemBase(sword, 1)});
    EXPECT_EQ(Net().GetAllEquips().Count(), 2);
    // Quality 4 gives 4 stones, once and not twice.
    EXPECT_EQ(Net().GetNum(AppHelper::enh_stone), pink);
    EXPECT_EQ(Net().GetNum(AppHelper::hole_stone_3), Config(113));
    EXPECT_EQ(Net().GetNum(AppHelper::wave_stone_3), Config(114));
    EXPECT_EQ(Net().GetNum(AppHelper::chaos_stone_3), 0);
}

TEST_F(ConversionsTest, APinkSetGivesStonesOfItsLowestStage) {
    constexpr std::uint32_t thirdStage = 510650, secondStage = 510450;  // plus the slot
    List<ItemBase> set;
    // Piece 3 is of the second stage, as 510450 + 3, and the other seven are of the third; that
    // one decides the stage of the stones.
    for (std::uint32_t slot = 1; slot <= 8; ++slot)
        set.emplace_back(Make((slot == 3 ? secondStage : thirdStage) + slot, pink));
    Net().ItemDecomp(set);
    EXPECT_EQ(Net().GetNum(AppHelper::chaos_stone_2), Config(115));
    EXPECT_EQ(Net().GetNum(AppHelper::lock_stone_2), Config(138));
}

TEST_F(ConversionsTest, ABoxIsUsedUpOnlyWhenItsContentsArrive) {
    constexpr std::uint32_t gearBundle = 410009;
    Give(gearBundle, 3);
    Give(stone, 1);
    Net().UseItemBox(GuidOf(stone), 1);
    Net().UseItemBox(GuidOf(gearBundle), 4);
    // Three bundles need three places, so none is opened; two then fill the bag exactly and one
    // bundle is left.
    Net().bagEquipCS->capacity = 2;
    Net().UseItemBox(GuidOf(gearBundle), 3);
    EXPECT_TRUE(WasTold(100087));
    EXPECT_TRUE(Bag().empty());
    Net().UseItemBox(GuidOf(gearBundle), 2);
    Restart();
    EXPECT_EQ(Bag().Count(), 2);
    EXPECT_EQ(Net().GetNum(gearBundle), 1);
    EXPECT_EQ(Net().GetNum(stone), 1);
}

TEST_F(ConversionsTest, NoPackageIsUsedUpForNothingAtAnyPointOfTheRoad) {
    constexpr std::uint32_t orangeGear = 410011;  // of which the first chapter has none
    // Room must never be the reason for keeping a package.
    Net().bagEquipCS->capacity = 10000;
    for (std::uint32_t chapter : {1, 2, 8, 15}) {
        ReachChapter(chapter);
        for (const auto& item : GetAllRecord<ResItemData>()) {
            if (item->type != ItemType::E_ItemPackage) continue;
            Give(item->id, 1);
            // Counted anew each time, as the package kept in chapter 1 is still there in chapter
            // 2.
            const std::int64_t had = Net().GetNum(item->id);
            Net().UseItemBox(GuidOf(item->id), 1);
            const bool kept = WasTold(801202), opened = Net().GetNum(item->id) < had;
            SCOPED_TRACE(Format("{0} in chapter {1}", item->id, chapter));
            EXPECT_EQ(kept, item->id == orangeGear && chapter == 1);
            EXPECT_EQ(opened, !kept);
        }
    }
}

TEST_F(ConversionsTest, MaterialsAndChipsMergeInWholeBatches) {
    constexpr std::uint32_t chip = 210026;
    const int need = GameItemHelper::GetMaterialCompNum(stone);
    Give(chip, 2 * need * GameItemHelper::GetChipCompNum(chip));
    // The batch counts the stones to be made: 0, -1 and one more than the chips allow do nothing,
    // and 2 * need uses up the chips.
    for (int batch : {0, -1, 2 * need + 1, 2 * need}) Net().ItemsCompSome(ItemBase(chip, 1), batch);
    EXPECT_EQ(Net().GetNum(stone), 2 * need);
    Net().ItemsCompSome(ItemBase(stone, 1), 1);  // it is no chip
    // Refused for want of coins, with the stones left whole.
    Net().MaterialCompSome(ItemBase(stone, 1), 2);
    EXPECT_EQ(Net().GetNum(stone), 2 * need);
    Give(coins, 2 * std::int64_t(GameItemHelper::GetMaterialCostMoney(stone)));
    Net().MaterialCompSome(ItemBase(stone, 1), 2);
    EXPECT_EQ(Net().GetNum(AppHelper::chaos_stone_2), 2);
    EXPECT_EQ(Net().GetNum(stone) + Net().GetNum(chip) + Net().GetNum(coins), 0);
}

TEST_F(ConversionsTest, MergingAllGemsGoesUpTheStagesAsFarAsTheCoinsDo) {
    const auto price = [](int stage) { return std::int64_t(GameItemHelper::GetGemCostMoney(stage)); };
    Give(gem, 9);
    // Two gems make one. Nine give four of the next stage and leave 1; the coins then pay for one
    // merge of two of these, which leaves 2 and gives 1.
    Give(coins, 4 * price(1) + price(2));
    Net().GemCompAll();
    EXPECT_TRUE(WasTold(100057));
    EXPECT_EQ((List<int>{Net().GetItemNum(gem), Net().GetItemNum(gem + 1), Net().GetItemNum(gem + 2)}),
              (List<int>{1, 2, 1}));
    EXPECT_FALSE(Net().GemCompOne(ItemBase(gem + 1, 1), true, false));
    Give(coins, price(2));
    Net().GemCompSome(ItemBase(gem + 1, 1), 1);
    EXPECT_EQ(Net().GetItemNum(gem + 2), 2);
}
