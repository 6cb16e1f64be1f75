/*
 * Merges groups into lists and closes the calculation of a state. CombineAddKV looks for a partner
 * through Checkkv and IsSameKind, and either adds to it or appends a copy. ConvertAffixsToAttr
 * runs after the groups are in the CAttr, turns the main attributes into others and starts the
 * final pass.
 */
#include "game/core/names/SharedId.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/BattleRole.h"
#include "game/core/rules/RoleDataHelper.h"

using enum SGAttrEnum;

void RoleDataHelper::CombineAddKV(GroupList& groups, const Rec<ResGroupData>& group, bool ignoreTags) {
    if (group) CombineAddKV(groups, group, group->value, ignoreTags);
}

void RoleDataHelper::CombineAddKV(GroupList& groups, const Rec<ResGroupData>& group, float value, bool ignoreTags) {
    if (!group || value == 0) return;
    auto partner = Checkkv(groups, *group, ignoreTags);
    // Only groups marked frompool may change; another match can be a shared table row, so its
    // value stays and a copy is appended.
    if (partner && partner->frompool) {
        partner->value += value;
        return;
    }
    auto own = group->Clonenew();
    own->value = value;
    groups.push_back(std::move(own));
}

Rec<ResGroupData> RoleDataHelper::Checkkv(const GroupList& groups, const ResGroupData& group, bool ignoreTags) {
    // Searches from the back, so a copy appended behind a table group of its kind is found first
    // and takes the later sums.
    auto found = std::find_if(groups.rbegin(), groups.rend(),
                              [&](const Rec<ResGroupData>& other) { return IsSameKind(*other, group, ignoreTags); });
    return found == groups.rend() ? nullptr : *found;
}

bool RoleDataHelper::IsSameKind(const ResGroupData& a, const ResGroupData& b, bool ignoreTags) {
    // Multipliers stay separate, since each one has to multiply by itself: two of 10 are not one
    // of 20.
    return a.id == b.id && a.valueType == b.valueType && !a.is_more && !b.is_more &&
           a.id != std::uint32_t(E_slay) &&  // the highest counts, not the sum
           (ignoreTags || AppHelper::CheckTagEqual(a.impact_tags, b.impact_tags));
}

void RoleDataHelper::ConvertAffixsToAttr(CAttr& attr, std::uint32_t skillId, std::span<const int> tags,
                                         const BattleRole* role) {
    using enum BuffValueEnum;
    constexpr int attack[] = {int(SGTagEnum::E_TagAtk)}, spell[] = {int(SGTagEnum::E_TagSpell)};
    // All three are read before anything is added. A power of 100 gives 50 flat hp and 25 percent
    // dam; an intelligence of 80 gives 40 flat mp and 10 percent hurtPt for spells. Calling this
    // twice on one attr would add these again.
    const float power = attr.Getvalue(E_power), agile = attr.Getvalue(E_agile);
    const float intelligence = attr.Getvalue(E_intelligence);
    if (power > 0) {
        attr.CombineAffix(E_hp, power * 0.5f, E_Fixed);
        attr.CombineAffix(E_dam, power * 0.25f, E_Percent);
    }
    if (agile > 0) {
        attr.CombineAffix(E_aim, agile * 0.5f, E_Fixed);
        attr.CombineAffix(E_miss, agile * 0.25f, E_Percent);
    }
    if (intelligence > 0) {
        attr.CombineAffix(E_mp, intelligence * 0.5f, E_Fixed);
        attr.CombineAffix(E_hurtPt, intelligence * 0.125f, E_Percent, false, spell, tags);
    }
    if (attr.Getvalue(E_agile10ToIceDam) > 0) attr.CombineAffix(E_iceDam, agile / 10, E_Fixed);
    if (role) {
        // The buffs that raise all attacks and all spells of a role.
        const float attacks = role->GetBuffValue(SharedId::hpSpentBuff) * 0.01f,
                    spells = role->GetBuffValue(SharedId::mpSpentBuff) * 0.01f;
        // Buff values are hundredths of a percent, so 1500 raises attacks by 15 percent.
        if (attacks > 0) attr.CombineAffix(E_hurtPt, attacks, E_Percent, false, attack, tags);
        if (spells > 0) attr.CombineAffix(E_hurtPt, spells, E_Percent, false, spell, tags);
    }
    // These close the state: what is combined after CalattrFinal has missed the final pass.
    attr.SetDamageOf(skillId);
    attr.CalattrFinal();
}

void RoleDataHelper::ConvertAttrData(SGAttrInfo& attr, std::uint32_t skillId) {
    if (attr.damForbid > 0) attr.dam = 0;
    if (attr.mDamForbid > 0) attr.mDam = 0;
    // Dark damage is not covered by this ban and keeps its value.
    if (attr.eleDamForbid > 0) attr.fireDam = attr.iceDam = attr.lightningDam = 0;
    for (float* damage : {&attr.dam, &attr.mDam, &attr.fireDam, &attr.iceDam, &attr.lightningDam, &attr.darkDam}) {
        *damage = std::max(*damage, 0.f);
        // With hurtEffectPt 150 a damage of 33 becomes 49.5 and is cut to 49. Skill id 0 means no
        // skill, and the damage stays unscaled and uncut.
        if (skillId != 0) *damage = std::trunc(*damage * attr.hurtEffectPt * 0.01f);
    }
}
