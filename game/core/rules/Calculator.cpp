/*
 * Chances and defence ratios come from a / (a + b), which grows ever more slowly towards 1, and
 * are then held between a floor and a cap. The damage methods take off the share that CalDefOrmDef
 * or CalEleDef gives.
 */
#include "game/core/rules/Calculator.h"

#include <algorithm>

#include "game/core/types/Rounding.h"

namespace {
constexpr float defenceForHalf = 4000;  // this much defence halves the damage
constexpr float leastRatio = 0.05f;
}  // namespace

float Calculator::CalAimRate(float aim, float miss) {
    // Also keeps the division below from meeting 0 / 0.
    if (aim <= 0) return 5;
    float ratio = aim / (aim + std::max(miss, 0.f));
    // An aim of 300 against a miss of 100 gives 75.
    return ratio < leastRatio ? 5 : std::min(ratio, 0.99f) * 100;
}

float Calculator::CalLuckRate(float luck, float resist) { return CalAimRate(luck, resist); }

float Calculator::CalDefOrmDef(float, float def, float maxDef) {
    // The floor holds without any defence too, so CalAtkDef takes off at least a twentieth.
    if (def <= 0) return leastRatio;
    float ratio = def / (def + defenceForHalf);
    return ratio < leastRatio ? leastRatio : std::min(ratio, maxDef);
}

int Calculator::CalAtkDef(float atk, float defence) {
    return std::max(0, FloatInt(atk * (1 - CalDefOrmDef(atk, defence, 0.9f))));
}

int Calculator::CalDamEleDef(float eleDam, float eleDef, float maxDef, float eleDefThr) {
    // With eleDef 80, maxDef 75 and eleDefThr 10, 65 percent is taken off.
    return FloatInt(eleDam * (1 - (CalEleDef(eleDef, maxDef, eleDefThr) - eleDefThr) * 0.01f));
}

float Calculator::CalEleDef(float eleDef, float maxDef, float) { return std::min(eleDef, maxDef); }

float Calculator::CalDPSCritDam(float dam, float crit, float critDam) {
    return (1 + critDam * 0.01f) * ((1 + std::clamp(crit, 5.f, 95.f) * 0.01f) * dam);
}
