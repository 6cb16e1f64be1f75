/*
 * Advances the live skill events once per pass, newest first, and returns those that have ended to
 * the pool. An entry whose event was returned turns null and is erased after the pass, so indices
 * stay valid while events add or drop others.
 */
#include "game/fight/skills/events/SkillEvtMgr.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtBase.h"

SkillEvtMgr& SkillEvtMgr::Instance() {
    static SkillEvtMgr instance;
    return instance;
}

void SkillEvtMgr::AddEvt(Ref<SkillEvtBase> evt, Ref<SkillInstance> skill, Ref<RoleBase> role, Vec3 pos, Vec3 dir,
                         float delay) {
    updateEvtLst.push_back(evt);
    // Both are set before InitEvt, so that they are in place when it runs.
    evt->pos = pos;
    evt->dir = dir;
    evt->InitEvt(skill, role, delay);
}

// The list only grows during the pass, so its indices hold whatever a step does.
void SkillEvtMgr::Update() {
    const float deltaTime = float(Clock::Game() - m_fTimer);
    for (std::size_t i = updateEvtLst.size(); i-- > 0;) {
        const Ref<SkillEvtBase> evt = updateEvtLst[i];
        if (!evt) continue;
        stepping = evt;
        dropStepping = false;
        bool goesOn = false;  // one that fails ends, or it would fail in every frame
        Guard("skill event", [&] { goesOn = evt->Update(deltaTime); });
        stepping = nullptr;
        // A drop from inside the step wins even if the step wants to go on.
        if (!goesOn || dropStepping) ObpoolMgr::Return(evt);
    }
    std::erase(updateEvtLst, nullptr);
    m_fTimer = Clock::Game();
}

void SkillEvtMgr::Drop(Ref<SkillEvtBase> evt) {
    // The event whose step is running cannot go back to the pool under its own feet; Update
    // returns it afterwards.
    if (evt && evt == stepping)
        dropStepping = true;
    else
        ObpoolMgr::Return(evt);
}

void SkillEvtMgr::Release() {
    // The size is read again each round, so entries appended meanwhile are reached too.
    for (std::size_t i = 0; i < updateEvtLst.size(); ++i) Drop(updateEvtLst[i]);
}

void SkillEvtMgr::ReleaseRedCamp() {
    for (std::size_t i = updateEvtLst.size(); i-- > 0;) {
        const Ref<SkillEvtBase> evt = updateEvtLst[i];
        if (evt && !(evt->skill && evt->skill->IsBuffSkill())) Drop(evt);
    }
}

int SkillEvtMgr::Count() const {
    return int(updateEvtLst.size()) - int(std::count(updateEvtLst.begin(), updateEvtLst.end(), nullptr));
}
