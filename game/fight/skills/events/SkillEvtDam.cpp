/*
 * Carries a hit from the search for targets to its last consequences. OnEndEvt rolls once for a
 * critical hit and sends each living target through Strike: dodge, triggers, buffs, damage, stun,
 * and what follows a wound or a kill. OnAttachDamage is also the way in for splash damage, which
 * skips the other steps. Triggers, buffs and wounds can take away the skill, the caster or the
 * target midway, so the steps ask again before they use them, and new steps must do the same.
 */
#include "game/fight/skills/events/SkillEvtDam.h"

#include <ranges>

#include "game/core/framework/CUility.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Calculator.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/fight/Directions.h"
#include "game/fight/Percent.h"
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/effects/FightSounds.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/looks/Flinch.h"
#include "game/fight/skills/Damage.h"
#include "game/fight/skills/HitAttributes.h"
#include "game/fight/skills/RoleTrigger.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/player/activities/YearMonster.h"

using enum SGTagEnum;
using Fired = SGTriggerEnum;

namespace {

constexpr int blockedText = 10263;
constexpr int slainText = 10264;
constexpr int missedText = 10268;
constexpr int spellMissedText = 10507;
constexpr Color missedColor{0, 1, 1, 1}, slainColor{1, 235 / 255.f, 4 / 255.f, 1};
constexpr std::uint32_t splashFx = 11102026;
constexpr float leastStunChance = 10;  // percent
constexpr float chillPerExcess = 2, shockPerExcess = 10;
constexpr std::int64_t slayMargin = 10;

const SGAttrInfo& AttrOf(const RoleBase& role) { return role.m_roleData->attrBase(); }

void ShowState(RoleBase& role, int text, Color color) {
    role.m_roleHurt->SetTextStateValue(E_RolePos::E_Body, color, GameItemHelper::GetPageValue(text), true);
}

}  // namespace

// ---- The course of a hit

void SkillEvtDam::OnCleanEvt() {
    evt = nullptr;
    hitTargets.clear();
    // A laser's tick sets no rate and relies on the 1 that is left here.
    damRate = 1;
}

bool SkillEvtDam::HasTag(SGTagEnum tag) const { return skill && skill->HasTag(tag); }

void SkillEvtDam::Trigger(SGTriggerEnum trigger, RoleBase& target, HitAttributes* attributes) {
    // The test here lets callers fire several triggers in a row, although any of them may end the
    // skill or the caster.
    if (!IsOrphaned()) m_role->m_roleTrigger->OnRoleTrigger(trigger, skill, target, attributes);
}

void SkillEvtDam::GetTargets() {
    // A hit without a record, such as a laser's tick, must bring its targets along.
    if (evt) RoleManager::GetskillTarget(hitTargets, m_role->camp, evt->rangeData, pos, dir);
}

void SkillEvtDam::OnEndEvt() {
    // Targets given beforehand are kept and not searched again.
    if (hitTargets.empty()) GetTargets();
    if (hitTargets.empty()) return;
    const Rec<CAttr> attributes = skill->cattr;  // outlasts the skill
    // One roll holds for all targets and for the splash. A forced critical hit needs no roll.
    isCrit = m_role->m_roleHurt->roleOne.mustcrit || Beats(attributes->data.crit);
    // Tested anew for each target, because striking one may kill the next or remove the caster.
    for (const Ref<RoleBase>& target : hitTargets)
        if (target && !target->mIsDead && !IsOrphaned()) Strike(*target);
    if (!IsOrphaned()) OnHurtSputtering(attributes->data);
}

