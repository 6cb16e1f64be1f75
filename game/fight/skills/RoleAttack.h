#pragma once
// Runs one cast from its cost to its end, phase by phase. Every role has a main attack; auras, curses and what triggers
// cast run beside it in trigger attacks. Whatever a cast calls may interrupt that very cast.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

class AttackPhase;
class RoleBase;
class SkillInstance;

class RoleAttack {
public:
    RoleAttack() = default;
    explicit RoleAttack(RoleBase& role) { SetRole(role); }
    virtual ~RoleAttack();
    void SetRole(RoleBase& role);

    bool working = false;
    bool isTrigger = false;  // the running cast was started by a trigger
    Ref<SkillInstance> skill;

    void OnAttack(Ref<SkillInstance> skill);
    virtual void OnAttackTrigger(Ref<SkillInstance> skill, Vec3 pos, Vec3 dir) {}
    void UpdateSequenceSkill();  // once a frame; nothing while it is idle
    void Interrupt();
    void OnClear();  // forgets its role and gives its phases back, without ending the skill

    bool CanMove() const;
    bool IsRollingSkill() const;
    bool CanInterruptByMove() const;

protected:
    // Pays and begins. False when that already ended the cast.
    bool Begin(Ref<SkillInstance> skill, bool triggered);
    int GetRepeats() const;
    void Enqueue(Ref<AttackPhase> phase);

private:
    bool OnCheckend() const;
    void OnEndAttack();
    void LastEndAttack();

    Ref<RoleBase> m_role;
    Ref<AttackPhase> currentPhase;
    std::vector<Ref<AttackPhase>> mPhaseQueue;
    unsigned castNumber = 0;  // rises when a cast begins or ends, so a step can tell that its cast is over
};

class RoleAttackTrigger : public RoleAttack {
public:
    void OnAttackTrigger(Ref<SkillInstance> skill, Vec3 pos, Vec3 dir) override;
};

// The trigger attacks of one role. They come from a pool that all roles share.
class TriggerAttacks {
public:
    TriggerAttacks() = default;
    TriggerAttacks(const TriggerAttacks&) = delete;
    ~TriggerAttacks() { Clean(); }

    RoleAttackTrigger& Add(RoleBase& role);
    RoleAttackTrigger* Find(std::uint32_t skillId) const;  // the first that runs it
    void StopCast(Ref<SkillInstance> skill);               // an aura or curse; what a trigger cast runs on
    void OnUpdate();                                       // steps each, and gives the idle ones back
    void Clean();
    int Count() const { return int(attacks.size()); }
    static int CountInUse();  // by all roles

private:
    std::vector<RoleAttackTrigger*> attacks;
};
