#pragma once
// The events that carry a role along an arc: his own dash or blink, and the throw that a buff gives him. His mover is
// off meanwhile, and comes on again however the event ends.
#include "engine/base/Rec.h"
#include "game/fight/skills/events/SkillEvtBase.h"

struct EvtTravelData;

class SkillEvtArc : public SkillEvtBase {
public:
    float flyH = 0;  // of the arc

protected:
    bool DropsOnPause() const override { return true; }
    void OnStartEvt() override;
    void OnUpdateImp(float deltaTime) override;
    void OnEndEvt() override;
    void OnCleanEvt() override;
    virtual Vec3 FindEnd() = 0;
    virtual bool FacesItsWay() const { return true; }

    Vec3 beginPoint{0}, flashPoint{0};

private:
    void Land();
    bool carrying = false;
};

// A dash or leap of the caster. The skill's events for the end of a move start where he lands.
class SkillEvtTravel : public SkillEvtArc {
public:
    Rec<EvtTravelData> evtTravel;

protected:
    void OnInitEvt() override;
    void OnStartEvt() override;
    void OnEndEvt() override;
    Vec3 FindEnd() override;
};

// A blink to the side of the enemy that is nearest to the aim.
class SkillEvtFlush : public SkillEvtTravel {
protected:
    void OnStartEvt() override;
    Vec3 FindEnd() override;
};

// Throws its role along its direction.
class SkillEvtMove : public SkillEvtArc {
public:
    float flashDist = 0, flashDuration = 0;

protected:
    void OnInitEvt() override { duration = flashDuration; }
    void OnCleanEvt() override;
    Vec3 FindEnd() override;
    bool FacesItsWay() const override { return false; }
};
