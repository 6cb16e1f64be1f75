#pragma once
// Meals and free boxes have a drop table for each stage of the main line; their ids lie a hundred apart.
#include "game/core/rules/GameItemHelper.h"
#include "game/features/common/names/Stages.h"
#include "game/player/CNetSys.h"

// Nothing for a stage without tables.
inline List<SGReward> RollStageDrop(std::uint32_t dropOfFirstStage) {
    constexpr int idsApart = 100;
    const int stage = CNetSys::Instance()->GetMainMapStage();
    if (stage < 1 || stage > Stages::count) return {};
    return GameItemHelper::GetOneDrop(dropOfFirstStage + std::uint32_t(idsApart * (stage - 1)), false, 0);
}
