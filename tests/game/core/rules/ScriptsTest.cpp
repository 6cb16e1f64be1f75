/*
 * Checks the rules as Lua scripts see them: first the reflected classes, enums and constants that
 * scripts are given, then a list of Lua expressions that must hold. The expressions are run one by
 * one in a single Script, after a chunk of helper functions that build records for them. They read
 * the rows of a TestTables and run while a FakePlayer exists, so both objects must outlive the
 * loop.
 */
#include <gtest/gtest.h>

#include "engine/scene/Describe.h"
#include "engine/script/Script.h"
#include "game/core/types/SGAttrInfo.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

TEST(RulesInScripts, AttributesAndFixedIdsHaveTheirNames) {
    SGAttrInfo attr;
    const ClassInfo* info = Classes::Find("SGAttrInfo");
    ASSERT_TRUE(info);
    // The enum starts at E_none = 0 and its E_AttrCount is 210, which leaves the ids 1 to 209, as
    // many as there are fields.
    EXPECT_EQ(info->fields.size(), 209u);
    const Member castNum = FindMember(*info, &attr, "castNum");
    // A script's number may carry a fraction; a whole-number field cuts it off, so 2.9 becomes 2
    // and not 3.
    castNum.field->set(castNum.self, Value(2.9));
    EXPECT_EQ(attr.castNum, 2);
    EXPECT_EQ(*Classes::FindEnum("SGAttrEnum")->Find("E_ballRedMin"), 209);
    EXPECT_EQ(*Classes::FindEnum("SGTriggerEnum")->Find("E_hitTgt"), 4);
    const auto& constants = Classes::Find("AppHelper")->constants;
    EXPECT_TRUE(std::any_of(constants.begin(), constants.end(), [](const auto& constant) {
        return constant.first == "chaos_stone_3" && constant.second.AsWhole() == 212009;
    }));
}

