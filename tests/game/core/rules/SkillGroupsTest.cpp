/*
 * Checks how the bonuses of a skill are gathered and then adapted to a fight. The first test puts
 * a main skill and candidate assists into a weapon slot and lets GetSkillAffixs return the merged
 * groups and the assists that count. The second hands groups to CalculateSkillAttr with two stub
 * roles, whose flags decide which conditional bonuses become plain ones.
 */
#include <gtest/gtest.h>

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/BattleRole.h"
#include "game/core/rules/RoleDataHelper.h"
#include "tests/game/core/rules/FakePlayer.h"
#include "tests/game/core/rules/TestTables.h"

TEST(SkillGroups, GatherTheMainSkillAndTheAssistsThatSuitIt) {
    TestTables tables({{"SkillStone",
                        "list { t_id: 100 skillTag: '5;17' buffGroup { id: 4 value_type: 2 value: 10 lvup_value: 2 "
                        "enhance_value: 1 } buffGroup { id: 84 value_type: 2 value: 10 } }"
                        "list { t_id: 201 assistSkillTag: '5' buffGroup { id: 4 value_type: 2 value: 100 } "
                        "buffGroup { id: 84 value_type: 2 value: 5 } }"
                        "list { t_id: 202 assistSkillTag: '6' buffGroup { id: 4 value_type: 2 value: 1000 } }"
                        "list { t_id: 203 no_assistSkillTag: '17' buffGroup { id: 4 value_type: 2 value: 1000 } }"
                        "list { t_id: 3200020 buffGroup { id: 5 value_type: 2 value: 1 lvup_value: 1 } }"},
                       {"EquipAffix", "list { t_id: 1 buffGroup { id: 3200020 value: 3 } }"}});
    FakePlayer player;
    player.Unlock(100, 5, 3);
    SGRoleSlotDataCS& slot = player.Wear(6, 9001);
    // Affix 1 carries a group whose id is that of skill 3200020, so the weapon itself grants that
    // skill as an assist, with 3 as its level.
    slot.one->wash_attr = {Rec<SGKeyValue>::Make(1u, 1.f)};
    slot.skill_lst->main = 100;
    // Only 201 suits the main skill, whose tags are 5 and 17: -1 names no skill, 202 wants tag 6,
    // 203 refuses tag 17, and 999 has no row.
    slot.skill_lst->array = {201, -1, 202, 203, 999};
    GroupList groups;
    List<std::uint32_t> assists;
    AppHelper::GetSkillAffixs(*slot.skill_lst, groups, assists);
    EXPECT_EQ(assists, (List<std::uint32_t>{201, 3200020}));
    ASSERT_EQ(groups.size(), 3u);
    // Each of the 5 levels adds the growth of 2 plus 3 enhancements of 1, so 10 + 25 = 35; assist
    // 201 adds its 100 to the same attribute, which gives 135.
    EXPECT_EQ(groups[0]->value, 10 + (2 + 3) * 5 + 100);
    EXPECT_EQ(groups[1]->value, 15) << "the slaying of a skill and its assists adds up";
    EXPECT_EQ(groups[2]->value, 1 + 3);
    EXPECT_FALSE(AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithId(6, 201));      // in a hole already
    EXPECT_FALSE(AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithId(6, 3200020));  // granted by the weapon
    EXPECT_TRUE(AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithId(6, 204));
}

TEST(SkillGroups, StatesOfTheFightTurnBonusesIntoPlainOnes) {
    struct Role : BattleRole {
        bool dead = false, mocked = false, bleeding = false;
        bool IsDead() const override { return dead; }
        float GetBuffValue(int) const override { return 0; }
        bool HasMockedBuff() const override { return mocked; }
        bool HasBloodingBuff() const override { return bleeding; }
        bool HasPalsyBuff() const override { return false; }
        bool HasFrozenBuff() const override { return false; }
        bool HasIceSlowBuff() const override { return false; }
        bool HasBurningBuff() const override { return false; }
        bool HasLgtingBuff() const override { return false; }
    } caster, target;
    auto group = [](SGAttrEnum id, float value) {
        auto made = Rec<ResGroupData>::Make();
        made->id = std::uint32_t(id), made->value = value, made->valueType = BuffValueEnum::E_Percent;
        return made;
    };
    const GroupList groups{group(SGAttrEnum::E_dam, 5), group(SGAttrEnum::E_damByTargetBleedingPt, 20),
                           group(SGAttrEnum::E_targetHurtByTargetMockedPt, 30)};
    // Calculates anew at each call, so it sees the flags as they stand, and adds up entries that
    // share an id.
    auto valueOf = [&](SGAttrEnum id) {
        float sum = 0;
        for (const auto& one : RoleDataHelper::CalculateSkillAttr(groups, &caster, &target))
            if (one->id == std::uint32_t(id)) sum += one->value;
        return sum;
    };
    EXPECT_EQ(valueOf(SGAttrEnum::E_dam), 5);
    // The bleeding target turns the 20 into plain damage, 5 + 20 = 25, and the mocked caster turns
    // the 30 into E_hurtPt.
    target.bleeding = caster.mocked = true;
    EXPECT_EQ(valueOf(SGAttrEnum::E_dam), 25);
    EXPECT_EQ(valueOf(SGAttrEnum::E_damByTargetBleedingPt), 0);
    EXPECT_EQ(valueOf(SGAttrEnum::E_hurtPt), 30);
    // A dead caster loses the conditional bonus although the target still bleeds.
    caster.dead = true;
    EXPECT_EQ(valueOf(SGAttrEnum::E_dam), 5);
    // The groups passed in keep their values; the sums are made elsewhere.
    EXPECT_EQ(groups[0]->value, 5);
}
