#pragma once
// Bonuses and chances of the fight, which the tables give in percent.
#include "engine/base/Random.h"

inline float Plus(float percent) { return 1 + percent * 0.01f; }  // as a factor

// A chance against a whole number from 0 to 99. Each call draws once, whatever the chance.
inline int RollPercent() { return Random::Range(0, 100); }
inline bool Beats(float chance) { return chance > float(RollPercent()); }
// For the rates of attribute groups: 0 still passes once in a hundred.
inline bool Reaches(float chance) { return chance >= float(RollPercent()); }