// Among them those that no page uses.
TEST(RulesInScripts, AnswerWithPlainValuesAndRecords) {
    // The rows sit on both sides of the limits asked for below. GetRandomRewards(11) passes over
    // reward 401 at level 10 and gives item 12 of reward 402. An item pool asked for level 49
    // finds neither item 11 at level 5 nor item 12 at level 50, and answers 0.
    TestTables tables({{"PageValue", "list { id: 501 chinese: 'gear' } list { id: 10296 chinese: 'blue' }"},
                       {"ControlVal", "list { id: 151 control_val: 1440 }"},
                       {"Item", "list { id: 11 type: 6 level: 5 } list { id: 12 type: 6 level: 50 }"},
                       {"Map", "list { id: 7 }"},
                       {"Reward",
                        "list { id: 300 level: 20 rewards: '11;1' } list { id: 301 level: 30 rewards: '11;2' }"
                        "list { id: 401 level: 10 rewards: '11;3' } list { id: 402 level: 60 rewards: '12;4' }"}});
    FakePlayer player;
    // Lists are indexed from 1 here, but GetEquipAffixByIndex counts from 0 and takes the two
    // lines of id 8 as one affix, so index 1 is id 9. CheckTagEqual ignores order and repeats. For
    // the matrix, a point 5 along the direction and 1 aside is inside, a point 1 behind the start
    // is not. Of 1501 minutes 1440 are a whole day, and the other 61 read 01:01:00. The address
    // check passes for an IPv4 address and for an empty string alike, since both leave just the
    // added dot.
    const char* const truths[] = {
        "AppHelper.GetOnlineRewards(10, 30)[1].count == 2",
        "#AppHelper.GetOnlineRewards(30, 60) == 0",
        "AppHelper.GetRandomRewards(11)[1].id == 12",
        "AppHelper.GetRandomOneItemPool(ItemType.E_Item, 6, 50, 0) == 12",
        "AppHelper.GetRandomOneItemPool(ItemType.E_Item, 6, 49, 0) == 0",
        "AppHelper.Unpack(AppHelper.GetItemData(11), 5, 4)[1].quality == 4",
        "AppHelper.GetItemData(13) == nil",
        "AppHelper.CheckTagEqual({1, 2, 2}, {2, 1}) and not AppHelper.CheckImpactTags({5}, {5, 9})",
        "AppHelper.CheckTagContain({5, 8}, 8) and not AppHelper.CheckTagContain({5, 8}, {5, 9})",
        "AppHelper.CheckTagContain({5, 8}, {}) and AppHelper.CheckTagContain({5, 8}, {8, 5})",
        "AppHelper.CheckImpactTags({}, {5}) and not AppHelper.CheckTagContain({}, {5})",
        "AppHelper.GetEquipAffixByIndex({Line(8, 0), Line(8, 1), Line(9, 0)}, 1).id == 9",
        "AppHelper.GetEquipAffixByIndex({Line(8, 0), Line(8, 1), Line(9, 0)}, 2) == nil",
        "GameItemHelper.GetColorStr(TextColor.Quality_Blue) == '<color=#1e90ff>blue</color>'",
        "GameItemHelper.GetNameByType(ItemType.E_Equip) == 'gear'",
        "GameItemHelper.GetStrWithColor('x', 'aabbcc') == '<color=#aabbcc>x</color>'",
        "GameItemHelper.GetStrWithColor('x', TextColor.Quality_Blue) == '<color=#1e90ff>x</color>'",
        "GameItemHelper.GetAttrValueStr(Attributes(), 4) == GameItemHelper.GetAttrValueStr(4, 7.5)",
        "SGAttrEnum.E_none == 0 and SGAttrEnum.E_AttrCount == 210",
        "AppHelper.UnpackRewards({SGReward(11, 5)})[1].count == 5",
        "#AppHelper.GetSkillNextLvAttr(11, nil) == 2 and AppHelper.GetEquipBuffGroupCache(987, 0) == nil",
        "GameItemHelper.GetNameByType(ItemType.E_Item) == ''",
        "GameItemHelper.GetPetQualityColor(4).r == 1 and GameItemHelper.GetPetQualityColor(1).b == 1",
        "GameItemHelper.Slot2SkillIndex(7) == 3 and GameItemHelper.Slot2SkillIndex(8) == 0",
        "#GameItemHelper.GetRandomKey(8) == 8 and utf8.len(GameItemHelper.GetRandomString()) >= 120",
        "CUility.FormatMinuteTime(1501) == '01:01:00'",
        "CUility.FloatToULong(-3) == 0 and CUility.FloatToULong(3.9) == 3",
        "CUility.IsPointInMatrix(At(0, 0), At(-1, 0), 2, 10, At(-5, 1))",
        "not CUility.IsPointInMatrix(At(0, 0), At(-1, 0), 2, 10, At(1, 0))",
        "GameItemHelper.DateDiffSeconds('2024-05-03 23:59:58', '2024-05-04') == 2",
        "GameItemHelper.DateToStringDay(GameItemHelper.StringToDate('2024.5.3 18:30')) == '2024-05-03'",
        "CUility.IsNewDay('2024-05-04', '2024-05-03 23:59') and CUility.CheckDateTimeIsNil('never')",
        "SwapAndCopy() == 211",
        "UniqueIDHelper.GetUniqueID():match('^%x+$'):len() == 32",
        "UniqueIDHelper.GetUniqueString() ~= UniqueIDHelper.GetUniqueString()",
        "(CUility.GetAddressIP() .. '.'):gsub('^%d+%.%d+%.%d+%.%d+', '') == '.'",
    };
    Script lua;
    // SwapAndCopy packs three ids into one number: after the swap a is 2 and b is 1, which makes
    // 21, and CloneItemData(a, b) copies b into a, so the last digit is 1.
    ASSERT_TRUE(lua.Run(R"(function At(x, z) return {x = x, y = 0, z = z} end
                           function Attributes() local set = SGAttrInfo(); set.hp = 7.5; return set end
                           function Line(id, group) local line = SGKeyValue(); line.id = id; line.id2 = group; return line end
                           function SwapAndCopy()
                               local a, b = SGItemOneCS(), SGItemOneCS(); a.id = 1; b.id = 2
                               SGItemOneCS.SwapItems(a, b); local swapped = a.id * 10 + b.id
                               SGItemOneCS.CloneItemData(a, b); return swapped * 10 + a.id
                           end)",
                        "helpers"));
    // Each truth is a chunk of its own, so one that fails is printed and the others still run.
    for (const char* truth : truths) EXPECT_TRUE(lua.Run(Format("assert({0})", truth), "case")) << truth;
}
