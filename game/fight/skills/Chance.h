#pragma once
// The rolls of combat: a chance in percent against a whole number from 0 to 99. Each call draws once, whatever the
// chance.
#include "engine/base/Random.h"

inline int RollPercent() { return Random::Range(0, 100); }
inline bool Beats(float chance) { return chance > float(RollPercent()); }
// For the rates of attribute groups: 0 still passes once in a hundred.
inline bool Reaches(float chance) { return chance >= float(RollPercent()); }
