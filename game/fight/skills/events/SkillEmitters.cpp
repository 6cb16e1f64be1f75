/*
 * Turns a record of a skill into the events that carry it out. For picks the emitter by the
 * record's type, and OnInitEvt may lay out marks, which OnPass turns with the aim while the delay
 * runs. Hits and moves are then created in the start step, but projectiles only in the end step,
 * one pass later. `pos` and `dir` are shared by marks and results, so what is created goes where
 * the marks last pointed.
 */
#include "game/fight/skills/events/SkillEmitters.h"

#include "engine/base/Random.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CUtils.h"
#include "game/fight/effects/Effects.h"
#include "game/fight/effects/Indicators.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/looks/PlainBlow.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/FlightKinds.h"
#include "game/fight/skills/events/SkillEvtDam.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/fight/skills/events/SkillEvtTravel.h"

namespace {

constexpr float longestBlink = 0.01f;  // seconds: a travel up to this is made at once

Ref<SkillEvtDam> TakeHit(const SkillInstance& skill, const EvtHitData& hit) {
    // Only a skill with the hit tag gets the kinds that fire hit and kill triggers. The strike tag
    // is read from the record and counts only within such a skill.
    if (!skill.HasTag(SGTagEnum::E_TagHit)) return ObpoolMgr::Get<SkillEvtDam>();
    if (hit.taglist.Contains(int(SGTagEnum::E_TagStrike))) return ObpoolMgr::Get<SkillEvtDamStrike>();
    return ObpoolMgr::Get<SkillEvtDamHit>();
}

}  // namespace

// Returns nothing for a record of another type, so callers must test it. The record is set here,
// before the emitter is added, because OnInitEvt already reads it.
Ref<SkillEmitter> SkillEmitter::For(const Rec<EvtBaseData>& record, Ref<RoleBase> exceptTarget) {
    Ref<SkillEmitter> emitter;
    if (dynamic_cast<EvtHitData*>(record.Get()))
        emitter = ObpoolMgr::Get<SkillDamEmitter>();
    else if (dynamic_cast<EvtFlyData*>(record.Get()))
        emitter = ObpoolMgr::Get<SkillFlyEmitter>();
    else if (dynamic_cast<EvtTravelData*>(record.Get()))
        emitter = ObpoolMgr::Get<SkillTravelEmitter>();
    else
        return nullptr;
    emitter->record = record;
    emitter->exceptTarget = exceptTarget;
    return emitter;
}

void SkillEmitter::OnInitEvt() {
    // A record that waits for a trigger shows no marks.
    if (skill->resData->indica.show && record->trigger == SkillTriggerEnum::E_TriggerNone) ShowIndicators();
}

void SkillEmitter::ShowIndicators() {
    // The marks follow the aim until the record's own delay begins: of 1.5 s in all with 0.5 s of
    // its own, they turn for 1 s and then stand still.
    indicator_follow_duration = m_fDelayTime - record->evtBase.delay;
    AddIndicator(record->rangeData._range, dir);
}

void SkillEmitter::AddIndicator(float range, Vec3 direction) {
    const Ref<SkillEvtIndicator> indicator = ObpoolMgr::Get<SkillEvtIndicator>();
    indicator->shape = {record->rangeData.rangenum, range, record->rangeData._angle};
    // The mark lasts as long as the emitter waits, so it goes out when the blow comes.
    indicator->lastTime = m_fDelayTime;
    indicators.push_back(indicator);
    SkillEvtMgr::Instance().AddEvt(indicator, skill, m_role, pos, direction);
}

void SkillEmitter::OnPass(float) {
    // Update calls this before it renews `flowTime`, which therefore still holds the time of the
    // last pass.
    if (!indicators.empty() && skill->resData->indica.islock && flowTime <= indicator_follow_duration) FollowAim();
}

void SkillEmitter::FollowAim() {
    skill->Updatedir();
    // The emitter's own place and direction change too, even if the mark is gone, so OnStartEvt
    // acts at the aim last followed. One mark is enough here, since the plain ShowIndicators adds
    // just one.
    pos = skill->Getpos(*record, pos);
    dir = skill->Getdir(*record, dir);
    if (const Ref<SkillEvtIndicator> indicator = indicators.front()) {
        indicator->dir = dir;
        indicator->pos = pos;
    }
}

// Marks that are left here warn of something that will not come.
void SkillEmitter::OnCleanEvt() {
    // After a regular end the list is already empty; only an emitter that was dropped still has
    // marks to take away.
    for (const Ref<SkillEvtIndicator>& indicator : indicators) SkillEvtMgr::Instance().Drop(indicator);
    indicators.clear();
    record = nullptr;
}

