#pragma once
// The attribute groups of one role that wait for something to happen in the fight: a hit, a kill, a block. They come
// from its skills and, for the hero, from his equipment. Each has a chance and a cool-down of its own.
#include <vector>

#include "engine/base/Object.h"
#include "game/core/tables/ResGroupData.h"

class BuffBase;
class HitAttributes;
class RoleBase;
class SkillInstance;

class RoleTrigger : public Object {
public:
    explicit RoleTrigger(RoleBase& role);

    // Groups that are the same as before keep their running cool-downs.
    void LoadConditionSkillBuffs();
    void Clean();

    // A skill's groups fire only for what that skill does. Whatever fires may kill or remove any role.
    void OnRoleTrigger(SGTriggerEnum trigger, Ref<SkillInstance> skill = {}, Ref<RoleBase> target = {},
                       HitAttributes* hit = nullptr);
    void OnRoleTrigger(SGTriggerEnum trigger, BuffBase& chainBuff);  // buffs that it gives end with that one

private:
    struct BuffGroupTrigger {
        Ref<SkillInstance> skill;
        bool ofSkill = false;
        Rec<ResGroupData> group;
        double record = 0;  // game time until which it cools down
        bool loaded = true, firing = false;
    };
    struct Occasion {
        Ref<SkillInstance> skill;
        Ref<RoleBase> target;
        HitAttributes* hit;
        Ref<BuffBase> chainBuff;
    };
    void LoadEquipment();
    void Load(Ref<SkillInstance> skill, const Rec<ResGroupData>& group);
    void Sweep();  // takes out what was not loaded again
    void OnTrigger(SGTriggerEnum trigger, const Occasion& occasion);
    static bool IsDue(const BuffGroupTrigger& entry, const Occasion& occasion);
    bool Apply(const Rec<ResGroupData>& group, const Occasion& occasion);  // true: no later entry fires

    Ref<RoleBase> m_role;
    std::vector<Rec<BuffGroupTrigger>> skillsBuffGroup;
    std::uint64_t triggerBits = 0;  // the triggers that have an entry
    bool listening = false;         // to deaths
};
