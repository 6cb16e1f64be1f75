#pragma once
// What a role is doing. A state plays his clip, lays the buffs that say whether he stands or moves, and may time its
// own end. Mostly others switch: the role himself and his main attack.
#include <array>

#include "game/fight/roles/RoleBase.h"

enum class EState : int { E_None = 0, E_Born, E_Idle, E_Move, E_Attack, E_Die, E_Hurt, E_Collect };

class StateBase {
public:
    explicit StateBase(RoleBase& role) : role(role) {}
    virtual ~StateBase() = default;
    virtual void OnEnter() {}
    virtual void OnUpdate() {}
    virtual void OnLeave() {}

protected:
    RoleBase& role;
};

class StateMgr : public RoleComponent {
public:
    explicit StateMgr(RoleBase& role);
    EState cueState = EState::E_None;

    void SwitchState(EState next);  // nothing when he is in it
    // To E_Attack, for a skill that lets him walk meanwhile or not.
    void SwitchToAttack(bool move);
    bool IsInState(EState state) const { return cueState == state; }
    bool IsMovingAttack() const { return cueState == EState::E_Attack && attackMoves; }
    void OnUpdate();
    void Clean() { cleaned = true; }  // no state is left, entered or stepped any more

private:
    StateBase* GetState(EState state) const { return cleaned ? nullptr : stateDict.at(std::size_t(state)).get(); }
    std::array<std::unique_ptr<StateBase>, std::size_t(EState::E_Collect) + 1> stateDict;
    bool attackMoves = false, cleaned = false;
};
