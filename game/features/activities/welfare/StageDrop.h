#pragma once
// Meals and free boxes have a drop table for each stage of the main line; their ids lie a hundred apart.
#include "game/core/types/SGReward.h"

List<SGReward> RollStageDrop(std::uint32_t dropOfFirstStage);  // nothing for a stage without tables
