/*
 * Uses up a trap's firings one by one, and lays a trap where somebody stepped.
 */
#include "game/fight/skills/events/SkillEvtTrap.h"

#include "engine/base/Clock.h"
#include "game/fight/skills/events/SkillEvtMgr.h"

void SkillEvtTrap::OnUpdateImp(float) {
    if (Clock::Game() < fireTime || trapDamTimes < 1) return;
    --trapDamTimes;
    // Counted from the due time, so late frames cause no drift.
    fireTime += intervalTime;
}

void SkillEvtTrapTouch::OnEndEvt() {
    if (!mTrapTarget.empty()) SkillEvtMgr::Instance().AddEvt(ObpoolMgr::Get<SkillEvtTrap>(), skill, m_role, trapPos);
}
