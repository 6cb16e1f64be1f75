/*
 * Matches what happens in the fight against a table of waiting groups and carries out the effects
 * of those that are due. Loading marks the old entries as stale, renews or adds what skills and
 * equipment still provide, and sweeps out the rest. The sweep also rebuilds triggerBits, which
 * lets OnRoleTrigger dismiss a trigger without an entry before any walk. OnTrigger then goes
 * through the table in order: IsDue chooses the entries, Apply acts and tells whether the walk
 * ends.
 */
#include "game/fight/skills/RoleTrigger.h"

#include "game/core/framework/Notify.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/fight/Directions.h"
#include "game/fight/Percent.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/skills/HitAttributes.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/fight/skills/events/SkillEvtTrap.h"
#include "game/player/CNetSys.h"

namespace {
// A trigger with the value 5 gives 1 << 5 = 32. E_none and values outside the enum give 0, which
// matches no mask. The scheme needs E_Count to be at most 64.
std::uint64_t BitOf(SGTriggerEnum trigger) {
    return trigger > SGTriggerEnum::E_none && trigger < SGTriggerEnum::E_Count ? std::uint64_t(1) << int(trigger) : 0;
}
}  // namespace

RoleTrigger::RoleTrigger(RoleBase& role) : m_role(role) {}

// ---- Loading

void RoleTrigger::LoadConditionSkillBuffs() {
    if (!m_role) return;
    for (const auto& entry : skillsBuffGroup) entry->loaded = false;
    if (m_role->isHero) LoadEquipment();
    // Reads the list and the triggerBuff groups that RoleSkill has prepared, so the skills must be
    // loaded first.
    for (const Ref<SkillInstance>& skill : m_role->m_roleSkill->GetUsedSkills())
        for (const Rec<ResGroupData>& group : skill->triggerBuff) Load(skill, group);
    Sweep();
}

void RoleTrigger::LoadEquipment() {
    // Each group of an affix has a line of its own, with its own value.
    auto loadAffix = [&](const SGKeyValue& line) {
        const Rec<ResGroupData> group = AppHelper::GetEquipBuffGroupCache(line.id, line.id2);
        if (!group || group->trigger == SGTriggerEnum::E_none) return;
        // The line's value is written into a clone, because the group from the cache is shared by
        // whoever looks it up.
        const Rec<ResGroupData> rolled = group->Clonenew();
        rolled->value = line.value;
        Load(nullptr, rolled);
    };
    for (const auto& slot : Net().GetCurrentRoleSlotListData()) {
        if (!slot->one || slot->one->id == 0) continue;
        for (const auto& line : slot->one->wash_attr) loadAffix(*line);
        for (const auto& line : slot->one->equip_attr) loadAffix(*line);
    }
}

void RoleTrigger::Load(Ref<SkillInstance> skill, const Rec<ResGroupData>& group) {
    // A reference to a skill that is gone reads as null, just like that of an equipment entry.
    // Comparing ofSkill as well keeps the two kinds apart.
    const auto same = std::ranges::find_if(skillsBuffGroup, [&](const Rec<BuffGroupTrigger>& entry) {
        return entry->ofSkill == bool(skill) && entry->skill == skill && entry->group->Compare(*group);
    });
    if (same != skillsBuffGroup.end())
        (*same)->loaded = true;
    else
        skillsBuffGroup.push_back(Rec<BuffGroupTrigger>::Make(BuffGroupTrigger{skill, bool(skill), group}));
}

// Only who has a use for them hears of deaths: each would otherwise call every monster of the map.
void RoleTrigger::Sweep() {
    std::erase_if(skillsBuffGroup, [](const Rec<BuffGroupTrigger>& entry) { return !entry->loaded; });
    triggerBits = 0;
    for (const auto& entry : skillsBuffGroup) triggerBits |= BitOf(entry->group->trigger);
    const bool listens = triggerBits & BitOf(SGTriggerEnum::E_dieTgt);
    // Stores the new state and compares it with the old one, so a reload that changes nothing
    // neither registers twice nor deregisters.
    if (std::exchange(listening, listens) == listens) return;
    if (!listens) return Notify::Event::Degister(this);
    // Passes on deaths in other camps only. No skill goes along, so IsDue turns down entries that
    // belong to a skill.
    Notify::Event::Register(RoleBase::dieEvent, this, [this](const NotifyRoleDie* death) {
        if (death && death->role && m_role && death->role->camp != m_role->camp) OnRoleTrigger(SGTriggerEnum::E_dieTgt);
    });
}

