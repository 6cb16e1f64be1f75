#pragma once
// Fighting by himself: each frame a role tries his skills, and walks into range of his target for one that is ready.
// Monsters and pets wander when there is nothing to cast; the hero yields to the joystick.
#include <optional>

#include "game/fight/FightHold.h"
#include "game/fight/roles/RoleBase.h"

class RoleAI : public RoleComponent {
public:
    using RoleComponent::RoleComponent;

    // While it is off the whole fight stands still (RoleManager::IsGamePause).
    inline static FightSwitch GlobalEnableAI{FightHold::Roles, false};
    bool enableAI = false;
    // Pressed by the player: it is cast before all others, as soon as he may and is near enough.
    Ref<SkillInstance> lockSkill;

    void EnableAI(bool on) { enableAI = on; }
    void OnUpdate();
    void MoveToAndCastSkill(Ref<SkillInstance> skill);  // a skill button
    void Clean();

protected:
    virtual void UpdateSkillImp();
    virtual bool CheckJoymove() const { return false; }
    virtual float GetSkillDist(const SkillInstance& skill) const;
    void AutoSkill(Ref<SkillInstance> skill, bool isLockSkill);
    bool closesIn = false;  // in this frame he walks into range for a skill that is ready

private:
    bool AutoRun(const SkillInstance& skill);  // whether the skill must wait
};

class HeroAI : public RoleAI {
public:
    using RoleAI::RoleAI;

protected:
    void UpdateSkillImp() override;
    bool CheckJoymove() const override;
    float GetSkillDist(const SkillInstance& skill) const override;
};

class MonsterAI : public RoleAI {
public:
    using RoleAI::RoleAI;
    virtual float RandomIdle() const;  // seconds

protected:
    void UpdateSkillImp() override;
    virtual Vec3 RandomTargetRangePosition() const;
    Vec3 RandomPosition() const;

private:
    bool MakeRoom();
    void Randommove();
    void Rest();
    double restsUntil = 0;  // game time
    std::optional<Vec3> nextDestination;
};

class PetAI : public MonsterAI {
public:
    using MonsterAI::MonsterAI;
    float RandomIdle() const override { return 1; }

protected:
    Vec3 RandomTargetRangePosition() const override;
};
