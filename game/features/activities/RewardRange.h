#pragma once
// The rows of the reward table that belong to one event, and what each of them pays.
#include "game/core/rules/RewardRows.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/TableResMgr.h"

// In the order of the table.
inline List<Rec<ResRewardData>> GetRewardRange(const RewardRows& range) {
    List<Rec<ResRewardData>> rows;
    for (const Rec<ResRewardData>& row : GetAllRecord<ResRewardData>())
        if (range.Has(row->data.id)) rows.Add(row);
    return rows;
}

// A row stores its counts raised by its `offset`.
inline List<SGReward> GetPaidRewards(const ResRewardData& row) {
    List<SGReward> rewards = row.rewards;
    for (SGReward& reward : rewards) reward.count -= row.data.offset;
    return rewards;
}
