/*
 * Tests what crafting does to a piece: rerolls, corruption, sockets, colours and the main skill.
 * The fixture starts with 1000 stones and most calls pay with a single one, so Spent() tells how
 * many attempts were charged. Refused attempts have to leave both the stones and the piece alone.
 */
#include "game/core/records/ProtoHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
class CraftingTest : public GoodsTest {
protected:
    CraftingTest() { Give(stone, 1000); }
    // Copies by value, because the lines are shared records: holding on to these would show later
    // changes in the earlier picture too.
    static List<SGKeyValue> Copy(const AffixLines& lines) {
        List<SGKeyValue> copies;
        for (const auto& line : lines) copies.Add(*line);
        return copies;
    }
    static std::int64_t Spent() { return 1000 - Net().GetNum(stone); }
    const ItemBase one{stone, 1};
};
}  // namespace

TEST_F(CraftingTest, LockedAffixesOutlastARerollForALockStoneEach) {
    const ItemBase piece(Make(lateSword, pink)), lock(AppHelper::lock_stone_1, 1), lock2(AppHelper::lock2_stone_1, 1);
    const List<SGKeyValue> before = Copy(piece.Wash_Attr());
    piece.oneCS->lock_attr = {before[0].id, before[1].id};
    // Two locked affixes need two lock stones. With one the reroll is refused whole; the second
    // grant makes two, and both are used.
    Give(lock.ItemID, 1);
    Net().EquipChaosKeep(piece, lock, lock2, one);
    EXPECT_TRUE(WasTold(10049));
    EXPECT_EQ(Copy(piece.Wash_Attr()), before);
    Give(lock.ItemID, 1);
    Net().EquipChaosKeep(piece, lock, lock2, one);
    const List<SGKeyValue> after = Copy(piece.Wash_Attr());
    EXPECT_TRUE(after != before && after[0] == before[0] && after[1] == before[1]);
    EXPECT_EQ(Net().GetNum(lock.ItemID), 0);
    EXPECT_EQ(Spent(), 1);
    EXPECT_EQ(piece.EquipCombat(), RoleDataHelper::CallEquipCombat(*piece.oneCS));
}

TEST_F(CraftingTest, ATouchChangesTheQualityAndAWaveOnlyTheValues) {
    const ItemBase piece(Make(lateSword));
    piece.oneCS->lock_attr = {piece.Wash_Attr()[0]->id};
    Net().PutInWareHouse(piece.ItemGuid());
    Net().EquipTouch(piece, one);
    EXPECT_GT(piece.ItemQuality(), white);
    EXPECT_TRUE(piece.Lock_Attr().empty());
    // Enough touches to reach pink, where the quality then has to stay.
    for (int i = 0; i < 200; ++i) Net().EquipTouch(piece, one);
    EXPECT_EQ(piece.ItemQuality(), pink);  // from there it never falls
    List<SGKeyValue> before = Copy(piece.Wash_Attr());
    Pump();
    Net().EquipWaveAttr(piece, one);
    Restart();
    const List<SGKeyValue> after = Copy(Net().warehouseCS->array[0]->wash_attr);
    EXPECT_NE(after, before);
    // With the new values put into the old lines, equality shows that nothing but the values
    // changed.
    for (std::size_t i = 0; i < before.size(); ++i) before[i].value = after[i].value;
    EXPECT_EQ(after, before);
}

TEST_F(CraftingTest, ThreeCorruptionsAreTheMostAndCanBeUndoneExactly) {
    for (std::uint32_t i = 0; i < 100; ++i) {
        Bag().clear();
        const ItemBase piece(Make(lateSword, 1 + i % 5));
        const auto affixes = [&] { return std::pair(Copy(piece.oneCS->equip_attr), Copy(piece.Wash_Attr())); };
        const auto before = affixes();
        Net().EquioRot_Back(piece, one);
        ASSERT_TRUE(WasTold(100173));
        for (int step = 0; step < 4; ++step) Net().EquipRot(piece, one);
        ASSERT_TRUE(WasTold(100171) && piece.IsWoerOK() && piece.oneCS->equip_attr[0]->is_rot);
        ASSERT_LE(std::ranges::count_if(piece.Wash_Attr(), [](auto& line) { return line->is_rot && line->id2 == 0; }),
                  1);
        Net().EquioRot_Back(piece, one);
        ASSERT_FALSE(piece.IsWoer());
        ASSERT_TRUE(affixes() == before) << i;
    }
    // Per round three corruptions and one undoing are charged, 100 * 4; undoing an uncorrupted
    // piece and the fourth corruption are free.
    EXPECT_EQ(Spent(), 400);
}

