#pragma once
// Walks a role over the navigation mesh. Others start a walk with RoleBase::OnSetDestination, which also plays the run
// clip; a skill that moves him itself switches the mover off meanwhile.
#include "engine/world/Nav.h"
#include "game/fight/roles/RoleBase.h"

class NavAgent;
class RoundCollider;

class RoleMove : public RoleComponent {
public:
    using RoleComponent::RoleComponent;
    static constexpr float meshReach = 20;  // how far a place off the mesh looks for it

    bool enableMove = true;
    Vec3 destination{0};     // on the mesh
    float speed = 5;         // units a second
    float stopDistance = 0;  // on the ground: so near counts as arrived

    // Whether a walk began. The callback hears once how it ended; the next walk replaces it unheard.
    bool SetDestination(Vec3 point, float stopDist, float walkSpeed, ReachedCallback onReached = {});
    virtual void StopMove() { mCanmove = false; }  // the callback is not told
    virtual void SetEnable(bool on) { enableMove = on; }
    void Resume();  // on again after something has carried him, unless he died meanwhile
    virtual void SetSpeed(float value) { speed = value; }
    virtual bool IsAgentOk() const { return true; }
    virtual bool IsCanMove() const { return mCanmove && CheckCanmove(); }  // a walk is under way
    bool CheckCanmove() const;                                             // nothing holds him
    bool CheckArrived() const;
    void OnReachedCallbackDispather(bool arrived);
    void OnReachedCallbackDispather() { OnReachedCallbackDispather(CheckArrived()); }
    virtual void OnUpdate() {}
    virtual void Clean();

protected:
    virtual void LookAt(Vec3 point) { m_role->LookAtPoint(point); }
    virtual bool GetReady() { return true; }  // false refuses this walk
    virtual void OnMove() = 0;
    void PutOnMesh();
    bool mCanmove = false;

private:
    bool IsOnWayTo(Vec3 point, float stopDist) const;
    Vec3 asked{0};  // the point that the way was planned for
    ReachedCallback onReachedCallback;
};

// The hero and pets: asks for a path once and follows it to its end, through whoever stands in the way.
class RoleMovePath : public RoleMove {
public:
    using RoleMove::RoleMove;
    void StopMove() override;
    void SetEnable(bool on) override;  // switching on also puts him on the mesh
    bool IsCanMove() const override { return nextCorner < path.corners.size() && RoleMove::IsCanMove(); }
    void OnUpdate() override;
    void KeepOutOf(Vec3 center, float radius);  // puts him on its rim when he is inside

protected:
    void OnMove() override;

private:
    NavPath path;
    std::size_t nextCorner = 0;
};

// Monsters: the model's agent walks and turns it, and gives way to the others.
class RoleMoveAgent : public RoleMove {
public:
    explicit RoleMoveAgent(RoleBase& role);
    void StopMove() override;
    void SetEnable(bool on) override;
    void SetSpeed(float value) override;
    bool IsAgentOk() const override;
    void OnUpdate() override;
    void Clean() override;

protected:
    void LookAt(Vec3) override {}
    bool GetReady() override;
    void OnMove() override;

private:
    Ref<NavAgent> agent;
    float modelRadius = 0;
};

// For a model with a solid body. It plans no way and refuses every walk: while its owner keeps `mCanmove` on, it
// pushes him straight ahead as far as the mesh reaches. No role of the game has one.
class RoleMoveCharacter : public RoleMove {
public:
    explicit RoleMoveCharacter(RoleBase& role);
    using RoleMove::mCanmove;
    void SetEnable(bool on) override;  // also the body
    void OnUpdate() override;

protected:
    void OnMove() override { StopMove(); }

private:
    Ref<RoundCollider> controller;
};