void SkillEvtDam::Strike(RoleBase& target) {
    float rate = damRate * skill->exhurt;
    if (const Ref<BuffBase> mark = target.m_buffMgr->GetBuff(BuffId::mark)) rate *= Plus(mark->buffValue);
    // A dodged hit ends here: no triggers, no buffs, no damage.
    if (!OnCheckTargetAim(target, skill->attr())) return;
    // Made anew for each target, so what the triggers do to it does not reach the next one.
    // GetFinal is asked only after OnHit, whose triggers are handed these attributes.
    HitAttributes attributes(skill->cattr);
    OnHitTrigger(target);
    OnHit(target, attributes);
    const SGAttrInfo& attr = attributes.GetFinal();
    // Comes before immunity and blocking are asked, so a hit that does no damage can still leave
    // its buffs.
    OnAttachBuff(target, attr);
    const float hpTaken = OnAttachDamage(target, rate, attr);
    OnHurtDizzy(target, hpTaken, attr);
    if (!IsOrphaned()) OnHurtBehind(target, hpTaken, attr);
}

bool SkillEvtDam::OnCheckTargetAim(RoleBase& target, const SGAttrInfo& attr) {
    // Only targets of other casters can dodge; a hero's hits need no roll.
    if (m_role->isHero) return true;
    // The two rolls run opposite ways: an attack misses when its aim roll fails, a spell when the
    // target's evasion roll succeeds. A skill with both tags has to pass both.
    if (HasTag(E_TagAtk) && !RoleData::IsAtkCantBeAvioded(attr) &&
        !Beats(Calculator::CalAimRate(attr.aim, AttrOf(target).miss))) {
        ShowState(target, missedText, missedColor);
        return false;
    }
    if (HasTag(E_TagSpell) && !RoleData::IsmAtkCantBeAvioded(attr) && Beats(AttrOf(target).matkmissRate)) {
        target.m_roleHurt->SetTextValue(E_RolePos::E_Body, ETextType::E_State,
                                        GameItemHelper::GetPageValue(spellMissedText), true);
        return false;
    }
    return true;
}

void SkillEvtDam::OnHitTrigger(RoleBase& target) {
    skill->TriggerskillEvts(evt.Get(), SkillTriggerEnum::E_TriggerHit, target.m_position, dir, target);
}

void SkillEvtDam::OnHit(RoleBase& target, HitAttributes& attributes) {
    if (!isCrit) return;
    // Used up by the first critical hit that lands; if every target dodges, it stays for the next
    // blow. It is cleared before the trigger, so that the trigger's own changes to it last.
    m_role->m_roleHurt->roleOne.mustcrit = false;
    Trigger(Fired::E_critTgt, target, &attributes);
}

void SkillEvtDam::OnAttachBuff(RoleBase& target, const SGAttrInfo& attr) {
    if (IsOrphaned()) return;
    // The skill's own buffs need no roll, unlike those of `hurtBuff` below.
    for (const auto& [id, value] : skill->resData->buff_group) target.m_buffMgr->AddBuff(m_role, skill, id, value);
    if (target.mIsDead) return;
    // Goes by index, with the size read each time and the entry copied, because a buff may end the
    // skill or change the list.
    for (std::size_t i = 0; !IsOrphaned() && i < skill->hurtBuff.size(); ++i) {
        const Rec<ResGroupData> group = skill->hurtBuff[i];
        float rate = group->rate;
        // Bleeding alone is made likelier, by the caster's and the skill's chance together.
        if (group->id == BuffId::bleeding) rate *= Plus(AttrOf(*m_role).bloodRatePt + attr.bloodRatePt);
        if (Reaches(rate)) target.m_buffMgr->AddBuff(m_role, skill, group);
    }
}

// ---- The damage

