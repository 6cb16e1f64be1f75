#pragma once
// All live skill events of the fight. Their creator takes one from the pool, fills in what its kind needs and adds it:
//
//     Ref<SkillEvtMove> move = ObpoolMgr::Get<SkillEvtMove>();
//     move->flashDist = 3;
//     SkillEvtMgr::Instance().AddEvt(move, skill, role, place, away, 0);
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

class RoleBase;
class SkillEvtBase;
class SkillInstance;

class SkillEvtMgr {
public:
    static SkillEvtMgr& Instance();

    // An event added during a pass is first advanced by the next one.
    void AddEvt(Ref<SkillEvtBase> evt, Ref<SkillInstance> skill, Ref<RoleBase> role, Vec3 pos = Vec3(0),
                Vec3 dir = Vec3(0, 0, 1), float delay = 0);
    void Update();  // once a frame while a map is entered, before the roles

    // These end events without their end step. An event may call them from inside its own step.
    void Drop(Ref<SkillEvtBase> evt);
    void Release();
    void ReleaseRedCamp();  // all but those of auras and curses

    int Count() const;

private:
    std::vector<Ref<SkillEvtBase>> updateEvtLst;  // those that ended stay as empty entries until the pass is over
    Ref<SkillEvtBase> stepping;
    bool dropStepping = false;
    double m_fTimer = 0;  // game time of the last pass
};
