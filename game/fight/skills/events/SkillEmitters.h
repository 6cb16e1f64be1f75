#pragma once
// The first live event that a record of a skill becomes. It waits for the record's delay, meanwhile shows the marks of
// a skill that warns, and then creates the hits, the projectiles or the move.
#include <vector>

#include "game/core/tables/Skills.h"
#include "game/fight/skills/events/SkillEvtBase.h"

class SkillEvtIndicator;

class SkillEmitter : public SkillEvtBase {
public:
    // From the pool, of the record's kind. Projectiles leave `exceptTarget` alone.
    static Ref<SkillEmitter> For(const Rec<EvtBaseData>& record, Ref<RoleBase> exceptTarget);

protected:
    void OnInitEvt() override;
    void OnPass(float deltaTime) override;
    void OnEndEvt() override { indicators.clear(); }  // they end by their own time
    void OnCleanEvt() override;

    virtual void ShowIndicators();
    virtual void FollowAim();  // turns the marks
    void AddIndicator(float range, Vec3 direction);

    Rec<EvtBaseData> record;
    Ref<RoleBase> exceptTarget;
    std::vector<Ref<SkillEvtIndicator>> indicators;
    float indicator_follow_duration = 0;
};

class SkillDamEmitter : public SkillEmitter {
protected:
    void OnStartEvt() override;
};

class SkillTravelEmitter : public SkillEmitter {
protected:
    void OnStartEvt() override;
};

class SkillFlyEmitter : public SkillEmitter {
protected:
    void OnInitEvt() override;
    void OnEndEvt() override;
    void OnCleanEvt() override;
    void ShowIndicators() override;
    void FollowAim() override;

private:
    const EvtFlyData& evtfly() const { return static_cast<const EvtFlyData&>(*record); }
    void GetflyDirs();
    SkillFlyEnum ConvertFlyEnum() const;
    std::vector<Vec3> dirlist;  // one for each projectile
};
