#pragma once
// Events that mark a place. A trap counts its firings down, and deals nothing.
#include "engine/base/Rec.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class SkillEvtTrap : public SkillEvtBase {
public:
    double fireTime = 0;  // game time of its next firing
    float intervalTime = 0;
    int trapDamTimes = 0;

protected:
    bool DropsOnPause() const override { return true; }
    void OnInitEvt() override { canInterrupt = false; }
    void OnUpdateImp(float deltaTime) override;
    void OnCleanEvt() override { fireTime = intervalTime = 0, trapDamTimes = 0; }
};

// Lies for a second, and becomes a trap when somebody has stepped on it.
class SkillEvtTrapTouch : public SkillEvtBase {
public:
    Vec3 trapPos{0};
    List<Ref<RoleBase>> mTrapTarget;

protected:
    void OnInitEvt() override { duration = 1, canInterrupt = false; }
    void OnEndEvt() override;
    void OnCleanEvt() override { trapPos = Vec3(0), mTrapTarget.clear(); }
};
