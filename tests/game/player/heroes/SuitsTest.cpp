/*
 * Exercises heroes, suits and equipment slots by calling the player's operations on Net() and
 * reading back slot, bag and warehouse. Restart() usually stands before the last expectations, so
 * that these hold for what was saved and not just for what is in memory. WasTold() takes the
 * notice it finds, so the order of calls and checks matters.
 */
#include "game/core/tables/Heroes.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
class SuitsTest : public GoodsTest {
protected:
    static int Worn(int slot = weaponSlot) { return Net().GetCurrentSlotEquip(slot)->guid; }
};
}  // namespace

TEST_F(SuitsTest, AHeroComesWithHisFirstSkinOnce) {
    const auto hero = GetAllRecord<ResHeroData>()[1];
    Net().UnLockHero(hero);
    EXPECT_TRUE(WasTold(100185));
    Net().UnLockHero(hero);
    // Nothing new is unlocked from here on: a second notice or a duplicate entry in own_skin would
    // show below.
    Net().UnLockSkin(hero->skin_lst[0]);
    EXPECT_FALSE(WasTold(100185));
    Net().UseSkin(hero->id, hero->skin_lst[0]);
    Net().UseSkin(hero->id, 5);
    Restart();
    EXPECT_EQ(Net().rolePlayerCS->own_skin.Count(), 2);
    EXPECT_EQ(Net().GetCurrentRoleHeroID(), hero->id);
    EXPECT_EQ(Net().GetCurrentRoleSkinID(), hero->skin_lst[0]);
}

TEST_F(SuitsTest, TheThirdSuitAndItsPositionCostDiamonds) {
    // The first call adds suit 1 for free; the second fails for want of diamonds and must leave
    // nothing behind, since "third" is later found at index 2.
    for (int i = 0; i < 2; ++i) Net().UnLockNewRolePlayer(AppHelper::playerID, "new");
    EXPECT_TRUE(WasTold(100094));
    Net().UnLockRolePos(2);
    EXPECT_TRUE(WasTold(100183));
    Give(diamonds, 2 * Config(2201));
    Net().UnLockNewRolePlayer(AppHelper::playerID, "third");
    Net().UnLockRolePos(2);
    // One sum checks two things: the diamonds are spent and position 2 has no price left.
    EXPECT_EQ(Net().GetDiamond() + Net().GetRolePospRice(2), 0u);
    Net().ChangeRole(2);
    Net().ChangeRole(3);
    EXPECT_TRUE(TookLine(LogKind::Warning, "no suit 3"));
    Restart();
    EXPECT_EQ(Net().GetRolePlayer()->role_name, "third");
}

TEST_F(SuitsTest, WearingExchangesThePiecesEvenWithAFullBag) {
    const int first = Wear(Make(sword)).ItemGuid();
    EXPECT_TRUE(Bag().empty());
    const Piece second = Make(bow);
    const int secondGuid = second->guid, skill = int(second->equip_skill);
    Net().PutOnEquip(ItemBase(Make(lateSword)));
    EXPECT_TRUE(WasTold(100008));
    // The bag holds the bow and the late sword, so its capacity becomes 2; the exchange still
    // works because the bow frees the place that the first sword takes.
    FillBag();
    Wear(second);
    Restart();
    EXPECT_EQ(Worn(), secondGuid);
    EXPECT_EQ(Bag()[0]->guid, first);
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillData(weaponSlot)->main, skill);
    EXPECT_EQ(Net().GetsCurrentRoleWeaponType(), EquipType::E_Bow);
}

TEST_F(SuitsTest, APieceOfTheWarehouseIsWornWithoutStayingThere) {
    // In the first pass the slot is empty and the warehouse ends with 0 pieces; in the second the
    // sword worn before is exchanged into it, which leaves 1.
    for (int stored : {0, 1}) {
        const ItemBase piece(Make(sword));
        const int guid = piece.ItemGuid();
        Net().PutInWareHouse(guid);
        Pump();
        Net().PutOnEquip(piece);
        Restart();
        EXPECT_TRUE(Worn() == guid && !Net().GetInWareHouse(guid));
        EXPECT_EQ(Net().warehouseCS->array.Count(), stored);
    }
}

