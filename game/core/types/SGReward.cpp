/*
 * Converts a reward to a key line and back, with quality travelling as level.
 */
#include "game/core/types/SGReward.h"

#include <cmath>

SGKeyValue::SGKeyValue(const SGReward& reward) : id(reward.id), value(float(reward.count)), level(reward.quality) {}

// NaN, infinity and magnitudes from 9.2e18 up give a count of 0, since casting a float outside
// int64 is undefined.
SGReward::SGReward(const SGKeyValue& line)
    : id(line.id),
      count(std::isfinite(line.value) && std::fabs(line.value) < 9.2e18f ? std::int64_t(line.value) : 0),
      quality(line.level) {}
