/*
 * Checks how skills are raised, lowered, placed in sockets and sorted. Calls answer with a result
 * or a list of positions and tell the player why nothing happened. Levels and qualities are set
 * directly in the records to reach a case quickly. Several tests restart, because that is when
 * sockets are compared with the tables and assists that don't fit are taken out.
 */
#include "game/core/rules/SkillSteps.h"
#include "tests/game/player/items/GoodsTest.h"

namespace {
using enum SkillResult;

class HeroSkillsTest : public GoodsTest {
protected:
    // The sword has to be worn before its skills are placed. Socket -1 is the main skill; might
    // and haste go into 0 and 2, which leaves socket 1 empty for the tests.
    HeroSkillsTest() {
        Net().expCS->level = 30;
        for (std::uint32_t skill : {whirlwind, might, haste}) Give(skill, 1);
        Wear(WithSockets(Make(sword), 3));
        Net().PutOnSkill(weaponSlot, -1, whirlwind);
        Net().PutOnSkill(weaponSlot, 0, might);
        Net().PutOnSkill(weaponSlot, 2, haste);
    }
    static Rec<SGSkillDataOneCS> Skill(std::uint32_t id) { return Net().GetRoleUnLockedSkillData(id); }
    static void Set(std::uint32_t id, std::uint32_t level, std::uint32_t quality) {
        Skill(id)->level = level;
        Skill(id)->quality = quality;
    }
};
}  // namespace

TEST_F(HeroSkillsTest, ALevelCostsItsMaterialsAndStopsAtThePlayers) {
    Set(whirlwind, 29, 2);
    EXPECT_EQ(Net().SkillLvUpOne(Skill(3000003), 1, true, true), NotOwned);
    EXPECT_EQ(Net().SkillLvUpOne(Skill(whirlwind), 1, true, true), Short);
    EXPECT_TRUE(WasTold(100010));
    const List<SGReward> cost = SkillSteps::GetLevelCost(*Skill(whirlwind));
    Net().AddItems(cost, false);
    // Exactly the cost was added, so this step uses it up and reaches level 30. The next call must
    // name the player's level as the reason, although the materials are gone as well.
    EXPECT_EQ(Net().SkillLvUpOne(Skill(whirlwind), 1, true, true), Done);
    EXPECT_EQ(Net().SkillLvUpOne(Skill(whirlwind), 1, true, true), AtPlayerLevel);
    Restart();
    EXPECT_EQ(Net().GetRoleUnLockedSkillLv(whirlwind), 30u);
    for (const SGReward& line : cost) EXPECT_EQ(Net().GetNum(line.id), 0);
}

TEST_F(HeroSkillsTest, BatchesRaiseTheLevelOrTheQualityWhicheverEachSkillNeeds) {
    Set(might, 10, 0);
    Set(haste, 10, 1);
    EXPECT_TRUE(Net().SkillLvUpAll(weaponSlot).empty());
    EXPECT_TRUE(WasTold(100042));
    Net().SkillQualityUpAll(weaponSlot);
    EXPECT_TRUE(WasTold(100043));  // the step is locked
    ReachChapter(10);
    Net().SkillQualityUpAll(weaponSlot);
    EXPECT_TRUE(WasTold(100007));
    Give(AppHelper::skill_stone, 5000);
    // The stones are there now, so the text has to name might itself: its own books are part of
    // the price.
    Net().SkillQualityUpAll(weaponSlot);
    EXPECT_TRUE(FakePlayerPages().told.back().find(AppHelper::GetItemData(might)->name()) !=
                std::string::npos);  // what is short
    for (std::uint32_t id : {coins, AppHelper::skill_stone, might}) Give(id, id == coins ? 10'000'000 : 5000);
    // Positions count the skills present and pass over the empty socket: whirlwind 0, might 1,
    // haste 2. At level 10 might needs quality 1 before it can go on, so it is left to the quality
    // batch.
    EXPECT_EQ(Net().SkillLvUpAll(weaponSlot), (List<int>{0, 2}));
    EXPECT_EQ(Net().SkillQualityUpAll(weaponSlot), List<int>{1});
    for (std::uint32_t id : {whirlwind, might, haste}) Set(id, 30, 3);
    Net().SkillLvUpAll(weaponSlot);
    EXPECT_TRUE(WasTold(100009));
}

TEST_F(HeroSkillsTest, LoweringUndoesTheLastStep) {
    Set(might, 10, 1);
    // The first call undoes the quality, the second the level, so the order is the reverse of the
    // raising. Haste is still as it was given and has nothing to undo.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Net().SkillLvQualityReduce(Skill(might), true, true), Done);
    EXPECT_TRUE(Skill(might)->level == 9 && Skill(might)->quality == 0);
    EXPECT_EQ(Net().SkillLvQualityReduce(Skill(haste), true, true), Short);
    EXPECT_TRUE(WasTold(100081));
}

