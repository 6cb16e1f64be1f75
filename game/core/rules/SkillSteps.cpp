/*
 * Prices the next step of a skill and tells whether the player can take it now. CanRise first
 * wants the skill below the player's level, then NeedsBreakthrough decides between a level and a
 * breakthrough. Either cost is read from the experience row one above the current level or
 * quality, and FindShortItem must return 0 for it.
 */
#include "game/core/rules/SkillSteps.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Costs.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Growth.h"

bool SkillSteps::IsBelowPlayer(const SGSkillDataOneCS& skill) {
    return skill.level < PlayerState::Current().GetLevel();
}

List<SGReward> SkillSteps::GetLevelCost(const SGSkillDataOneCS& skill) {
    // A skill at level 9 pays by row 10; past the last row the cost is empty.
    const auto row = AppHelper::GetExpData(skill.level + 1);
    return row ? ToCost(row->skillup, skill.id) : List<SGReward>();
}

List<SGReward> SkillSteps::GetBreakthroughCost(const SGSkillDataOneCS& skill) {
    const auto row = AppHelper::GetExpData(skill.quality + 1);
    return row ? ToCost(row->skillbreak, skill.id) : List<SGReward>();
}

bool SkillSteps::CanRise(const SGSkillDataOneCS& skill) {
    if (!IsBelowPlayer(skill)) return false;
    const PlayerState& player = PlayerState::Current();
    // The row is tested on its own because an empty cost alone would not show that the next level
    // is missing.
    if (!NeedsBreakthrough(skill))
        return AppHelper::GetExpData(skill.level + 1) && FindShortItem(player, GetLevelCost(skill)) == 0;
    // An empty cost refuses the breakthrough, whether the row is missing or lists nothing.
    const List<SGReward> cost = GetBreakthroughCost(skill);
    return GameItemHelper::CheckFuncUnlock(BreakthroughFunction(skill)) && !cost.empty() &&
           FindShortItem(player, cost) == 0;
}
