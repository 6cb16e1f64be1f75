#pragma once
// The skills of one role, and the one gate through which they are cast. RoleSkill itself serves the hero.
#include "engine/base/Math.h"
#include "engine/base/Object.h"
#include "engine/base/Rec.h"

class RoleAttack;
class RoleBase;
class SkillInstance;

using SkillList = List<Ref<SkillInstance>>;

class RoleSkill {
public:
    explicit RoleSkill(RoleBase& role);
    virtual ~RoleSkill();

    SkillList m_skillList;
    std::uint32_t weaponskillId = 0;

    // The hero keeps the skills that stay equipped, with their cool-downs. The role's data must be built.
    virtual void LoadSkill();
    void ReloadskillAttr();
    void OnUpdate();  // holds back the MP of the hero's running auras
    void Clean();     // gives all skills back

    // Those that the AI may cast, by rising id. The hero's plain attack is not among them.
    const SkillList& GetUsedSkills() const { return AICastSkills; }
    Ref<SkillInstance> GetSkillById(std::uint32_t id) const;
    Ref<SkillInstance> GetSkillBySlot(int slot) const;
    Ref<SkillInstance> GetWeaponSkill() const { return GetSkillById(weaponskillId); }
    Ref<SkillInstance> AddSkill(std::uint32_t id, float damRate = 1);
    void RemoveSkill(std::uint32_t id);

    // Whether it started or, looping, goes on. Refusals are silent.
    bool CastSkill(Ref<SkillInstance> skill, bool isAIcast = false);
    bool CastSkillTrigger(Ref<SkillInstance> skill, Vec3 pos, Vec3 dir);
    void StopSkill(Ref<SkillInstance> skill);

protected:
    void UseAll();
    Ref<RoleBase> m_role;

private:
    RoleAttack& GetAttack(const SkillInstance& skill);

    SkillList AICastSkills;
};

// What the monster's row lists, as far as the player's stage has opened it.
class MonsterSkill : public RoleSkill {
public:
    using RoleSkill::RoleSkill;
    void LoadSkill() override;
};

class PetSkill : public RoleSkill {
public:
    using RoleSkill::RoleSkill;
    void LoadSkill() override;
};
