/*
 * Adds up the strikes of one cast from hits at once, hits at the end of a flight or leap, and the
 * shots themselves. StrikesOfCast walks the skill's lists and asks StrikesOfShot what a shot does
 * on its way, which leaves beams to TicksOf.
 */
#include "game/player/heroes/StrikesOfCast.h"

#include <cmath>

#include "game/core/rules/CAttr.h"
#include "game/core/tables/Skills.h"

namespace {
// A beam hurts when it begins, and then at each interval of its skill.
float TicksOf(const EvtFlyData& beam, const ResSkillData& skill, const CAttr& attributes) {
    // A beam of 12 at speed 6 lasts 2 seconds; with attack speed 1.5 and an interval of 0.5 it
    // hurts 1 + 6 = 7 times.
    const float seconds = beam.fly_max / attributes.Getvalue(beam.data.fly_speed, SGAttrEnum::E_castFlySpeed);
    return 1 + std::floor(seconds * attributes.data.atkSpeed / skill.data.fire_interval);
}

float StrikesOfShot(const EvtFlyData& shot, const ResSkillData& skill, const CAttr& attributes) {
    switch (shot.fly_enum) {
        case SkillFlyEnum::E_FlyPara:
        case SkillFlyEnum::E_FlySignal:
        case SkillFlyEnum::E_FlyGuide:
            return 0;
        case SkillFlyEnum::E_FlyReturn:
            return 2;
        case SkillFlyEnum::E_FlyLaser:
            return TicksOf(shot, skill, attributes);
        default:
            return 1;
    }
}
}  // namespace

float StrikesOfCast(const ResSkillData& skill, const CAttr& attributes) {
    float atOnce = 0, atTheEnd = 0;  // of each flight or leap
    for (const auto& hit : skill.hit_list)
        (hit->trigger == SkillTriggerEnum::E_TriggerNone ? atOnce : atTheEnd) += float(hit->loop_num) * hit->rate;
    // A leap ends once for the cast, so its end hits count without any shot.
    if (!skill.travel_list.empty()) atOnce += atTheEnd;
    // Only whole shots fly: 3.7 count as 3, and with a burst of 0.6 each they make 3 * 1.6 = 4.8.
    for (const auto& shot : skill.fly_list)
        atOnce += std::floor(attributes.Getvalue(float(shot->data.fly_num), shot->ShotsAttribute())) *
                  (StrikesOfShot(*shot, skill, attributes) + atTheEnd);
    return atOnce * float(skill.fire_count);
}
