#pragma once
// Skills and their timed events: projectiles, hits and moves of the caster. Each row of a skill brings one event.
#include <map>

#include "game/core/tables/ResGroupData.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/SGAttrInfo.h"

namespace Res_Table {
class ResSkillInfo;
class EvtBase;
class EvtFly;
class EvtHit;
class EvtTravel;
class Range;
class Res;
}  // namespace Res_Table

struct ResSkillData;

// What the casting skill makes of the numbers in the table.
class SkillCaster {
public:
    virtual ~SkillCaster() = default;
    virtual float Getvalue(float base, SGAttrEnum attribute) const = 0;
    virtual float GetSkillDist() const = 0;
    virtual float GetAtkSpeed() const = 0;
};

// Effect and sound of a phase; 0: none.
struct ResData {
    std::uint32_t fx = 0, clip = 0;
    bool follow = false, scale = false;  // with the caster
};

struct RangeData {
    struct Row {
        float range = 0, angle = 0;  // angle: width, except for a sector
        int target_num = 0;          // most targets; below 1: no limit
    } data;
    SkillRangeEnum rangenum = SkillRangeEnum::E_none;
    float _range = 0, _angle = 0, _y = 0;  // for the current cast

    void Setdata(const SkillCaster& skill, const ResSkillData& record);
};

struct EvtBaseData {
    EvtBaseData(const ResSkillData& record, const Res_Table::EvtBase& event, const Res_Table::Res& res,
                const Res_Table::Range& range, Cells& cells);
    virtual ~EvtBaseData() = default;
    virtual void Setdata(const SkillCaster& skill, const ResSkillData& record);  // computes the values of a cast

    List<int> taglist;  // the skill's tags, then its own
    SkillTriggerEnum trigger;
    std::map<std::uint32_t, int> trigger_buffN;  // the triggering target needs so many buffs of an id
    SkillPosEnum posEnum, dirEnum;
    TargetEnum targetEnum;
    std::string tag;
    struct Row {
        float delay = 0, tigger_fly_duration = 0;  // seconds
        bool mask_trigger = false;                 // starts no following events
    } evtBase;
    RangeData rangeData;
    ResData resData;
};

struct EvtHitData : EvtBaseData {
    EvtHitData(const ResSkillData& record, const Res_Table::EvtHit& hit, const Res_Table::EvtBase& event,
               const Res_Table::Res& res, const Res_Table::Range& range, Cells& cells);
    int loop_num;  // damage events of one hit
    float rate;    // 1: full damage
    struct Row {
        float duration = 0, delay = 0, loop_interval = 0;  // seconds
    } data;
};

struct EvtFlyData : EvtBaseData {
    EvtFlyData(const ResSkillData& record, const Res_Table::EvtFly& fly, const Res_Table::EvtBase& event,
               const Res_Table::Res& res, const Res_Table::Range& range, Cells& cells);
    void Setdata(const SkillCaster& skill, const ResSkillData& record) override;
    SGAttrEnum ShotsAttribute() const;  // what adds to fly_num
    SkillFlyEnum fly_enum;
    float fly_dirCorrect_min = 0, fly_dirCorrect_max = 0;  // random turn in degrees
    float fly_y_min = 0, fly_y_max = 0;                    // launch height
    float fly_max;                                         // longest distance; 0: the event's range
    int _fly_num = 0, _fly_hurt_num = 0;                   // for the current cast
    float _fly_speed = 0, _fly_time = 0, _fly_max;
    struct Row {
        int fly_num = 0, fly_step = 0, fly_hurtNum = 0;
        float fly_speed = 0, fly_time = 0, fly_dist = 0;
    } data;
};

struct EvtTravelData : EvtBaseData {
    EvtTravelData(const ResSkillData& record, const Res_Table::EvtTravel& travel, const Res_Table::EvtBase& event,
                  const Res_Table::Res& res, const Res_Table::Range& range, Cells& cells);
    void Setdata(const SkillCaster& skill, const ResSkillData& record) override;
    float _duration = 0;  // for the current cast
    struct Row {
        float dist = 0, distH = 0, speed = 0, duration = 0;
    } data;
};

struct ResSkillData {
    static constexpr TableIdx table = TableIdx::cIdxSkill;
    ResSkillData(const Res_Table::ResSkillInfo& row, Cells& cells);
    void Combine(const Res_Table::ResSkillInfo& row, Cells& cells);  // adds the event of a further row
    void Setdata(const SkillCaster& skill);

    std::uint32_t id;
    std::string tag;
    List<int> tagList;
    LocalText desc, name;
    std::string animation;
    int fire_count;
    struct Indica {
        bool show = false;
        float duration = 0;  // seconds
        bool islock = false;
    } indica;
    List<Rec<EvtFlyData>> fly_list;
    List<Rec<EvtHitData>> hit_list;
    List<Rec<EvtTravelData>> travel_list;
    List<ResData> conjure_res, fire_res, hit_res;
    std::map<std::uint32_t, float> buff_group;  // put on every target it hurts
    struct Row {
        bool need_target = false, is_loop = false, is_continue = false, range2dist = false;
        float cd = 0, enter_cd = 0, duration = 0, fire_time = 0, fire_interval = 0;  // seconds
        float distance = 0;
    } data;
};
