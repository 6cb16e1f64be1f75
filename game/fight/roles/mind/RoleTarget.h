#pragma once
// Whom a role fights: the one he was told to, until that one dies, else the nearest enemy within his reach.
#include <span>

#include "game/fight/roles/RoleBase.h"

class Monster;

class RoleTarget : public RoleComponent {  // of a pet
public:
    using RoleComponent::RoleComponent;

    Ref<RoleBase> targetRole, forcedTarget;
    Ref<RoleBase> hitTgt;  // whom his skills hit last
    float lockTargetDistance = 100;

    virtual void OnUpdate();
    virtual void SwitchChooseTarget(Ref<RoleBase> target);  // makes it the forced one
    virtual void LockTarget(RoleBase& by) {}
    virtual void UnlockTarget(RoleBase& by) {}
    virtual void Clean();

    // The forced target, else any enemy in the circle.
    Ref<RoleBase> GetCircleRandomTarget(Vec3 position, float distance,
                                        std::span<const Ref<RoleBase>> except = {}) const;
    // Fills the list anew: the nearest enemy within `distance`, then one more for each jump (the skill's
    // strikeTargetCount). One enemy may be struck twice.
    void GetStrikeTargets(RoleList& struck, float jumps, Vec3 position, float distance, float spacing) const;
};

// Also shows a ring below the target and an arrow towards it.
class HeroTarget : public RoleTarget {
public:
    explicit HeroTarget(RoleBase& hero);
    int beLockedCount = 0;
    Ref<GopoolRes> targetIndicator, targetDirIndicator;

    void OnUpdate() override;
    void LockTarget(RoleBase& by) override;
    void UnlockTarget(RoleBase& by) override;
    void Clean() override;
};

// A monster that sees an enemy or is hurt begins to fight, and one that is hurt calls its neighbours.
class MonsterTarget : public RoleTarget {
public:
    explicit MonsterTarget(Monster& monster);
    void OnUpdate() override;
    void SwitchChooseTarget(Ref<RoleBase> target) override;

private:
    void OnRoleHurt(Ref<SkillInstance> skill);
};
