/*
 * Works out what a blow does to a target from attribute sets, without keeping any state. CalDamage
 * takes the skill's base values through armour and resistances, multiplies them by a common rate
 * and fills a Damage. The steal functions turn those amounts into gains through a table, while
 * stun, chill and shock weigh an amount against the target's life.
 */
#include "game/fight/skills/Damage.h"

#include <algorithm>
#include <cmath>

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Calculator.h"
#include "game/fight/Percent.h"

namespace {

using A = SGAttrInfo;

constexpr float mostHurtSub = 90;  // percent
constexpr float nearDistance = 3;
constexpr float mostLevelBonus = 2;
constexpr float chillThreshold = 3, shockThreshold = 15;  // percent of the target's life
constexpr float softStunDoor = 75;                        // a door above it nears 100 and never reaches it

struct Element {
    float Damage::*dealt;
    float A::*base;
    float A::*pierce;  // these two of the skill, the others of the target
    float A::*resistance;
    float A::*limit;
    float A::*bear;
};
constexpr Element elements[] = {
    {&Damage::fire, &A::fireDam, &A::fireDefThr, &A::fireDef, &A::fireDefLimit, &A::fireBearPt},
    {&Damage::ice, &A::iceDam, &A::iceDefThr, &A::iceDef, &A::iceDefLimit, &A::iceBearPt},
    {&Damage::lightning, &A::lightningDam, &A::lightningDefThr, &A::lightningDef, &A::lightningDefLimit,
     &A::lightningBearPt},
};

struct Steal {
    float Damage::*of;
    float A::*hp;  // per mille
    float A::*mp;
};
// Fire, ice and lightning also count in the elemental row: 1000 fire at 20 per mille fire steal
// and 10 per mille elemental steal gives 20 + 10 = 30. Dark damage has no row and steals nothing.
constexpr Steal steals[] = {
    {&Damage::physical, &A::damSuckPt, &A::damSuckmpPt},
    {&Damage::lightning, &A::ligtDamSuckPt, &A::ligtDamSuckmpPt},
    {&Damage::ice, &A::iceDamSuckPt, &A::iceDamSuckmpPt},
    {&Damage::fire, &A::fireDamSuckPt, &A::fireDamSuckmpPt},
    {&Damage::elemental, &A::eleDamSuckPt, &A::eleDamSuckmpPt},
};

float PastArmour(const A& skill, const A& target, const Blow& blow, float dam) {
    if (target.damImmune >= 1) return 0;
    if (blow.targetBleeds && skill.damByTargetBleedingPt > 0) dam *= Plus(skill.damByTargetBleedingPt);
    if (blow.targetParalysed && skill.damByTargetPalsyPt > 0) dam *= Plus(skill.damByTargetPalsyPt);
    // Armour comes as a share and damSubPt in percent: a share of 0.4 and 10 percent make 50.
    const float resistance = Calculator::CalDefOrmDef(dam, target.def, mostArmourRatio) * 100 + target.damSubPt;
    return float(Calculator::CalDamEleDef(dam, resistance, mostPhysicalResistance, skill.damSubThr));
}

// For 20 percent and a skillDist of 10 the bonus is 20 at distance 2, 14 at 3, 10 at 5 and 0 from
// 10 on. With a skillDist of 0 the division is not reached.
float NearFactor(float percent, const Blow& blow) {
    if (percent <= 0) return 1;
    if (blow.distance < nearDistance) return Plus(percent);
    return blow.distance <= blow.skillDist ? Plus(percent * (1 - blow.distance / blow.skillDist)) : 1;
}

float FarFactor(float percent, const Blow& blow) {
    if (percent <= 0 || blow.distance <= nearDistance) return 1;
    return Plus(blow.distance > blow.skillDist ? percent : percent * (blow.distance / blow.skillDist));
}

float FinalRate(const A& skill, const A& target, const Blow& blow) {
    float rate = blow.rate;
    if (target.hurtBePt > 0) rate *= Plus(target.hurtBePt);
    if (blow.doubled) rate *= 2;
    if (blow.tripled) rate *= 3;
    rate *= NearFactor(skill.hurtWithNearPt, blow);
    rate *= FarFactor(skill.hurtWithFarPt, blow);
    return rate * Plus(-std::clamp(target.hurtSubPt, 0.f, mostHurtSub));
}

std::int64_t Stolen(float damage, float perMille) { return std::llrint(damage * perMille * 0.001f); }

// At most 100, which a target without life also gives.
float PercentOf(float part, float life) { return life > 0 ? std::min(part * 100 / life, 100.f) : 100; }

// A door lowers the threshold: 20 turns 15 into 12, so 150 damage on 1000 life exceeds it by 3.
float Excess(float damage, const A& target, float threshold, float door) {
    return PercentOf(damage, std::trunc(target.hp)) - Plus(-door) * threshold;
}

}  // namespace

