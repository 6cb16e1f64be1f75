/*
 * Steps the phases of a cast on the game clock and plays their effects, clip and events.
 * UpdatePhase waits out the delay, runs OnStart, calls OnUpdate until the duration has passed, and
 * closes with OnEnd. InitPhase has to come first, since OnInit may read the skill and replace the
 * duration.
 */
#include "game/fight/skills/AttackPhase.h"

#include <ranges>

#include "game/core/rules/CNav.h"
#include "game/fight/Directions.h"
#include "game/fight/effects/EffectEvents.h"
#include "game/fight/roles/RoleParts.h"
#include "game/fight/roles/looks/PlainBlow.h"
#include "game/fight/skills/SkillInstance.h"

// isTrigger must be set before this call, because AttackHitPhase::OnInit reads it. OnInit comes
// last so that a kind can replace the skill's duration with its own.
void AttackPhase::InitPhase(Ref<SkillInstance> castSkill, Ref<RoleBase> role, float delay) {
    skill = castSkill;
    m_role = role;
    mDelay = delay;
    mInitTime = Clock::Game();
    duration = skill->duration;
    OnInit();
}

void AttackPhase::ClearPool() {
    skill = nullptr;
    isTrigger = interrupted = mIsStart = false;
    ObpoolBase::ClearPool();
}

bool AttackPhase::UpdatePhase() {
    if (!skill || !m_role || (interrupted && skill->IsInterrupted)) return false;
    // Reads empty once the phase is back in its pool, which a cast ended inside OnUpdate can
    // cause.
    const Ref<AttackPhase> self = this;
    const double now = Clock::Game();
    updateTime = float(now - mInitTime);
    if (mDelay > updateTime) return true;
    if (duration > 0) {
        if (!std::exchange(mIsStart, true)) {
            mStartTime = now;
            OnStart();
        }
        loopTime = float(now - mStartTime);
        OnUpdate();
        if (!self) return false;
        // Compared after OnUpdate, as Resetloop moves mStartTime. With a start at 10 and a
        // duration of 1, a step at 11.3 ends the phase, unless OnUpdate has just begun a new
        // round.
        if (now <= mStartTime + duration) return true;
    }
    if (mIsStart) OnEnd();
    return false;
}

void AttackPhase::Resetloop() { mStartTime = Clock::Game(); }

void AttackPhase::Conjure(float effectSeconds) {
    const ResSkillData& record = *skill->resData;
    for (const ResData& res : record.conjure_res) {
        Effect effect = Effect::Of(res, skill->skilldist, effectSeconds);
        effect.loops = record.data.is_loop;
        PlayEffect(effect, skill, m_role, m_role->m_position, m_role->m_forward);
    }
    if (isTrigger || skill->isTrigger || record.animation.empty()) return;
    const PlainBlow* blow = PlainBlow::Of(*skill);
    SkillEvtAnim::Play(blow ? blow->animation : record.animation, *skill);
}

void AttackPhase::PlayFireEffects() {
    for (const ResData& res : skill->resData->fire_res)
        PlayEffect(Effect::Of(res), skill, m_role, m_role->m_position, m_role->m_forward);
}

void AttackHitPhase::OnInit() {
    // loopTime is 0 in the step that starts the phase and OnUpdate compares strictly, so even a
    // triggered cast fires in a later step.
    fireTime = isTrigger ? 0 : skill->fireTime;
    fire_num = 0;
}

void AttackHitPhase::OnStart() { Conjure(skill->duration); }

void AttackHitPhase::OnUpdate() {
    if (skill->Getevtlist(SkillTriggerEnum::E_TriggerNone).empty()) return;
    const bool loops = skill->resData->data.is_loop && skill->Isusing;
    if (loopTime > fireTime && fire_num < skill->resData->fire_count) {
        Fire();
        // Adding the interval to the due time keeps the rhythm: due at 0.2 with an interval of
        // 0.1, a step at 0.45 fires and sets 0.3, so the next step fires again.
        fireTime += skill->fireInterval;
        if (!loops) ++fire_num;
    }
    if (loops && duration <= loopTime && skill->isAuto() && skill->CheckCost()) BeginNextRound();
}

void AttackHitPhase::Fire() {
    PlayFireEffects();
    for (const Rec<EvtBaseData>& record : std::views::reverse(skill->Getevtlist(SkillTriggerEnum::E_TriggerNone))) {
        if (isTrigger)
            skill->CastskillTrigger(record, pos_trigger, dir_trigger, 0);
        else
            skill->Castskill(record, 0);
    }
}

void AttackHitPhase::BeginNextRound() {
    const Ref<AttackPhase> self = this;
    Resetloop();
    skill->SkillCost();
    if (!self || !skill) return;
    skill->ReBuildSkillTimes();
    fire_num = 0;
    fireTime = skill->fireInterval;
}

void AttackStartPhase::OnStart() {
    const float warning = skill->resData->indica.duration;
    // OnStart runs before the end test, so the longer time counts at once: 1 second with a warning
    // of 0.5 lasts 1.5.
    duration += warning;
    // The hand-over adds a record's own delay once more.
    for (const Rec<EvtBaseData>& record : std::views::reverse(skill->Getevtlist(SkillTriggerEnum::E_TriggerNone)))
        skill->Castskill(record, warning + skill->fireTime + record->evtBase.delay);
}

void AttackStartPhase::OnUpdate() {
    const float warning = skill->resData->indica.duration;
    // The time is tested first, so the flag stays unset until the moment has come, and the effects
    // play once.
    if (updateTime >= warning && !std::exchange(is_indica_over, true)) Conjure(-1);
    if (updateTime >= warning + skill->fireTime && !std::exchange(is_fire_over, true)) PlayFireEffects();
}

void AttackApproachPhase::OnStart() {
    m_role->m_roleMove->SetEnable(false);
    carrying = true;
    flashPoint = beginPoint = m_role->m_position;
    const Ref<RoleBase> target = m_role->m_roleTarget->GetCircleRandomTarget(beginPoint, skill->skilldist);
    if (!target) return;
    flashPoint = CNav::GetReachPosition(target->m_position, target->m_position + AnyDirection() * target->radiu, 0);
    m_role->LookAtPoint(target->m_position);
    SkillEvtAnim::Play("dash", *skill);
}

void AttackApproachPhase::OnUpdate() {
    m_role->SetPosition(glm::mix(beginPoint, flashPoint, std::min(loopTime / duration, 1.f)));
}

void AttackApproachPhase::OnEnd() {
    m_role->SetPosition(flashPoint);
    Land();
}

void AttackApproachPhase::Land() {
    // OnEnd and ClearPool both come here; the flag lets the mover resume once per dash.
    if (std::exchange(carrying, false) && m_role) m_role->m_roleMove->Resume();
}

// An interrupted phase has no end step.
void AttackApproachPhase::ClearPool() {
    Land();
    AttackPhase::ClearPool();
}