float SkillEvtDam::OnAttachDamage(RoleBase& target, float rate, const SGAttrInfo& attr) {
    // The order matters: an immune target makes no roll to block, so it shows no text and fires no
    // block trigger.
    if (IsOrphaned() || target.mIsDead || IsImmune(target) || Blocks(target)) return 0;
    // Applies only to a hero, on maps that grant it.
    if (m_role->isHero && MapKind::Current().levelBonus) rate *= CalLevelBonus(m_role->level - target.level);
    if (rate == 0) return 0;
    ShowHit(target);
    // An execution replaces the ordinary blow: no elements, no reflection, no stealing and no
    // count for the combo.
    if (IsSlain(attr, AttrOf(target), target.m_roleData->hpRate())) return Slay(target);

    const Blow blow{.rate = rate,
                    .crit = isCrit,
                    .doubled = attr.doubleHurtRatePt > 0 && Beats(attr.doubleHurtRatePt),
                    .tripled = attr.tripleHurtRatePt > 0 && Beats(attr.tripleHurtRatePt),
                    .targetBleeds = target.HasBloodingBuff(),
                    .targetParalysed = target.HasPalsyBuff(),
                    .distance = GroundDistance(target.m_position, m_role->m_position),
                    .skillDist = skill->skilldist};
    const Damage damage = CalDamage(attr, AttrOf(target), blow);
    const auto hpTaken = target.m_roleHurt->OnHurt(damage.physical, 0, damage.elemental, damage.dark, skill, isCrit);
    // A caster who hurts himself gets no elemental buffs from it.
    if (m_role != &target) AttachElements(target, damage, attr);
    Reflect(target, damage, attr);
    // Asked again, since the wound or the reflected damage may have removed the caster.
    if (m_role) {
        Steal(damage, attr);
        ++m_role->combo;
    }
    return float(hpTaken);
}

bool SkillEvtDam::IsImmune(const RoleBase& target) const {
    const SGAttrInfo& of = AttrOf(target);
    // A buff skill does no damage here, whoever the target is.
    return skill->IsBuffSkill() || target.m_roleHurt->IsImmuneHurt() || (of.atkImmune >= 1 && HasTag(E_TagAtk)) ||
           (of.matkImmune >= 1 && HasTag(E_TagSpell)) || (of.bowImmune >= 1 && HasTag(E_TagBow));
}

bool SkillEvtDam::Blocks(RoleBase& target) {
    // The spell roll is made only if the attack roll did not block.
    if (HasTag(E_TagAtk) && Beats(AttrOf(target).atkBlock))
        ShowState(target, blockedText, AppHelper::DamColor);
    else if (HasTag(E_TagSpell) && Beats(AttrOf(target).matkBlock))
        ShowState(target, blockedText, AppHelper::mDamColor);
    else
        return false;
    target.m_roleTrigger->OnRoleTrigger(Fired::E_getBlock);
    return true;
}

void SkillEvtDam::ShowHit(RoleBase& target) {
    // The flinch, the sounds and the effects are for show, so a hit nobody watches skips them all.
    if (!Flinch::IsWatched(target)) return;
    Flinch::Hit(target, m_role->m_position, isCrit);
    if (isCrit) FightSounds::Play(FightSounds::critical, target.m_position);
    const bool yearMonster = target.monsterBornType == MonsterBornEnum::E_MonsterBornYear;
    for (const ResData& res : skill->resData->hit_res) {
        if (res.fx == 0) continue;
        const std::uint32_t fx = yearMonster ? YearMonster::yearBossBehitFx : res.fx;
        // A critical hit has its own sound above, so the row's clip is silenced.
        PlayEffect({.fx = fx, .clip = isCrit ? 0 : res.clip, .size = target.scale, .follows = true}, nullptr, target,
                   target.m_position, target.m_forward);
    }
}

float SkillEvtDam::Slay(RoleBase& target) {
    const RoleData& data = *target.m_roleData;
    // Rounded up: a float that lost the last digits of a large life would leave him standing.
    const auto life = double(data.HP) + double(data.mShield) + slayMargin;
    // For a sum of 16777217 the nearest float is 16777216, which is too small, so the next one up,
    // 16777218, is dealt.
    const float damage = float(life) < life ? std::nextafter(float(life), INFINITY) : float(life);
    target.m_roleHurt->OnHurt(0, 0, 0, damage, skill, false);
    // The blow may have destroyed the target, and then there is nothing left to show the text on.
    if (!target.IsDestroyed) ShowState(target, slainText, slainColor);
    return damage;
}