void RoleTrigger::Clean() {
    // With no entry marked as loaded, the sweep empties the table, clears the bits and ends the
    // listening.
    for (const auto& entry : skillsBuffGroup) entry->loaded = false;
    Sweep();
}

// ---- Firing

void RoleTrigger::OnRoleTrigger(SGTriggerEnum trigger, Ref<SkillInstance> skill, Ref<RoleBase> target,
                                HitAttributes* hit) {
    if (triggerBits & BitOf(trigger)) OnTrigger(trigger, {skill, target, hit, nullptr});
}

void RoleTrigger::OnRoleTrigger(SGTriggerEnum trigger, BuffBase& chainBuff) {
    if (triggerBits & BitOf(trigger)) OnTrigger(trigger, {chainBuff.castSkill, nullptr, nullptr, chainBuff});
}

// An effect may reload or empty the table. The walk then goes on behind the entry that fired, if that is still there.
void RoleTrigger::OnTrigger(SGTriggerEnum trigger, const Occasion& occasion) {
    for (std::size_t i = 0; i < skillsBuffGroup.size() && m_role; ++i) {
        if (skillsBuffGroup[i]->group->trigger != trigger || !IsDue(*skillsBuffGroup[i], occasion)) continue;
        // The copied reference keeps the entry alive even if its effect empties the table.
        const Rec<BuffGroupTrigger> entry = skillsBuffGroup[i];
        // The cool-down starts before the effect and counts even if Apply finds nothing to do. The
        // firing flag set below keeps the effect from setting off its own entry again, which
        // matters most when cd is 0.
        entry->record = Clock::Game() + entry->group->cd;
        bool last = true;
        entry->firing = true;
        Guard("trigger", [&] { last = Apply(entry->group, occasion); });
        entry->firing = false;
        if (last) return;
        // If entry 2 fired and its effect removed entry 0, it is now found at 1 and the walk goes
        // on at 2. If it is gone itself, find yields the end and the loop stops.
        i = std::size_t(std::ranges::find(skillsBuffGroup, entry) - skillsBuffGroup.begin());
    }
}

bool RoleTrigger::IsDue(const BuffGroupTrigger& entry, const Occasion& occasion) {
    const ResGroupData& group = *entry.group;
    if (entry.firing || (entry.ofSkill && (!occasion.skill || entry.skill != occasion.skill))) return false;
    // With a cd of 5, an entry that fired at 100 is due again from 105 on.
    if (group.cd > 0 && entry.record > Clock::Game()) return false;
    // The chance comes after the cool-down. Missing it does not start the cool-down, so the next
    // occasion may try again.
    if (!Reaches(group.rate) || group.id == 0) return false;
    return !occasion.skill || AppHelper::CheckImpactTags(occasion.skill->skillTag, group.impact_tags);
}

bool RoleTrigger::Apply(const Rec<ResGroupData>& group, const Occasion& occasion) {
    using enum SkillTargetTypeEnum;
    const auto& [skill, target, hit, chainBuff] = occasion;
    if (group->tgtType == E_EnemyPos) {
        // The trap goes to the role hit last according to m_roleTarget, not to the target of the
        // occasion. Without one the walk continues.
        const Ref<RoleBase> struck = m_role->m_roleTarget->hitTgt;
        if (struck) SkillEvtMgr::Instance().AddEvt(ObpoolMgr::Get<SkillEvtTrap>(), skill, m_role, struck->m_position);
        return bool(struck);
    }
    // Here the group's id names a skill that the role must own. The walk ends even if the cast is
    // refused.
    if (AppHelper::GetTriggerIdEnum(group->id) == TriggerIdEnum::E_TriggerSkill) {
        if (!target) return false;
        RoleSkill& skills = *m_role->m_roleSkill;
        skills.CastSkillTrigger(skills.GetSkillById(group->id), target->pivot,
                                UnitOf(target->m_position - m_role->m_position));
        return true;
    }
    if (target && group->tgtState != SGTriggerEnum::E_none && target->GetState() != int(group->tgtState)) return false;
    // The group is added to the attributes of the current hit and ends the walk, whether or not
    // there is a hit to add it to.
    if (group->tgtType == E_Attr) {
        if (hit && skill) hit->Add(*group, skill->skillTag);
        return true;
    }
    // Other target types have no receiver, nor has E_Enemy without a target; then no buff is
    // given.
    const Ref<RoleBase> receiver = group->tgtType == E_Enemy ? target : group->tgtType == E_Self ? m_role : nullptr;
    if (receiver) receiver->m_buffMgr->AddChainBuff(m_role, skill, group->id, group, chainBuff);
    return false;
}
