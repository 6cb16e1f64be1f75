#pragma once
// How far a skill goes before it needs something: a breakthrough, or being learned.
#include "game/core/records/SGSkillDataOneCS.h"

namespace SkillSteps {
constexpr std::uint32_t levelsOfAQuality = 10;
constexpr std::uint32_t lastLevelOnLoan = 75;  // of the player: up to it, skills that are not learned can be used

// Its quality must rise before its level can.
inline bool NeedsBreakthrough(const SGSkillDataOneCS& skill) { return skill.quality < skill.level / levelsOfAQuality; }
}  // namespace SkillSteps