// The caster's chances and the skill's add up. Chill and shock come without a skill, so they keep their rows' numbers.
void SkillEvtDam::AttachElements(RoleBase& target, const Damage& damage, const SGAttrInfo& attr) {
    BuffManager& buffs = *target.m_buffMgr;
    // Asked before each buff, since the one before may have killed the target or removed the
    // caster. It has to stand first in each condition, because `rolls` reads the caster.
    auto standing = [&] { return !target.mIsDead && m_role; };
    auto rolls = [&](float SGAttrInfo::*chance) { return Beats(AttrOf(*m_role).*chance + attr.*chance); };

    // Bleeding and freezing need only their roll. Burning, chill and shock also need damage of
    // their element, and a critical hit makes burning and shock certain.
    if (standing() && rolls(&SGAttrInfo::bloodRatePt)) buffs.AddTabBuff(m_role, skill, BuffId::bleeding);
    if (standing() && damage.fire > 0 && (isCrit || rolls(&SGAttrInfo::fireRatePt)))
        buffs.AddTabBuff(m_role, skill, BuffId::burning);
    if (standing() && damage.ice > 0) {
        const float excess = CalChillExcess(attr, AttrOf(target), damage.ice);
        // An excess of 15 gives a chill of 30.
        if (excess > 0) buffs.AddHeroBuff(BuffId::iceSlow, excess * chillPerExcess);
    }
    if (standing() && rolls(&SGAttrInfo::frozenRatePt)) buffs.AddTabBuff(m_role, skill, BuffId::frozen);
    if (standing() && damage.lightning > 0) {
        const float excess = CalShockExcess(attr, AttrOf(target), damage.lightning);
        if (isCrit || rolls(&SGAttrInfo::lightningRatePt) || excess > 0)
            buffs.AddHeroBuff(BuffId::lightning, std::max(0.f, excess * shockPerExcess));
    }
}

void SkillEvtDam::Reflect(const RoleBase& target, const Damage& damage, const SGAttrInfo& attr) {
    // In percent: 200 physical damage at 15 returns 30. It goes straight to OnHurt, so none of the
    // steps of OnAttachDamage follow from it here.
    const float physical = AttrOf(target).damReflectPt, elemental = AttrOf(target).eleDamReflectPt;
    if (m_role && physical > 0 && !RoleData::IsImmuneReflectDam(attr))
        m_role->m_roleHurt->OnHurt(damage.physical * physical * 0.01f, 0, 0, 0, skill, false);
    // The caster is asked for again, because the physical part may have finished him.
    if (m_role && elemental > 0 && !RoleData::IsImmuneReflecteleDam(attr))
        m_role->m_roleHurt->OnHurt(0, damage.elemental * elemental * 0.01f, 0, 0, skill, false);
}

void SkillEvtDam::Steal(const Damage& damage, const SGAttrInfo& attr) {
    RoleData& caster = *m_role->m_roleData;
    // A pool that is not full may fill; at exactly full it needs the attribute, and above that
    // nothing is added.
    auto allowed = [](float filled, float evenWhenFull) { return filled < 1 || (filled == 1 && evenWhenFull > 0); };
    if (allowed(caster.canUseHpRate(), attr.stillSuckByHpfull))
        caster.SetHpPool(caster.hpPool() + CalHpSteal(caster.attrBase(), damage));
    if (allowed(caster.canUseMpRate(), attr.stillSuckByMpfull))
        caster.SetMpPool(
            int(CUility::ClampLong(caster.mpPool() + CalMpSteal(caster.attrBase(), damage), 0, INT32_MAX)));
}

void SkillEvtDam::OnHurtDizzy(RoleBase& target, float hpTaken, const SGAttrInfo& attr) {
    if (target.mIsDead || hpTaken <= 0 || IsOrphaned()) return;
    const float chance = CalStunChance(attr, AttrOf(target), hpTaken);
    // A chance of 10 or less never stuns; one of 25 does so about one time in four.
    if (chance > leastStunChance && chance > Random::Range(0.f, 100.f))
        target.m_buffMgr->AddTabBuff(m_role, skill, BuffId::dizzy);
}

