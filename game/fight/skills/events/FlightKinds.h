#pragma once
// The ways in which a projectile flies, by the `fly_enum` of its record.
#include "game/core/types/TableEnums.h"
#include "game/fight/skills/events/SkillEvtFly.h"

class Line;

Ref<SkillEvtFly> TakeProjectile(SkillFlyEnum kind);  // from the pool; empty for a kind that there is not

// In an arc to the aim. It hits nothing on its way and acts by the events at its end.
class SkillEvtFlyPara : public SkillEvtFly {
protected:
    void InitFly() override;
    void SetFlyPos(float deltaTime) override;
    void CheckTarget() override {}

private:
    float flyH = 0;
};

// From one enemy to the nearest next, with a fresh flight time for each link.
class SkillEvtFlyChain : public SkillEvtFly {
protected:
    void InitFly() override;
    void SetFlyPos(float deltaTime) override;
    void CheckTarget() override;
    void OnCleanEvt() override;

private:
    Ref<RoleBase> follower;
    double noTargetTimer = 0;  // game time at which it may turn to those it has hit; 0: never
    float getTargetDist = 0;
};

// A beam from the caster's hand to the first enemy or wall, which hurts at the skill's fire interval.
class SkillEvtLaser : public SkillEvtFly {
protected:
    bool CreateFlyObj() override;
    void OnUpdateImp(float deltaTime) override;
    void OnCleanEvt() override;

private:
    Vec3 GetFirePoint() const;
    Vec3 CheckColliderPoint(Vec3 firepos, float length);
    Ref<Line> mLineRender;
    Ref<GopoolRes> endFxRes;
    double timeRecord = 0;  // game time of the next tick
};

// In hops as long as its range. It hits while in the air, and starts the events of its end at each landing.
class SkillEvtFlyBounce : public SkillEvtFly {
protected:
    void InitFly() override;
    void OnUpdateImp(float deltaTime) override;
    float durationN = 0;  // of one hop

private:
    float flyH = 0, groundY = 0;
    float bounceBeginTime = 0;  // seconds after its start
};

class SkillEvtFlyBounceRandom : public SkillEvtFlyBounce {  // one hop of any length
protected:
    void InitFly() override;
};

// Flies straight at first, then turns to the nearest enemy that it has not hit.
class SkillEvtFlyLock : public SkillEvtFly {
protected:
    void SetFlyPos(float deltaTime) override;
    void OnCauseDam(RoleBase& target) override;
    void OnCleanEvt() override;

private:
    Ref<RoleBase> follower;
};

// A flare: climbs, deals nothing, and starts its events on the ground below.
class SkillEvtFlySignal : public SkillEvtFly {
protected:
    void InitFly() override { flyDir.y += 1; }
    void CheckTarget() override;
    void OnCauseDam(RoleBase&) override {}
    void OnEndEvt() override;
};

class SkillEvtFlyRandom : public SkillEvtFly {  // swerves once a second
protected:
    void InitFly() override { durTime = 0; }
    void OnUpdateImp(float deltaTime) override;

private:
    float durTime = 0;
};

class SkillEvtFlyGuide : public SkillEvtFly {  // unseen and harmless: only carries the events of its way
protected:
    bool CreateFlyObj() override { return true; }
    void CheckTarget() override {}
};

class SkillEvtFlyCircle : public SkillEvtFly {  // around the caster, at the skill's distance
protected:
    void InitFly() override;
    void SetFlyPos(float deltaTime) override;

private:
    float angleDur = 0;  // degrees at which it starts
};

class SkillEvtFlyReturn : public SkillEvtFly {  // out and back; it may hit everybody once each way
protected:
    void InitFly() override;
    void SetFlyPos(float deltaTime) override;

private:
    void TurnBack();
    bool flyback = false;
};
