#pragma once
// The timed pieces of a cast. RoleAttack queues one for each repeat of the skill and steps the first once a frame. A
// phase decides when the skill's effects and clip play and when its events fire.
#include "engine/base/Math.h"
#include "game/core/resources/ObpoolMgr.h"

class RoleBase;
class SkillInstance;

class AttackPhase : public ObpoolBase {
public:
    bool isTrigger = false;  // of a cast that a trigger started

    void InitPhase(Ref<SkillInstance> skill, Ref<RoleBase> role, float delay = 0);
    // False once it is over. Its attack may be interrupted meanwhile, and the phase be back in its pool.
    bool UpdatePhase();
    void Interrupt() { duration = 0, interrupted = true; }
    void ClearPool() override;

protected:
    virtual void OnInit() {}  // sets all that its kind keeps: a phase may go back to the pool without its end step
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnEnd() {}

    void Resetloop();
    void Conjure(float effectSeconds);  // the effects and the clip of the cast
    void PlayFireEffects();

    Ref<SkillInstance> skill;
    Ref<RoleBase> m_role;
    float duration = 0;
    float updateTime = 0, loopTime = 0;  // seconds since it was set up, and since its start or the last Resetloop

private:
    float mDelay = 0;
    double mInitTime = 0, mStartTime = 0;
    bool mIsStart = false, interrupted = false;
};

// Fires the skill's events at its rhythm, at most once a frame. A looping skill begins anew as long as it is paid for.
class AttackHitPhase : public AttackPhase {
public:
    Vec3 pos_trigger{0}, dir_trigger{0};  // where a triggered cast puts all its events

protected:
    void OnInit() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Fire();
    void BeginNextRound();
    float fireTime = 0;  // the loop time of the next fire
    int fire_num = 0;
};

// For a skill that warns first: hands all its events over at once, and they show their marks while they wait.
class AttackStartPhase : public AttackPhase {
protected:
    void OnInit() override { is_indica_over = is_fire_over = false; }
    void OnStart() override;
    void OnUpdate() override;

private:
    bool is_indica_over = false, is_fire_over = false;
};

// A dash of one second to the side of any enemy in reach. Without one the caster stays where he is.
class AttackApproachPhase : public AttackPhase {
public:
    void ClearPool() override;

protected:
    void OnInit() override { duration = 1; }
    void OnStart() override;
    void OnUpdate() override;
    void OnEnd() override;

private:
    void Land();
    Vec3 beginPoint{0}, flashPoint{0};
    bool carrying = false;  // his mover is off
};

class AttackLeavePhase : public AttackPhase {
protected:
    void OnInit() override { duration = 0.1f; }
};
