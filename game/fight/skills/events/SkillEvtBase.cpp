/*
 * Drives a timed event through its steps. InitEvt notes the time and what the event was given,
 * Update compares game time with delay and duration and calls the hooks, and ClearPool resets it
 * for reuse. Time is read from the clock, not summed from `deltaTime`.
 */
#include "game/fight/skills/events/SkillEvtBase.h"

#include "engine/base/Clock.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

void SkillEvtBase::InitEvt(Ref<SkillInstance> owner, Ref<RoleBase> role, float delay) {
    skill = owner;
    m_role = role;
    // Noted so that IsOrphaned can tell a lost skill or role from one it never had.
    hadSkill = canInterrupt = bool(owner);
    hadRole = bool(role);
    mInitTime = Clock::Game();
    m_fDelayTime = delay;
    OnInitEvt();
}

bool SkillEvtBase::CheckPause() const {
    if (IsOrphaned() || (canInterrupt && skill && skill->IsInterrupted)) return true;
    return DropsOnPause() && RoleManager::IsGamePause();
}

bool SkillEvtBase::Update(float deltaTime) {
    if (CheckPause()) return false;
    OnPass(deltaTime);
    const double now = Clock::Game();
    flowTime = float(now - mInitTime);
    if (flowTime < m_fDelayTime) return true;
    if (!mIsStart) {
        OnStartEvt();
        m_fBeginTime = now;
        mIsStart = true;
        return true;
    }
    updateTime = float(now - m_fBeginTime);
    OnUpdateImp(deltaTime);
    // Tested after the hook, so OnLoop or a changed duration counts in this pass.
    if (updateTime < duration) return true;
    OnEndEvt();
    return false;
}

void SkillEvtBase::EndEvt() {
    const Ref<SkillEvtBase> self = this;
    if (mIsStart && !IsOrphaned()) OnEndEvt();
    SkillEvtMgr::Instance().Drop(self);
}

void SkillEvtBase::OnLoop() {
    m_fBeginTime = Clock::Game();
    updateTime = 0;
}

void SkillEvtBase::ClearPool() {
    OnCleanEvt();
    skill = nullptr;
    m_role = nullptr;
    duration = m_fDelayTime = flowTime = updateTime = 0;
    mIsStart = false;
    ObpoolBase::ClearPool();
}