void SkillDamEmitter::OnStartEvt() {
    const auto& hit = static_cast<const EvtHitData&>(*record);
    Effect effect = Effect::Of(hit.resData, hit.rangeData._range, hit.data.duration);
    if (const PlainBlow* blow = PlainBlow::Of(*skill)) effect.fx = blow->fx, effect.clip = blow->sound;
    PlayEffect(effect, skill, m_role, pos, dir);
    // The effect plays once, the hits repeat: with a delay of 0.2, an interval of 0.3 and three
    // loops they come after 0.2, 0.5 and 0.8 s. Each looks for its targets when it strikes, not
    // now.
    for (int i = 0; i < hit.loop_num; ++i) {
        const Ref<SkillEvtDam> damage = TakeHit(*skill, hit);
        damage->evt = record;
        damage->damRate = hit.rate;
        SkillEvtMgr::Instance().AddEvt(damage, skill, m_role, pos, dir,
                                       hit.data.delay + float(i) * hit.data.loop_interval);
    }
}

void SkillTravelEmitter::OnStartEvt() {
    const auto travel = std::static_pointer_cast<EvtTravelData>(record.Shared());
    Effect effect = Effect::Of(travel->resData, travel->rangeData._range, travel->_duration);
    effect.scales = true;
    PlayEffect(effect, skill, m_role, pos, dir);
    Ref<SkillEvtTravel> move;
    if (travel->data.duration <= longestBlink)
        move = ObpoolMgr::Get<SkillEvtFlush>();
    else
        move = ObpoolMgr::Get<SkillEvtTravel>();
    move->evtTravel = travel;
    SkillEvtMgr::Instance().AddEvt(move, skill, m_role, pos, dir, travel->evtBase.delay);
}

void SkillFlyEmitter::OnInitEvt() {
    // Must come before the base call, which may reach ShowIndicators and switch this on again.
    // Shots without marks thus survive an interruption of their skill, while announced ones are
    // dropped with it.
    canInterrupt = false;
    SkillEmitter::OnInitEvt();
}

void SkillFlyEmitter::ShowIndicators() {
    canInterrupt = true;
    indicator_follow_duration = m_fDelayTime - skill->fireTime;
    // The directions stay in `dirlist`, one mark to each, and are used again for the shots.
    GetflyDirs();
    for (Vec3 direction : dirlist) AddIndicator(evtfly()._fly_max, direction);
}

void SkillFlyEmitter::FollowAim() {
    // Without a target the marks keep the direction they have. `pos` is left alone in either case.
    if (!m_role->m_roleTarget->targetRole) return;
    skill->Updatedir();
    dir = skill->Getdir(*record, dir);
    GetflyDirs();
    for (std::size_t i = 0; i < std::min(indicators.size(), dirlist.size()); ++i)
        if (indicators[i]) indicators[i]->dir = dirlist[i];
}

void SkillFlyEmitter::GetflyDirs() {
    const EvtFlyData& fly = evtfly();
    // One correction is drawn for the whole fan, not one for each projectile.
    const float spread = Random::Range(fly.fly_dirCorrect_min, fly.fly_dirCorrect_max);
    dirlist.clear();
    CUtils::GetCastDirList(dirlist, dir, fly._fly_num, spread, float(fly.data.fly_step));
}

SkillFlyEnum SkillFlyEmitter::ConvertFlyEnum() const {
    // The homing assist overrides whatever kind the record asks for.
    const bool homes = skill->HasTag(SGTagEnum::E_TagTransformLock) && skill->HasAssist(AppHelper::lockAssitSkilll);
    return homes ? SkillFlyEnum::E_FlyLock : evtfly().fly_enum;
}

void SkillFlyEmitter::OnEndEvt() {
    SkillEmitter::OnEndEvt();
    // Drawing anew after marks were shown could change the random spread and send the shots beside
    // them.
    if (dirlist.empty()) GetflyDirs();
    for (int i = 0; i < int(dirlist.size()); ++i) {
        const Ref<SkillEvtFly> shot = TakeProjectile(ConvertFlyEnum());
        // The kind is the same for the whole fan, so if one shot cannot be made, neither can the
        // rest.
        if (!shot) return;
        shot->evtfly = std::static_pointer_cast<EvtFlyData>(record.Shared());
        shot->fly_i = i;
        shot->exceptTarget = exceptTarget;
        shot->flyEndpos = skill->SkillPos;
        SkillEvtMgr::Instance().AddEvt(shot, skill, m_role, pos, dirlist[std::size_t(i)]);
    }
}

void SkillFlyEmitter::OnCleanEvt() {
    // A reused emitter would otherwise take these directions for its own and not aim.
    dirlist.clear();
    SkillEmitter::OnCleanEvt();
}
