#pragma once
// How a body answers a blow: it lights up and reels, and a dead one turns dark, so that the living stand out. Only
// the picture changes; the role's place, clip and attack go on.
//
//     Flinch::Hit(target, attacker.m_position, isCrit);
#include <vector>

#include "engine/scene/Node.h"

class ModelView;
class RoleBase;

class Flinch : public Component {
public:
    static bool IsWatched(const RoleBase& role);  // the player sees the fight, and has hit effects on
    static void Hit(RoleBase& role, Vec3 from, bool isHeavy);
    static void Fall(RoleBase& role);  // with dust and a sound

    void Frame() override;
    void Disabled() override;

private:
    static Flinch& Of(RoleBase& role);

    Ref<RoleBase> role;
    std::vector<Ref<ModelView>> models;
    Vec3 push{0};  // the lean at its height
    Color flash;
    float sinceHit = 0, sinceDeath = 0, melted = 0;
};