Damage CalDamage(const A& skill, const A& target, const Blow& blow) {
    // Applied before armour and resistance, whereas the rate comes after them.
    const float crit = blow.crit ? Plus(skill.critDam) : 1;
    const float rate = FinalRate(skill, target, blow);
    Damage damage;
    damage.physical =
        std::max(0.f, PastArmour(skill, target, blow, skill.dam * crit) * rate * target.damBearPt * 0.01f);
    if (target.eleDamImmune < 1) {
        for (const Element& e : elements) {
            const int past =
                Calculator::CalDamEleDef(skill.*e.base * crit, target.*e.resistance, target.*e.limit, skill.*e.pierce);
            damage.*e.dealt = float(past) * rate * target.*e.bear * 0.01f;
        }
    }
    damage.elemental = std::max(0.f, damage.fire + damage.ice + damage.lightning);
    // Outside the immunity test above, and with neither pierce nor a bear percentage.
    const int dark = Calculator::CalDamEleDef(skill.darkDam * crit, target.darkDef, target.darkDefLimit, 0);
    damage.dark = std::max(0.f, rate * float(dark));
    return damage;
}

// Ten levels at a LevelDamExRate of 0.1 would give 1.5. The factor stays from 1 to 3, so a hero
// below his target loses nothing.
float CalLevelBonus(int levelsAbove) {
    return 1 + std::clamp(AppHelper::LevelDamExRate * float(levelsAbove) * 0.5f, 0.f, mostLevelBonus);
}

// A slay of 12.7 counts as 12 and slays at an hpRate of 0.12 or less; one below 1 does nothing.
bool IsSlain(const A& skill, const A& target, float hpRate) {
    const float threshold = std::trunc(std::max(skill.slay, target.slay));
    return threshold >= 1 && hpRate <= threshold / 100;
}

std::int64_t CalHpSteal(const A& caster, const Damage& damage) {
    std::int64_t sum = 0;
    for (const Steal& steal : steals)
        if (caster.*steal.hp > 0) sum += Stolen(damage.*steal.of, caster.*steal.hp);
    return sum;
}

std::int64_t CalMpSteal(const A& caster, const Damage& damage) {
    std::int64_t sum = 0;
    for (const Steal& steal : steals) {
        if (caster.*steal.mp <= 0) continue;
        const std::int64_t amount = Stolen(damage.*steal.of, caster.*steal.mp);
        // A row whose amount rounds to 0 still gives 1, also when the blow dealt nothing of its
        // kind.
        sum += amount == 0 ? 1 : amount;
    }
    return sum;
}

float CalStunChance(const A& skill, const A& target, float hpTaken) {
    float door = skill.dizzyDoorPt;
    // A door of 100 becomes 25 * 25 / 50 + 75 = 87.5. On 1000 life that leaves a divisor of 125,
    // so 50 HP taken give 40 percent.
    if (door >= softStunDoor)
        door = (door - softStunDoor) * 25 / (door - 50) + softStunDoor;
    else
        door -= target.selfDizzyDoorPt;
    return PercentOf(hpTaken, Plus(-door) * std::trunc(target.hp));
}

float CalChillExcess(const A& skill, const A& target, float ice) {
    return Excess(ice, target, chillThreshold, skill.iceSlowDoorToTargetPt);
}

float CalShockExcess(const A& skill, const A& target, float lightning) {
    return Excess(lightning, target, shockThreshold, skill.lightningDoorToTargetPt);
}
