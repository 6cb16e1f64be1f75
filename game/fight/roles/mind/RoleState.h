#pragma once
// Slides a role along a straight line in a set time, by his own clock.
#include "game/fight/roles/RoleBase.h"

class RoleState : public RoleComponent {
public:
    using RoleComponent::RoleComponent;

    // A lunge: ends in front of a wall, and does not pass an enemy who stands right before him.
    void OnSkillMotion(float seconds, float distance, Vec3 forward, float delay);
    // A push: as far as the mesh reaches. Switches his mover off; the caller switches it on again.
    void OnMotion(float seconds, float distance, Vec3 forward, float delay);
    bool IsMoving() const { return flushCanMove; }
    void OnUpdate() {
        if (flushCanMove) Slide();
    }
    void Clean() { flushCanMove = false; }

private:
    bool InitMotion(float seconds, float distance, Vec3 forward, float delay);
    void EndAt(Vec3 point);
    bool IsBlocked();
    void Slide();

    float duration = 0, flushDelayTime = 0;
    double flushBeginTime = 0;
    Vec3 flushBeginPos{0}, flushEndPos{0};
    bool flushCanMove = false, checkTargetCollider = false;
    RoleList targets;
};