TEST_F(SuitsTest, ASharedPieceReturnsToTheBagOnlyFromItsLastSuit) {
    const int shared = Wear(WithSockets(Make(sword), 1)).ItemGuid();
    Net().PutOnSkill(weaponSlot, 0, might);
    ChangeToNewSuit();
    const int own = Wear(Make(bow)).ItemGuid();
    const List<ItemBase> others = Net().GetOtherRolePlayerEquips(weaponSlot);
    ASSERT_EQ(others.Count(), 1);
    // Capacity becomes 0. The shared sword comes from another suit, not from the bag, so it frees
    // no place for the bow and the change is refused.
    FillBag();
    Net().PutOnEquip(others[0]);
    EXPECT_TRUE(WasTold(100102));
    Net().AddNewBagEquipBlock();
    Net().PutOnEquip(others[0]);
    EXPECT_EQ(Worn(), shared);
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillIDByHole(weaponSlot, 0), 0);
    EXPECT_TRUE(Net().GetOtherRolePlayerEquips(weaponSlot).empty());
    Net().LockCurrentRoleEquip(others[0], true);
    Wear(Net().GetEquipByGUID(own));
    // The bow has left the bag and the sword has not entered it, because suit 0 still wears it.
    EXPECT_TRUE(Bag().empty());
    Net().ChangeRole(0);
    EXPECT_TRUE(Net().GetCurrentSlotEquip(weaponSlot)->islock);
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillIDByHole(weaponSlot, 0), int(might));
}

TEST_F(SuitsTest, AHelmetLeavesTheBaseAttack) {
    Wear(Make(helm));
    // Hole -1 asks for the main skill, and a helmet brings none of its own.
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillIDByHole(headSlot, -1), int(AppHelper::baseSkill));
}

TEST_F(SuitsTest, EveryTenthSlotLevelNeedsABreakThrough) {
    // Answers a SlotResult, or the id of the item that is lacking.
    const auto strengthen = [] { return Net().RoleSlotStreng(Net().GetCurrentRoleSlotData(weaponSlot), 1, true); };
    const std::uint32_t pattern = GameItemHelper::GetFitEnhanceStone(weaponSlot);
    // Slots count from 0 here, and from 1 in the other calls.
    Net().StrengthLevel(weaponSlot - 1, 9, true);
    EXPECT_EQ(strengthen(), SlotResult::AtPlayerLevel);
    Net().expCS->level = 20;
    EXPECT_EQ(strengthen(), int(Net().GetSlotStrengCost(weaponSlot)[0].id));
    Give(coins, 1'000'000);
    Give(AppHelper::enh_stone, 1000);
    EXPECT_EQ(strengthen(), SlotResult::Done);
    EXPECT_EQ(strengthen(), SlotResult::Locked);
    ReachChapter(10);
    const std::uint64_t coinsBefore = Net().GetCoin();
    EXPECT_EQ(strengthen(), int(pattern));
    EXPECT_EQ(Net().GetCoin(), coinsBefore);
    Give(pattern, 100);
    EXPECT_EQ(strengthen(), SlotResult::Done);
    Restart();
    EXPECT_EQ(Net().GetRoleSlotEnhanceLv(weaponSlot), 11u);
    EXPECT_LT(Net().GetNum(pattern), 100);
}

TEST_F(SuitsTest, AGemComesFromTheBagAndGoesBackThere) {
    constexpr std::uint32_t gem = 110001, other = 120001;
    Give(gem, 1);
    Give(stone, 1);
    // Just the first id fits: the second is not owned, and the third is owned but no gem.
    for (std::uint32_t id : {gem, other, stone}) Net().PutOnGem(weaponSlot, 1, id);
    Net().PutOnGem(weaponSlot, 2, gem);
    EXPECT_EQ(Net().GetCurrentRoleSlotData(weaponSlot)->gem_lst, (List<std::uint32_t>{0, gem, 0}));
    Net().PutOnGem(weaponSlot, 1, 0);
    Restart();
    EXPECT_EQ(Net().GetNum(gem), 1);
}
