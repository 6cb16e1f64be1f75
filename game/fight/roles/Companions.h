#pragma once
// What goes with the hero: the pet that fights, the one that only follows, and his wings. All three are rows of the
// pet table.
#include "game/fight/roles/RoleBase.h"

class Animator;
class NavAgent;

class RolePet : public RoleComponent {
public:
    using RoleComponent::RoleComponent;
    std::uint32_t pet = 0, model = 0;
    Ref<RoleBase> petRole;

    // The pet that is there only takes over its new levels, unless it wears another skin now.
    void Change(std::uint32_t petId, std::uint32_t modelId, int level);
    void Update();  // fetches one that fell far behind
    void Clean();
};

class RoleFollow : public RoleComponent {
public:
    using RoleComponent::RoleComponent;
    Ref<GopoolRes> mRes;

    void Change(std::uint32_t petId);
    void Update();  // the farther behind it is, the faster it runs
    void Clean();
    Vec3 GetFollowPos() const;

private:
    Ref<NavAgent> agent;
    Ref<Animator> mAnimator;
};

class RoleWing : public RoleComponent {
public:
    using RoleComponent::RoleComponent;
    Ref<GopoolRes> mRes;

    void Change(std::uint32_t wingId);
    void OnUpdate();
    void Clean();
};
