#pragma once
// The next step of a skill: a level, or at every tenth level the breakthrough that lets it rise on. The authority takes
// it, pages and red dots ask whether it can be taken.
//
//     if (SkillSteps::CanRise(skill)) ShowDot();
#include "game/core/records/SGSkillDataOneCS.h"
#include "game/core/types/SGReward.h"

namespace SkillSteps {
constexpr std::uint32_t levelsOfAQuality = 10;
constexpr std::uint32_t lastLevelOnLoan = 75;  // of the player: up to it, skills that are not learned can be used

// Its quality must rise before its level can.
inline bool NeedsBreakthrough(const SGSkillDataOneCS& skill) { return skill.quality < skill.level / levelsOfAQuality; }

bool IsBelowPlayer(const SGSkillDataOneCS& skill);  // else its level stays
// The function that opens with the road, without which the quality stays.
constexpr std::uint32_t BreakthroughFunction(const SGSkillDataOneCS& skill) { return 3001 + skill.quality; }

List<SGReward> GetLevelCost(const SGSkillDataOneCS& skill);
List<SGReward> GetBreakthroughCost(const SGSkillDataOneCS& skill);

// The next step is open and can be paid. A breakthrough is not offered to a skill that could not rise after it.
bool CanRise(const SGSkillDataOneCS& skill);
}  // namespace SkillSteps
