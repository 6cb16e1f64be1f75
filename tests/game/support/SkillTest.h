#pragma once
// A fight in which the hero does only what the test tells him, with numbers that the test chooses.
#include "game/fight/buffs/BuffManager.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/skills/RoleSkill.h"
#include "game/fight/skills/SkillInstance.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "tests/game/support/FightTest.h"

class SkillTest : public FightTest {
protected:
    using Change = std::function<void(SGAttrInfo&)>;
    using Hurts = std::vector<std::int64_t>;
    static constexpr std::uint32_t strike = 3000020, whirlwind = 3000002, cloudpiercer = 3000005, groundSlam = 3150006;

    explicit SkillTest(std::vector<SystemRow> more = {});

    // Any skill row for the hero, apart from his records: 100 damage, never critical, at attack speed 1.
    Ref<SkillInstance> Teach(std::uint32_t id, const Change& change = {});
    // The real way: into the sockets of a weapon that suits it.
    Ref<SkillInstance> Equip(std::uint32_t id, std::vector<int> assists = {});
    // A dummy that takes all damage in full.
    Ref<Monster> AddTarget(Vec2 place, const Change& change = {});
    const Hurts& HurtsOf(Ref<RoleBase> target) { return hurts[target->uid]; }

    void Cast(Ref<SkillInstance> skill);  // at the nearest enemy, whatever its cool-down
    void Hit(Ref<SkillInstance> skill, RoleList targets, float rate = 1);  // at once

    struct GroupFields {
        std::uint32_t id = 0;
        SGTriggerEnum trigger{};
        SkillTargetTypeEnum tgtType{};
        SGTriggerEnum tgtState{};
        float cd = 0;
        BuffValueEnum valueType{};
        float last_time = 0, value = 0;
        bool is_more = false;
    };
    static Rec<ResGroupData> Group(const GroupFields& fields);  // with a rate of 100

    std::map<int, Hurts> hurts;  // by the role's uid
};
