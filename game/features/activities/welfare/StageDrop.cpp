/*
 * Turns a first-stage drop id into the rewards for the player's current stage.
 */
#include "game/features/activities/welfare/StageDrop.h"

#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/names/Stages.h"
#include "game/player/CNetSys.h"

List<SGReward> RollStageDrop(std::uint32_t dropOfFirstStage) {
    constexpr int idsApart = 100;
    const int stage = Net().GetMainMapStage();
    if (stage < 1 || stage > Stages::count) return {};
    // Stage 1 uses the given id itself; 94004 becomes 94204 at stage 3.
    return GameItemHelper::GetOneDrop(dropOfFirstStage + std::uint32_t(idsApart * (stage - 1)), false, 0);
}