TEST_F(HeroSkillsTest, LoweringGivesBackTheBooksThatTheBreakthroughCostAndNoMore) {
    for (std::uint32_t quality : {1, 9}) {
        Set(might, 10 * quality, quality);
        const std::int64_t before = Net().GetNum(might);
        EXPECT_EQ(Net().SkillLvQualityReduce(Skill(might), true, true), Done);
        std::int64_t price = 0;
        // Read after the lowering, when the skill stands one quality lower, so this is the price
        // of the very step that was undone. The check after the loop rules out that both prices
        // were simply 0.
        for (const SGReward& line : SkillSteps::GetBreakthroughCost(*Skill(might)))
            if (line.id == might) price = line.count;
        EXPECT_EQ(Net().GetNum(might) - before, price) << quality;
    }
    EXPECT_GT(Net().GetNum(might), 0);
}

TEST_F(HeroSkillsTest, AnAssistThatNoLongerFitsLeavesItsSocketAndStaysLearned) {
    constexpr std::uint32_t chainLightning = 3000009, multishot = 3200005;
    for (std::uint32_t skill : {chainLightning, multishot}) Give(skill, 1);
    Net().PutOnSkill(weaponSlot, -1, chainLightning);
    Net().PutOnSkill(weaponSlot, 0, haste);
    // Placing doesn't check whether the assist fits the main skill; the restart does.
    Net().PutOnSkill(weaponSlot, 1, multishot);  // as older tables allowed
    Restart();
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillIDByHole(weaponSlot, 0), int(haste));
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillIDByHole(weaponSlot, 1), 0);
    EXPECT_TRUE(Skill(multishot));
}

TEST_F(HeroSkillsTest, TheRewardOfASkillIsPaidOnce) {
    Net().TakeUnlockedSkillReward(might);
    Restart();
    Net().TakeUnlockedSkillReward(might);
    EXPECT_EQ(Net().GetNum(diamonds), Config(136));
}

TEST_F(HeroSkillsTest, UsedSkillsAreSortedByKindWithUnknownOnesLast) {
    Net().GetCurrentRoleSlotSkillData(2)->main = 77;
    Net().GetCurrentRoleSlotSkillData(5)->main = AppHelper::dash1;
    const auto slots = [](bool withBase, bool up) {
        List<int> order;
        for (const auto& layout : Net().GetCurrentRoleUsedSkillLst(withBase, up)) order.Add(layout->slot);
        return order;
    };
    // Slot 2 holds an id that belongs to no skill and stays last in both directions, while 6 and 5
    // change places. Slot 1 goes when base skills are left out.
    EXPECT_EQ(slots(true, true), (List<int>{1, 6, 5, 2}));
    EXPECT_EQ(slots(false, false), (List<int>{5, 6, 2}));
}

TEST_F(HeroSkillsTest, OnlySocketsThatExistTakeAndLoseSkills) {
    for (int socket : {-2, 3}) Net().PutOnSkill(weaponSlot, socket, might);
    Net().PutOffSkill(weaponSlot, 0);
    Net().PutOffSkill(9, 0);
    // 0 is an empty socket and -1 one that the sword doesn't have. Sockets -2 and 3 and slot 9 are
    // passed over without effect.
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillData(weaponSlot)->array, (List<int>{0, 0, haste, -1, -1, -1}));
}

// As after a change of the tables. A piece in the bag brings its sockets along when it is worn again.
TEST_F(HeroSkillsTest, AStartEmptiesSocketsWhoseAssistDoesNotFitAndItStaysLearned) {
    constexpr std::uint32_t forAuras = 3200045;
    Give(forAuras, 1);
    Net().PutOnSkill(weaponSlot, 1, forAuras);
    // The first sword goes into the bag with might, forAuras and haste in its sockets. The restart
    // has to clear forAuras there as well as on the worn sword, or it would come back with the
    // piece.
    Wear(WithSockets(Make(sword), 1));
    Net().PutOnSkill(weaponSlot, -1, whirlwind);
    Net().PutOnSkill(weaponSlot, 0, forAuras);
    Restart();
    EXPECT_EQ(Bag()[0]->use_skill, (List<std::uint32_t>{might, 0, haste}));
    EXPECT_EQ(Net().GetCurrentSlotEquip(weaponSlot)->use_skill, List<std::uint32_t>{0});
    EXPECT_EQ(Net().GetCurrentRoleSlotSkillData(weaponSlot)->array[0], 0);
    EXPECT_TRUE(Net().GetRoleUnLockedSkillDataReal(forAuras));
}
