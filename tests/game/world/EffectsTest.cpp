// What rows grant must be something that a rule reads, in the form in which it reads it.
#include <set>

#include "game/core/tables/Attributes.h"
#include "game/core/tables/Buffs.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Pets.h"
#include "game/core/types/SGAttrData.h"
#include "tests/game/world/PackedWorld.h"

namespace {
using Effects = PackedWorld;
using enum SGAttrEnum;
using Attributes = std::set<SGAttrEnum>;

constexpr std::uint32_t heroRow = 60001, petRow = 50001;
// The rules take the sum of their percentages, and never an amount.
const Attributes percentOnly = {E_hurtPt, E_eleHurtPt, E_mosnterNum, E_dropExp, E_dropNum, E_dropRate, E_range};

struct Grant {
    std::string source;
    Rec<ResGroupData> group;
};

void Collect(List<Grant>& grants, const char* table, std::uint32_t id, const GroupList& groups) {
    for (const auto& group : groups)
        if (group->id != 0 && group->id < std::uint32_t(E_AttrCount))
            grants.Add({std::string(table) + " " + std::to_string(id), group});
}

template <class Row>
void CollectAll(List<Grant>& grants, const char* table) {
    for (const auto& row : GetAllRecord<Row>()) Collect(grants, table, row->id, row->buffGroup);
}

List<Grant> OfPetTalents(SkillTargetTypeEnum receiver) {
    List<Grant> grants;
    CollectAll<ResPetPropertyData>(grants, "pet talent");
    std::erase_if(grants, [&](const Grant& grant) { return grant.group->tgtType != receiver; });
    return grants;
}

List<Grant> ForTheHero() {
    List<Grant> grants = OfPetTalents(SkillTargetTypeEnum::E_Friend);
    CollectAll<ResEquipAffixData>(grants, "affix");
    CollectAll<ResSkillStoneData>(grants, "skill");
    CollectAll<ResTalentData>(grants, "talent");
    CollectAll<ResTitleData>(grants, "title");
    CollectAll<ResHeroSkinData>(grants, "skin");
    CollectAll<ResMonsterData>(grants, "monster book");
    for (const auto& row : GetAllRecord<ResTitleData>()) Collect(grants, "worn title", row->id, row->equipGroup);
    for (const auto& row : GetAllRecord<ResGemData>()) Collect(grants, "gem", row->tab.id, row->buffGroup);
    for (const auto& row : GetAllRecord<ResAdBuffData>()) Collect(grants, "bonus", row->tab.id, row->buffGroup);
    for (const auto& row : GetAllRecord<ResSlotAttrData>())
        Collect(grants, "slot", std::uint32_t(row->slot), row->buffGroup);
    return grants;
}

// A percentage needs an amount to act on: of the bearer's row, of another grant, or one that the rules bring.
void ExpectAllCount(const List<Grant>& grants, std::uint32_t baseRow, Attributes amounts) {
    ASSERT_FALSE(grants.empty());
    const SGAttrInfo& base = GetRecordById<ResAttrData>(baseRow)->attr;
    for (const auto& [source, group] : grants)
        if (group->valueType == BuffValueEnum::E_Fixed) amounts.insert(SGAttrEnum(group->id));
    for (const auto& [source, group] : grants) {
        const auto id = SGAttrEnum(group->id);
        if (group->valueType == BuffValueEnum::E_Fixed)
            EXPECT_FALSE(percentOnly.contains(id)) << source << " gives an amount where only percentages count";
        else
            EXPECT_TRUE(percentOnly.contains(id) || amounts.contains(id) || SGAttrData::GetAttrValue(base, id) != 0)
                << source << " gives a percentage of nothing";
    }
}
}  // namespace

TEST_F(Effects, WhatAHeroIsGivenCounts) {
    const List<Grant> grants = ForTheHero();
    ExpectAllCount(grants, heroRow, {E_atkSpeed, E_bloodDam, E_poisonDam, E_burnDam});
    for (const auto& [source, group] : grants) EXPECT_NE(SGAttrEnum(group->id), E_aim) << source << ": he never misses";
}

TEST_F(Effects, WhatAPetIsGivenCounts) { ExpectAllCount(OfPetTalents(SkillTargetTypeEnum::E_Self), petRow, {}); }

// Stealing goes by the hero's own attributes, which an assist does not reach.
TEST_F(Effects, NoSkillPromisesToSteal) {
    List<Grant> grants;
    CollectAll<ResSkillStoneData>(grants, "skill");
    for (const auto& [source, group] : grants)
        EXPECT_FALSE(SGAttrEnum(group->id) >= E_damSuckPt && SGAttrEnum(group->id) <= E_ligtDamSuckmpPt &&
                     group->tgtType != SkillTargetTypeEnum::E_Self)
            << source;
}

TEST_F(Effects, NoTextHasTwoSigns) {
    for (const auto& [source, group] : ForTheHero())
        EXPECT_FALSE(group->value < 0 && group->desc().find("+{0}") != std::string::npos) << source;
}

TEST_F(Effects, ALevelOfASkillBuysMoreThanAHigherCost) {
    for (const auto& stone : GetAllRecord<ResSkillStoneData>())
        EXPECT_TRUE(std::ranges::any_of(stone->buffGroup, [](const auto& group) {
            return SGAttrEnum(group->id) == E_mpUse ? group->value1 < 0 : group->value1 != 0;
        })) << stone->id;
}

TEST_F(Effects, EverySocketOfEveryMainSkillTakesSomeAssist) {
    const auto kindOf = [](const auto& stone) { return AppHelper::GetItemData(stone->id)->sub_type; };
    for (const auto& main : GetAllRecord<ResSkillStoneData>()) {
        if (kindOf(main) < ItemType::E_SkillNormal || kindOf(main) > ItemType::E_SkillCurse) continue;
        std::set<std::uint32_t> colours;
        for (const auto& assist : GetAllRecord<ResSkillStoneData>())
            if (kindOf(assist) == ItemType::E_SkillAssist &&
                AppHelper::CheckMainSkillCanBeAssitedByAssetSkillWithTags(*assist, *main))
                colours.insert(AppHelper::GetItemData(assist->id)->quality);
        EXPECT_EQ(colours, (std::set<std::uint32_t>{2, 3, 6})) << main->id;  // green, blue and red
    }
}

// A guard's loot goes by the row's value, while the chest shows the one that was drawn.
TEST_F(Effects, AChestPromisesTheLootThatItsGuardsDrop) {
    for (const auto& affix : GetAllRecord<ResMapAffixData>())
        if (affix->affixTarget == AffixTargetEnum::E_AffixBox && percentOnly.contains(SGAttrEnum(affix->buffGroup->id)))
            EXPECT_EQ(affix->buffGroup->value, affix->buffGroup->value1) << affix->data.id;
}
