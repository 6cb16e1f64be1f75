#pragma once
// Reward rows that many features share, each by its own range of ids, and the goals of achievements and daily tasks.
#include "engine/base/Rec.h"
#include "game/core/tables/TableIdx.h"
#include "game/core/types/LocalText.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

class Cells;
namespace Res_Table {
class ResRewardInfo;
class ResAchieveInfo;
}  // namespace Res_Table

struct ResRewardData {
    static constexpr TableIdx table = TableIdx::cIdxReward;
    ResRewardData(const Res_Table::ResRewardInfo& row, Cells& cells);

    List<SGReward> rewards;
    struct Row {
        std::uint32_t id = 0;
        std::uint32_t level = 0;  // a bound whose unit depends on the feature
        int offset = 0;
        std::uint32_t level_min = 0, level_max = 0;  // account levels
        std::uint32_t reward_num = 0, icon = 0;
        int stage = 0;  // main-map stage
    } data;
};

struct ResAchieveData {
    static constexpr TableIdx table = TableIdx::cIdxAchieve;
    ResAchieveData(const Res_Table::ResAchieveInfo& row, Cells& cells);

    TaskTypeEnum task_type;
    LocalText desc;
    std::string icon;
    AchieveEnum type;
    SGReward rewards;
    struct Row {
        std::uint32_t id = 0;
        int need_num = 0;
        std::uint32_t map = 0;
    } data;
};
