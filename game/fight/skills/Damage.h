#pragma once
// The numbers of one blow on one target. Nothing here rolls or changes anything: SkillEvtDam hands in the attributes of
// the skill, the target and the caster, and what the dice said.
#include <cstdint>

#include "game/core/types/SGAttrInfo.h"

// The most that a target keeps off; the hero's page shows no more either.
constexpr float mostArmourRatio = 0.9f;
constexpr float mostPhysicalResistance = 95;  // percent, armour included

struct Blow {
    float rate = 1;  // 1: the skill's full damage
    bool crit = false, doubled = false, tripled = false;
    bool targetBleeds = false, targetParalysed = false;
    float distance = 0;  // from the caster, on the ground
    float skillDist = 0;
};

struct Damage {
    float physical = 0;
    float fire = 0, ice = 0, lightning = 0;
    float elemental = 0;  // the three together
    float dark = 0;       // is dealt as true damage
};

Damage CalDamage(const SGAttrInfo& skill, const SGAttrInfo& target, const Blow& blow);
// The factor on the rate of a hero who is so many levels above his target.
float CalLevelBonus(int levelsAbove);
bool IsSlain(const SGAttrInfo& skill, const SGAttrInfo& target, float hpRate);

// What the caster's pools gain.
std::int64_t CalHpSteal(const SGAttrInfo& caster, const Damage& damage);
std::int64_t CalMpSteal(const SGAttrInfo& caster, const Damage& damage);

// In percent, of a blow that took so much HP.
float CalStunChance(const SGAttrInfo& skill, const SGAttrInfo& target, float hpTaken);
// By how many percent of the target's life the cold or the lightning of a blow passes its threshold; below 0: it
// doesn't.
float CalChillExcess(const SGAttrInfo& skill, const SGAttrInfo& target, float ice);
float CalShockExcess(const SGAttrInfo& skill, const SGAttrInfo& target, float lightning);
