/*
 * Turns reward and achievement rows into records: Cells reads the reward cells, and the plain
 * numbers go into a nested data struct.
 */
#include "game/core/tables/Rewards.h"

#include "game/core/tables/Cells.h"
#include "schema/tables/rewards.pb.h"

ResRewardData::ResRewardData(const Res_Table::ResRewardInfo& row, Cells& cells)
    : rewards(cells.Rewards("rewards", row.rewards())),
      data{.id = row.id(),
           .level = row.level(),
           .offset = row.offset(),
           .level_min = row.level_min(),
           .level_max = row.level_max(),
           .reward_num = row.reward_num(),
           .icon = row.icon(),
           .stage = row.stage()} {}

// data is filled by position, so its values must stay in the order in which Row declares id,
// need_num and map.
ResAchieveData::ResAchieveData(const Res_Table::ResAchieveInfo& row, Cells& cells)
    : task_type(TaskTypeEnum(row.task_type())),
      desc(TextsOf(row.desc())),
      icon(row.icon()),
      type(AchieveEnum(row.type())),
      rewards(cells.Reward("rewards", row.rewards())),
      data{row.id(), row.need_num(), row.map()} {}
