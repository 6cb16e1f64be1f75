/*
 * Merges the attribute groups of skills and settles which of them count in a fight. GetSkillAttr
 * keeps the untriggered attribute groups. CalculateSkillAttr merges groups through CombineKVnew,
 * asks InState about each merged line, and swaps a line whose state holds for the attribute it
 * then becomes. The state rules are a constant table, so nothing is remembered between calls.
 */
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/BattleRole.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Skills.h"

using enum SGAttrEnum;

namespace {
// Attributes that count only while the target, or the caster, is in a state, and what they then are.
struct StateRule {
    SGAttrEnum from;
    bool (BattleRole::*state)() const;
    SGAttrEnum to;
    // False asks the target for the state; the rules that set it ask the caster instead.
    bool ofCaster = false;
};
constexpr StateRule stateRules[] = {
    {E_damByTargetBleedingPt, &BattleRole::HasBloodingBuff, E_dam},
    {E_damByTargetPalsyPt, &BattleRole::HasPalsyBuff, E_dam},
    {E_iceDamByTargetFrozenPt, &BattleRole::HasFrozenBuff, E_iceDam},
    {E_iceDamByTargetIceSlowPt, &BattleRole::HasIceSlowBuff, E_iceDam},
    {E_fireDamByTargetBurningPt, &BattleRole::HasBurningBuff, E_fireDam},
    {E_lgtDamByTargetLgtingPt, &BattleRole::HasLgtingBuff, E_lightningDam},
    {E_hurtByTargetMockedPt, &BattleRole::HasMockedBuff, E_hurtPt},
    {E_targetHurtByTargetMockedPt, &BattleRole::HasMockedBuff, E_hurtPt, true},
    {E_cantAvoidAtkByTargetMockedPt, &BattleRole::HasMockedBuff, E_atkCantBeAvioded, true},
};

// The attribute that this one is now, or E_none when nothing changes.
SGAttrEnum InState(std::uint32_t id, const BattleRole* caster, const BattleRole* target) {
    // Each `from` stands in the table once, so the first match decides. A second rule for the same
    // attribute would not be reached, because a match returns even when its state does not hold.
    for (const StateRule& rule : stateRules) {
        if (std::uint32_t(rule.from) != id) continue;
        const BattleRole* role = rule.ofCaster ? caster : target;
        return role && (role->*rule.state)() ? rule.to : E_none;
    }
    return E_none;
}
}  // namespace

// Adds to what attr already holds. Skill id 0, or an id without a row, leaves it unchanged.
void RoleDataHelper::GetskillTabAttr(SGAttrInfo& attr, std::uint32_t skillId) {
    auto skill = skillId ? FindRow<ResSkillData>("skill", skillId) : nullptr;
    if (!skill) return;
    attr.skillDist += skill->data.distance;
    attr.skillCD += skill->data.cd;
}

GroupList RoleDataHelper::GetSkillAttr(const GroupList& groups, bool hole) {
    GroupList kept;
    for (const auto& group : groups)
        if (group->id != 0 && group->trigger == SGTriggerEnum::E_none &&
            AppHelper::GetTriggerIdEnum(group->id) == TriggerIdEnum::E_TriggerAttr &&
            (!hole || group->tgtType == SkillTargetTypeEnum::E_Self))
            kept.push_back(group);
    return kept;
}

void RoleDataHelper::CalSkillAttr(CAttr& attr, std::uint32_t skillId, std::span<const int> tags,
                                  const BattleRole* hero) {
    ConvertAffixsToAttr(attr, skillId, tags, hero);
}

bool RoleDataHelper::CheckSkillAttrCanUse(const Rec<ResAttrUIData>& shown, std::span<const int> skillTags) {
    // An attribute without a UI row is bound to no tags, so it passes for whatever skill asks.
    return !shown || AppHelper::CheckTagContain(skillTags, shown->skill_tag);
}

GroupList RoleDataHelper::CombineKVnew(const GroupList& groups, bool ignoreTags) {
    GroupList merged;
    for (const auto& group : groups) CombineAddKV(merged, group, ignoreTags);
    return merged;
}

Rec<ResGroupData> RoleDataHelper::ConvertnewKV(SGAttrEnum id, const ResGroupData& group) {
    auto converted = group.Clonenew();
    converted->id = std::uint32_t(id);
    return converted;
}

GroupList RoleDataHelper::CalculateSkillAttr(const GroupList& groups, const BattleRole* caster,
                                             const BattleRole* target) {
    // Without a living caster the groups come back as they came, not even merged. A null target is
    // allowed: InState then finds no state on it.
    if (groups.empty() || !caster || caster->IsDead()) return groups;
    GroupList result = CombineKVnew(groups, false);
    // Runs from the end so that RemoveAt does not shift the entries still to come: of three lines,
    // removing index 1 moves the old index 2 but not index 0. Testing before the decrement also
    // ends at once on an empty list.
    for (std::size_t i = result.size(); i-- > 0;) {
        const SGAttrEnum id = InState(result[i]->id, caster, target);
        // A line whose state does not hold stays in the result under its conditional id.
        if (id == E_none) continue;
        auto converted = ConvertnewKV(id, *result[i]);
        result.RemoveAt(i);
        CombineAddKV(result, converted, false);
    }
    return result;
}
