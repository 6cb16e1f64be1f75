/*
 * Checks how drop rows turn into rewards, from single rows over lists of references to packages,
 * along with weighted draws, stacking and map affixes. A drop entry reads id, count and percent
 * chance, and drop_area gives the least and greatest number of entries to keep. Tests that roll
 * over many rounds seed Random first, so a failure can be repeated. The package and affix tests
 * use rows that leave one possible result.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Random.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

// Four entries at 60 % often pass in numbers other than 2 or 3, so 200 rounds show that such rolls
// are not handed out. The 0.5 lowers the count of item 11 to anything between 5 and 10, and the
// quality of the row is passed on to its rewards.
TEST(Drops, RollAgainUntilTheCountFits) {
    TestTables tables(
        {{"Drop", "list { id: 1 drop_area: '2;3' drop: '11;10;60#12;1;60#13;1;60#14;1;60' quality: 4 }"}});
    Random::Seed(1);
    for (int i = 0; i < 200; ++i) {
        const List<SGReward> rewards = GameItemHelper::GetOneDrop(1, true, 0.5f);
        EXPECT_TRUE(rewards.size() == 2 || rewards.size() == 3) << rewards.size();
        for (const SGReward& reward : rewards) {
            EXPECT_EQ(reward.quality, 4u);
            EXPECT_TRUE(reward.id != 11 || (reward.count >= 5 && reward.count <= 10)) << reward.count;
        }
    }
    // An id without a row gives nothing.
    EXPECT_TRUE(GameItemHelper::GetOneDrop(99, true, 0).empty());
}

// Rows that no luck can meet still give as much as they can, or as little as they must.
TEST(Drops, AlwaysEnd) {
    TestTables tables({{"Drop",
                        "list { id: 1 drop_area: '3;5' drop: '11;1;1#12;1;1' }"
                        "list { id: 2 drop_area: '1;1' drop: '11;1;100#12;1;100#13;1;100' }"
                        "list { id: 3 drop_area: '1;2' drop: '11;1;0' }"
                        "list { id: 4 drop_area: '2;2' is_circle: 1 }"},
                       {"Map", "list { id: 1 }"}});
    auto map = GetRecordById<ResMapData>(1);
    // Row 1 asks for three but has two entries, so both are given in spite of their 1 %. Row 2 has
    // three sure entries and keeps one. Row 3 has no entry that can pass, and row 4 has no entries
    // at all. Rolling until the count fits would not end for these, so the rolls need a limit.
    const std::size_t expected[] = {2, 1, 0, 0};
    for (std::uint64_t seed = 1; seed <= 20; ++seed) {
        Random::Seed(seed);
        for (std::uint32_t id = 1; id <= 4; ++id) {
            EXPECT_EQ(GameItemHelper::GetOneDrop(id, false, 0).size(), expected[id - 1]) << id;
            EXPECT_EQ(GameItemHelper::CalDropTabWhile(*map, id, false).size(), expected[id - 1]) << id;
        }
        // References that pass too rarely, or that hold nothing at all.
        EXPECT_GE(GameItemHelper::CalDropsLoop({{2, 0.001f, 0, 1}}, *map, 1, 3, 5).size(), 3u);
        // Row 3 cannot give anything and 9 does not exist, so the least of 3 is out of reach and
        // the loop has to give up empty-handed.
        EXPECT_TRUE(GameItemHelper::CalDropsLoop({{3, 100, 0, 1}, {9, 100, 0, 1}}, *map, 1, 3, 5).empty());
    }
}

// The last two arguments are the least and the most for the whole call, while drop_area limits
// each row. Both upper limits hold together.
TEST(Drops, OnePassKeepsWhatPassedUpToBothLimits) {
    TestTables tables({{"Drop",
                        "list { id: 1 drop_area: '2;2' drop: '11;1;100#12;1;100#13;1;100#14;1;0' }"
                        "list { id: 2 drop_area: '2;2' drop: '11;1;100#12;1;0' }"},
                       {"Map", "list { id: 1 }"}});
    const ResMapData& map = *GetRecordById<ResMapData>(1);
    Random::Seed(1);
    std::set<std::uint32_t> seen;
    for (int i = 0; i < 30; ++i) {
        const List<SGReward> rewards = GameItemHelper::CalDrops({{1, 100, 0, 1}}, map, 1, 0, 9);
        EXPECT_EQ(rewards.size(), 2u);
        for (const SGReward& reward : rewards) seen.insert(reward.id);
    }
    // Two of the three sure entries are kept in each round, yet all three turn up over 30 rounds.
    // So the surplus is dropped at random and not from the end. Item 14 has no chance and must
    // stay away.
    EXPECT_EQ(seen, (std::set<std::uint32_t>{11, 12, 13}));
    EXPECT_EQ(GameItemHelper::CalDrops({{2, 100, 0, 1}}, map, 1, 2, 9).size(), 1u) << "no second pass for the least";
    // The rows could give 2 + 1 = 3, which the most of 2 cuts down.
    EXPECT_EQ(GameItemHelper::CalDrops({{1, 100, 0, 1}, {2, 100, 0, 1}}, map, 1, 0, 2).size(), 2u);
}

// The weights add up to 100, so a weight of 20 should come up 4000 * 0.2 = 800 times. The margin
// of 100 is about four standard deviations. An entry with id 0 is a blank and gives no entry back.
TEST(Drops, WeightsDecideAWheel) {
    TestTables tables;
    Random::Seed(3);
    int rare = 0, nothing = 0;
    for (int i = 0; i < 4000; ++i) {
        auto entry = GameItemHelper::GetRoundTableIndex({{11, 60, 0, 1}, {0, 20, 0, 0}, {12, 20, 0, 1}, {13, 0, 0, 1}});
        nothing += !entry;
        rare += entry && entry->id == 12;
        EXPECT_FALSE(entry && entry->id == 13);
    }
    EXPECT_NEAR(rare, 800, 100);
    EXPECT_NEAR(nothing, 800, 100);
    // The drawn weight itself comes back, 7 and not its place 1. With no weight at all the answer
    // is -1.
    EXPECT_EQ(GameItemHelper::GetListTable({0, 0}), -1);
    EXPECT_EQ(GameItemHelper::GetListTable({0, 7}), 7);
}

// Item 11 stacks, so 5 + 7 become 12 at the place where it first appeared. Item 12 has a stack of
// one and keeps its two separate lines.
TEST(Drops, MergeWhatStacks) {
    TestTables tables({{"Item", "list { id: 11 stack_num: 99 } list { id: 12 stack_num: 1 }"}});
    const List<SGReward> expected{{11, 12}, {12, 1}, {12, 1}};
    EXPECT_EQ(GameItemHelper::CombineList({{11, 5}, {12, 1}, {11, 7}, {12, 1}}), expected);
}

TEST(Drops, PackagesOpenIntoWhatTheyAreWorth) {
    TestTables tables({{"Item",
                        "list { id: 11 type: 6 }"
                        "list { id: 20 type: 7 sub_type: 2 quality: 3 }"
                        "list { id: 21 type: 7 package_id: 1 quality: 2 }"
                        "list { id: 410023 type: 7 quality: 2 }"
                        "list { id: 450001 type: 7 quality: 2 }"
                        "list { id: 30 type: 2 level: 10 quality: 1 } list { id: 31 type: 2 level: 99 quality: 1 }"},
                       {"Drop", "list { id: 1 drop_area: '2;3' drop: '11;1;100' }"},
                       {"Map", "list { id: 111001 coin: 50 equip_level: '1;20' }"},
                       {"ControlVal", "list { id: 204 control_val: 10 }"}});
    FakePlayer player;
    // The packages are valued by this map, so it needs a row: its equip_level lets item 30 with
    // level 10 in and keeps item 31 with level 99 out.
    player.maps->main_map->id = 111001;
    player.yield = {700, 0};
    // An item that is no package passes through as it is, and an id without a row gives nothing.
    // Package 20 makes one piece for each of its two and hands down its own quality, 3. The coins
    // are 50 of the map * 10 of the control value * 2 packages = 1000.
    struct Case {
        std::uint32_t item;
        int count;
        List<SGReward> content;
    } cases[] = {
        {11, 5, {{11, 5, 0}}},
        {20, 2, {{30, 1, 3}, {30, 1, 3}}},
        {21, 1, {{11, 2, 2}}},
        {410023, 2, {{AppHelper::coin_stone, 1000, 2}}},
        {450001, 1, {{AppHelper::exp_stone, 116, 2}}},
        {450002, 1, {}},
        {99, 1, {}},
    };
    for (const Case& c : cases) EXPECT_EQ(AppHelper::UnpackRewards({{c.item, c.count}}), c.content) << c.item;
}

TEST(Drops, MapAffixesKeepTheirCompany) {
    TestTables tables(
        {{"MapAffix",
          "list { id: 1 rate: 100 mutex_group: 1 buffGroup { id: 4 value: 3 lvup_value: 3 value_type: 2 } }"
          "list { id: 2 rate: 100 mutex_group: 1 buffGroup { id: 4 } }"
          "list { id: 3 rate: 100 pre_id: 1 buffGroup { id: 4 } }"
          "list { id: 4 rate: 100 pre_id: 2 buffGroup { id: 4 } }"
          "list { id: 5 rate: 100 affixTarget: 'E_AffixBox' buffGroup { id: 4 } }"
          "list { id: 6 rate: 100 level: 50 buffGroup { id: 4 } }"
          "list { id: 7 rate: 100 is_lvup: true buffGroup { id: 4 } }"
          "list { id: 8 rate: 100 }"}});
    // Row 2 shares the exclusive group of row 1, and row 4 needs row 2, so both drop out, while
    // row 3 has its row 1. The others fail by target, level, level-up flag or for want of a group.
    // A set is used because the order of the affixes does not matter.
    std::set<std::uint32_t> ids;
    for (const auto& line : AppHelper::GetMapAffixList(10, 1, 9, false, false)) ids.insert(line->id);
    EXPECT_EQ(ids, (std::set<std::uint32_t>{1, 3}));
    EXPECT_EQ(AppHelper::GetMapAffixList(60, 1, 2, false, true).size(), 2u);
}
