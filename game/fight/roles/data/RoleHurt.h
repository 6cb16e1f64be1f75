#pragma once
// The way by which damage and healing reach a role: immunity, statistics, shield, HP, and the numbers over his head.
// Each frame it also lets HP and MP come back. Buffs count his states up and down here.
#include "game/fight/display/FloatingText.h"
#include "game/fight/roles/RoleBase.h"

struct FRoleState {  // each is in force while it is above 0
    int noattack = 0, noskill = 0, nomove = 0, bebreak = 0, joked = 0, mess = 0;
    int immuneneg = 0, immunecontrol = 0, immunefly = 0, immunedown = 0, immuneback = 0;
    int immunehurt = 0, immunemdam = 0, immunedam = 0;
    int bouncehurt = 0, bouncecontrol = 0, bounceneg = 0;
    // All but those that whoever raised them takes back himself.
    void Clear() { *this = {.nomove = nomove, .bebreak = bebreak, .immunehurt = immunehurt, .bounceneg = bounceneg}; }
};

struct FRoleTriggerOne {  // for the next hit only
    bool mustcrit = false, mustaim = false, mustmiss = false, mustmiss_attack = false, revive = false;
};

class RoleHurt : public RoleComponent {
public:
    explicit RoleHurt(RoleBase& role);
    FRoleState stateNeg;
    FRoleTriggerOne roleOne;

    // Damage. Each answers what was taken from his HP, after the shield. The skill may be empty.
    std::int64_t OnHurt(float dam, float mDam, float eleDam, float trueDam, Ref<SkillInstance> skill, bool isCrit);
    std::int64_t OnHurtTrap(float damage, Ref<SkillInstance> skill) { return OnHurt(0, damage, 0, 0, skill, false); }
    std::int64_t OnHurtDot(float damage, Ref<SkillInstance> skill) { return OnHurt(0, 0, 0, damage, skill, false); }
    std::int64_t HurtDamage(std::int64_t damage, Ref<SkillInstance> skill);  // past immunity, statistics and numbers

    std::int64_t TryReduceShield(std::int64_t damage);  // answers what gets through
    std::int64_t ShieldDamage(std::int64_t amount);
    int ShieldAdd(int amount);

    // Healing. An amount below 1 changes nothing; fractions are rounded, halves to the even neighbour.
    std::int64_t HpAdd(std::int64_t amount);
    std::int64_t HpAdd(float amount, bool isCrit);  // with a number over his head
    int MpAdd(int amount);
    int MpAdd(float amount, bool isCrit);

    void OnUpdate();
    void OnUpdateReplay(float seconds);

    // Floating texts, when the player looks at the fight and wants them.
    void SetTextValue(E_RolePos anchor, ETextType kind, const std::string& text, bool raise);
    void SetTextStateValue(E_RolePos anchor, Color color, const std::string& text, bool raise);

    void RemoveAllFneg() { stateNeg.Clear(); }
    bool IsnoMove() const { return stateNeg.nomove > 0; }
    bool IsnoSkill() const { return stateNeg.noskill > 0; }
    bool IsnoAttack() const { return stateNeg.noattack > 0; }
    bool IsJoked() const { return stateNeg.joked > 0; }
    bool IsMess() const { return stateNeg.mess > 0; }
    bool IsImmuneHurt() const { return stateNeg.immunehurt > 0; }
    bool IsImmuneNeg() const { return stateNeg.immuneneg > 0; }
    bool IsImmuneControl() const { return stateNeg.immunecontrol > 0; }
    bool IsImmuneFly() const { return stateNeg.immunefly > 0; }
    bool IsImmuneDown() const { return stateNeg.immunedown > 0; }
    bool IsImmuneBack() const { return stateNeg.immuneback > 0; }
    bool IsBounceNeg() const { return stateNeg.bounceneg > 0; }
    bool IsBounceControl() const { return stateNeg.bouncecontrol > 0; }
    bool IsDieToRevive() const { return roleOne.revive; }

private:
    void ShowAmount(ETextType kind, std::int64_t amount, bool isCrit = false);
    void RegainHp(float seconds);
    void RegainMp(float seconds);
    void Mark(std::uint32_t buffId, bool on);

    double lastRecordTime;
    float suckHp = 0, revertHp = 0, suckMp = 0, revertMp = 0;  // fractions that have not made a whole point yet
};