// ---- Weapons and spells

void SkillEvtDamHit::OnHit(RoleBase& target, HitAttributes& attributes) {
    // Read before a trigger can change the count or end the skill. True for the casts 3, 6, 9 and
    // so on, and also for a count of 0.
    const bool thirdCast = skill->skillCastNum % 3 == 0;
    m_role->m_roleTarget->hitTgt = target;
    SkillEvtDam::OnHit(target, attributes);
    // These triggers get the attributes while Strike has not yet asked for the final ones, so they
    // can still act on this very hit.
    Trigger(Fired::E_hitTgt, target, &attributes);
    target.m_roleTrigger->OnRoleTrigger(Fired::E_beHit);
    if (isCrit && HasTag(E_TagAtk)) {
        Trigger(Fired::E_critAtkTgt, target, &attributes);
        if (HasTag(E_TagMelee)) Trigger(Fired::E_critMeleeAtkTgt, target, &attributes);
    }
    if (thirdCast) Trigger(Fired::E_cast3rd, target, &attributes);
}

void SkillEvtDamHit::OnHurtBehind(RoleBase& target, float hpTaken, const SGAttrInfo& attr) {
    RoleBase& caster = *m_role;
    if (hpTaken > 0) {
        if (attr.hitTohp > 0 && !caster.mIsDead)
            caster.m_roleHurt->HpAdd(attr.hitTohp * AttrOf(caster).hpReplyRatePt * 0.01f, false);
        if (attr.hitTomp > 0) caster.m_roleHurt->MpAdd(attr.hitTomp * AttrOf(caster).mpReplyRatePt * 0.01f, false);
        Trigger(Fired::E_hurtTgt, target);
        target.m_roleTrigger->OnRoleTrigger(Fired::E_beHurt);
    }
    // Outside the test for damage taken, so a target that died of a buff or a trigger during this
    // hit counts as killed too.
    if (!target.mIsDead) return;
    Trigger(Fired::E_killTgt, target);
    if (HasTag(E_TagMelee)) Trigger(Fired::E_meleeKillTgt, target);
    if (target.IsBoss())
        PlayEffect({.fx = AppHelper::BossOverFx, .clip = AppHelper::BossOverClip, .size = target.scale}, skill, m_role,
                   target.m_position, {0, 0, 1});
}

void SkillEvtDamHitFly::OnHit(RoleBase& target, HitAttributes& attributes) {
    SkillEvtDamHit::OnHit(target, attributes);
    // Fired without the attributes, so it has no way to alter this hit.
    Trigger(Fired::E_flyHit, target);
}

void SkillEvtDamStrike::GetTargets() {
    // Replaces the search by the record's range: the number of targets comes from the skill's
    // attributes.
    m_role->m_roleTarget->GetStrikeTargets(hitTargets, skill->attr().strikeTargetCount, skill->SkillPos,
                                           skill->skilldist, skill->skilldist);
}

void SkillEvtDamStrike::OnHurtSputtering(const SGAttrInfo& attr) {
    if (attr.sputteringDam <= 0 || !HasTag(E_TagStrike)) return;
    for (const Ref<RoleBase>& struck : hitTargets) {
        if (!struck || IsOrphaned()) return;
        const Vec3 center = struck->m_position;
        PlayEffect({.fx = splashFx, .size = attr.sputteringRange}, skill, m_role, center, {0, 0, 1});
        splashed.clear();
        RoleManager::GetCircleTargets(splashed, m_role->camp, center, attr.sputteringRange, {&struck, 1});
        // A splash of 50 does half a hit, without the hit's own rate or the target's mark. The
        // direct call means no dodge, no hit or kill triggers and no stun, but immunity, blocking,
        // elements, reflection and stealing apply as usual.
        for (const Ref<RoleBase>& neighbour : std::views::reverse(splashed))
            if (neighbour) OnAttachDamage(*neighbour, attr.sputteringDam * 0.01f, attr);
    }
}