TEST_F(CraftingTest, NewSocketsReachEverySuitThatWearsThePiece) {
    const ItemBase first = Wear(WithSockets(Make(sword), 4));
    Net().PutOnSkill(weaponSlot, 0, might);
    Net().PutOnSkill(weaponSlot, 3, haste);
    ChangeToNewSuit();
    Net().PutOnEquip(first);
    Net().EquipHoleReset(ItemBase(Net().GetCurrentRoleSlotData(weaponSlot)), one, true);
    EXPECT_TRUE(WasTold(100054));
    Restart();
    // 0 is an empty socket and -1 none at all. The four sockets became two: the first suit keeps
    // might in socket 0 and loses haste from socket 3, while the second never had skills there.
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillData(weaponSlot)->array, (List<int>{0, 0, -1, -1, -1, -1}));
    Net().ChangeRole(0);
    EXPECT_EQ(Net().GetCurrentSlotEquip(weaponSlot)->hole_color.Count(), 2);
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillData(weaponSlot)->array, (List<int>{might, 0, -1, -1, -1, -1}));
}

TEST_F(CraftingTest, ColoursThatThePlayerAimsAtAreLostOnlyAfterHeAgrees) {
    const ItemBase piece(WithSockets(Make(sword), 3));
    piece.oneCS->hole_color = {1, 1, 2};
    Net().EquipHoleColorReset(piece, one, 2, 2, 0, false);
    EXPECT_TRUE(WasTold(100065));
    // Two of colour 1 are already there and the reset would risk them, so it asks first and
    // charges nothing until sure().
    Net().EquipHoleColorReset(piece, one, 2, 0, 0, false);
    EXPECT_TRUE(WasTold(10127));
    EXPECT_EQ(Spent(), 0);
    FakePlayerPages().sure();
    EXPECT_TRUE(WasTold(10128));
    piece.oneCS->hole_color = {1, 4, 2};
    Net().EquipHoleColorReset(piece, one, 0, 0, 0, false);
    EXPECT_TRUE(WasTold(10126));
    piece.oneCS->hole_color = {1, 1, 2};
    // The third colour is still lacking, so this aim is not met and nothing needs to be asked.
    Net().EquipHoleColorReset(piece, one, 2, 0, 1, false);
    EXPECT_EQ(Spent(), 2);
}

TEST_F(CraftingTest, NothingIsChargedForWhatCannotBeDone) {
    const ItemBase gone(Make(sword)), full(WithSockets(Make(sword), 6));
    Net().PutInEquipBook(gone.ItemGuid());
    // A piece given to the book and one that was never owned are refused alike.
    Net().EquipTouch(gone, one);
    Net().EquipTouch(ItemBase(sword, 1), one);
    Net().EquipHoleReset(ItemBase(Make(helm)), one, false);
    Net().EquipHoleReset(full, one, false);
    EXPECT_TRUE(WasTold(100055));
    // One stone more than is owned.
    Net().EquipRot(full, ItemBase(stone, 1001));
    EXPECT_TRUE(WasTold(10036));
    EXPECT_EQ(Spent(), 0);
    EXPECT_FALSE(full.IsWoer());
}

TEST_F(CraftingTest, ANewMainSkillEmptiesTheSocketsAndCastsByItself) {
    const ItemBase worn = Wear(WithSockets(Make(sword), 1));
    Net().PutOnSkill(weaponSlot, 0, might);
    Net().ChangeEquipMainSkill(worn, 3300001);
    Restart();
    const auto layout = Net().GetCurrentRoleSlotSkillData(weaponSlot);
    // The 0 in the array means that the socket itself remains and only its skill is gone.
    EXPECT_TRUE(layout->main == 3300001 && layout->array[0] == 0 && layout->isauto);
}
