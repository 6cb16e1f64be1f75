#pragma once
// Something timed that a skill or buff does. It waits for its delay, takes one pass for its start step, and is then
// updated in every pass until its duration is over, so even one without a duration lives for two passes. A kind ends
// itself by setting the duration to 0, and stays alive by OnLoop.
//
// An event that had a skill or a role and lost it is dropped. Its hooks can therefore rely on both, until they call
// something that hurts, buffs or fires a trigger.
#include "engine/base/Math.h"
#include "game/core/resources/ObpoolMgr.h"

class RoleBase;
class SkillInstance;

class SkillEvtBase : public ObpoolBase {
public:
    Ref<SkillInstance> skill;
    Ref<RoleBase> m_role;  // the caster; of a hit effect or a forced move, who was hit
    Vec3 pos{0}, dir{0, 0, 1};
    float duration = 0;        // seconds from the start step
    bool canInterrupt = true;  // dropped while its skill is interrupted

    void InitEvt(Ref<SkillInstance> skill, Ref<RoleBase> role, float delay);
    bool Update(float deltaTime);  // false: it is over
    void EndEvt();                 // before its time, with its end step
    void ClearPool() final;

protected:
    virtual bool DropsOnPause() const { return false; }  // true for whatever hurts or moves
    virtual void OnInitEvt() {}
    virtual void OnPass(float deltaTime) {}  // in every pass, also while it waits
    virtual void OnStartEvt() {}
    virtual void OnUpdateImp(float deltaTime) {}
    virtual void OnEndEvt() {}    // not when it is dropped
    virtual void OnCleanEvt() {}  // always; leaves the kind's fields as a new one has them

    void OnLoop();  // its duration counts from now
    bool IsOrphaned() const { return (hadSkill && !skill) || (hadRole && !m_role); }
    float GetProgress() const { return ShareOf(updateTime, duration); }
    // 0 to 1; what takes no time is complete.
    static float ShareOf(float time, float whole) { return whole > 0 ? std::min(time / whole, 1.f) : 1; }

    float m_fDelayTime = 0;
    float flowTime = 0, updateTime = 0;  // seconds since it was added, and since its start

private:
    bool CheckPause() const;
    double mInitTime = 0, m_fBeginTime = 0;
    bool mIsStart = false, hadSkill = false, hadRole = false;
};
