#pragma once
// A projectile: carries a visual through the scene, hands each enemy it touches to a hit of its own, and starts the
// skill's events on its way, at its targets and where it ends. By itself it flies straight; the kinds in FlightKinds.h
// refine how it starts, moves, finds targets and ends.
#include "engine/base/Rec.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class GopoolRes;
class Node;
struct EvtFlyData;

class SkillEvtFly : public SkillEvtBase {
public:
    Rec<EvtFlyData> evtfly;
    int fly_i = 0;               // its place in the volley
    Ref<RoleBase> exceptTarget;  // whose hit started it
    Vec3 flyEndpos{0};           // what the skill aimed at

protected:
    bool DropsOnPause() const override { return true; }
    void OnStartEvt() final;
    void OnUpdateImp(float deltaTime) override;
    void OnEndEvt() override;
    void OnCleanEvt() override;

    virtual bool CreateFlyObj();  // false: its resource is missing
    virtual void InitFly() {}     // with a speed above 0. Sets all that its kind keeps
    virtual void SetFlyPos(float deltaTime);
    virtual void CheckTarget() { HitBetween(lastpos, flypos); }
    virtual void OnCauseDam(RoleBase& target);

    void HitBetween(Vec3 from, Vec3 to);
    void Hit(RoleBase& target);  // ends the flight at its last target
    bool IsSpent() const;
    void SetPosition(float flow);  // moves the visual, and starts the events that are due so long after the start
    void StartEndEvents(Ref<RoleBase> target);
    Node* GetVisual() const;

    static float GroundHeight(Vec3 near, float otherwise);

    // All kinds fly as if the land were level at `startHeight`. What is seen and started on the way is raised and
    // lowered with the ground below.
    Vec3 flypos{0}, lastpos{0};
    float startHeight = 0;
    Vec3 flyDir{0};  // of any length
    float flySpeed = 0, fly_max = 0;
    float flyTime = 0;       // of the row
    float castHurtRate = 1;  // of its next hit
    List<Ref<RoleBase>> HadTarget;
    List<Ref<RoleBase>> targets;  // found in this pass

private:
    void SpreadVolley();
    void GetSweptTargets(Vec3 from, Vec3 to);

    Vec3 OverGround() const { return flypos + Vec3(0, groundHeight - startHeight, 0); }

    Ref<GopoolRes> res;
    float groundHeight = 0;  // below it, or where it last had ground
    Ref<RoleBase> currTarget;
    int targetNum = 0;
    float mflyDuration = 0;  // all events on its way share this one threshold
};
