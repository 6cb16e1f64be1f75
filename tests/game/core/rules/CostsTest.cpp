/*
 * Checks what compounding, touching and raising skills cost and when functions open. Each test
 * puts its own rows in place through TestTables before it asks GameItemHelper, which looks them up
 * by id. Where the answer depends on the player, a FakePlayer built after the tables supplies
 * level, bag, skills and map progress.
 */
#include <gtest/gtest.h>

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

TEST(Costs, ChipsAndMaterialsCompoundByGrade) {
    std::string values;
    // Each row holds its own id as its value, so the returned count tells which row was read: 401
    // for chip 210024 means row 401.
    for (int id = 401; id <= 409; ++id) values += Format("list { id: {0} control_val: {0} }", id);
    for (int id = 1401; id <= 1404; ++id) values += Format("list { id: {0} control_val: {0} }", id);
    TestTables tables({{"ControlVal", values}});
    // A count and goal of 0 mean that the chip cannot be compounded. That holds for unknown ids
    // such as 5 as well.
    struct Case {
        std::uint32_t chip;
        int count;
        std::uint32_t goal;
    } chips[] = {
        {210024, 401, AppHelper::map_wash_stone_1},
        {211033, 409, AppHelper::lock2_stone_2},
        {212026, 403, AppHelper::chaos_stone_3},  // the highest grade costs as many as the others
        {210032, 0, 0},
        {212025, 0, 0},
        {210025, 402, AppHelper::gem_stone},
        {210034, 0, 0},
        {5, 0, 0},
    };
    for (const Case& c : chips) {
        EXPECT_EQ(GameItemHelper::GetChipCompNum(c.chip), c.count) << c.chip;
        EXPECT_EQ(GameItemHelper::GetChipGoal(c.chip), c.goal) << c.chip;
    }
    EXPECT_EQ(GameItemHelper::GetMaterialCompNum(210001), 1404);
    EXPECT_EQ(GameItemHelper::GetMaterialCompNum(211005), 1401);
    EXPECT_EQ(GameItemHelper::GetMaterialCompNum(210002), 0);
}

TEST(Costs, TouchingNeverKeepsTheQuality) {
    // The values alternate between 30, 50 and 70, for instance 1601 % 3 = 2 gives 30 + 2 * 20 =
    // 70, so that the draws have several outcomes to choose from.
    std::string values;
    for (int id : {1601, 1602, 1603, 1604, 1605, 1606, 1607, 1609, 1611, 1612, 1613, 1614, 1615})
        values += Format("list { id: {0} control_val: {1} }", id, 30 + id % 3 * 20);
    TestTables tables({{"ControlVal", values}});
    for (int quality = 1; quality <= 3; ++quality) {
        // The draws are random and not seeded, so the check is one that must hold for any outcome.
        // A hundred rounds make a rare repeat likely to show.
        for (int i = 0; i < 100; ++i) {
            EXPECT_NE(GameItemHelper::GetTouchItemQuality(quality), quality);
            EXPECT_NE(GameItemHelper::GetTouchEquipQuality(quality), quality);
        }
    }
    // Quality 5 is the exception here and comes back unchanged.
    EXPECT_EQ(GameItemHelper::GetTouchItemQuality(5), 5);
}

// The main map must lie beyond the unlock map: standing on 111005 is not enough, 111006 is. The
// tip fills chapter 2 and gate 5 of that map into text 7. A function without a row, such as 2,
// stays closed.
TEST(Costs, FunctionsOpenBehindTheirMap) {
    TestTables tables({{"FuncUnlock", "list { id: 1 unlock_map: 111005 message_tip: 7 }"},
                       {"Map", "list { id: 111005 chapter: 2 gate: 5 }"},
                       {"PageValue", "list { id: 7 chinese: '{0}-{1}' }"}});
    FakePlayer player;
    player.maps->main_map->id = 111005;
    EXPECT_FALSE(GameItemHelper::CheckFuncUnlock(1));
    EXPECT_EQ(GameItemHelper::GetFuncUnlockTip(1), "2-5");
    player.maps->main_map->id = 111006;
    EXPECT_TRUE(GameItemHelper::CheckFuncUnlock(1));
    EXPECT_FALSE(GameItemHelper::CheckFuncUnlock(2));
}

// Skill 7 goes from level 19 to 20 for 100 coin stones. Skill 8 stands at level 20 and has to
// break through to quality 2 first, which takes three items with its own id and the function in
// row 3002. Each check adds one missing condition, so their order matters.
TEST(Costs, SkillsRiseWithMaterialsAndBreakThroughs) {
    TestTables tables({{"Exp",
                        "list { id: 2 skill_break_m2: 3 } list { id: 20 skill_up_m1: 100 }"
                        "list { id: 21 skill_up_m1: 100 }"},
                       {"FuncUnlock", "list { id: 3002 unlock_map: 111005 }"},
                       {"Map", "list { id: 111005 }"}});
    FakePlayer player;
    player.level = 30;
    player.Unlock(7, 19, 1);
    player.Unlock(8, 20, 1);
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(7));
    // Exactly the price is enough. Asking spends nothing, so the same 100 stones also serve the
    // checks on skill 8.
    player.bag = {{AppHelper::coin_stone, 100}, {8, 2}};
    EXPECT_TRUE(GameItemHelper::JudegCanImproveSkill(7));
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(8));  // needs three of its own kind
    player.bag[8] = 3;
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(8));  // the breakthrough opens further along the road
    player.maps->main_map->id = 111006;
    EXPECT_TRUE(GameItemHelper::JudegCanImproveSkill(8));
    // Skill 8 has everything else by now, so the refusal comes from its level having caught up
    // with the player's.
    player.level = 20;
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(8));
    player.level = 19;
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(7));  // as high as the player
    // Skill 9 was never unlocked.
    EXPECT_FALSE(GameItemHelper::JudegCanImproveSkill(9));
}
