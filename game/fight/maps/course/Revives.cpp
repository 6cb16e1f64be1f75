/*
 * Pays for a revive with one coin while any is held, otherwise with diamonds, and counts down the
 * revives left.
 */
#include "game/fight/maps/course/Revives.h"

#include "game/core/rules/GameItemHelper.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/platform/AnalyticsMgr.h"

namespace {

List<SGReward> Cost() {
    if (Revives::GetCoins() > 0) return {{AppHelper::reborn_coin, 1}};
    return {{AppHelper::gold_stone, Revives::GetPrice()}};
}
}  // namespace

std::int64_t Revives::GetCoins() { return Net().GetItemNum(AppHelper::reborn_coin); }

int Revives::GetPrice() { return Config(ConfigId::revivePrice); }

bool Revives::CanPay() const { return lastRebornNum > 0 && Net().GetShortItem(Cost()) == 0; }

bool Revives::Pay() {
    // Fixed before paying: once the last coin is spent, Cost() would name diamonds, and a revive
    // by coin would be reported as spent diamonds.
    const List<SGReward> cost = Cost();
    // The count is tested first, so nothing is taken when no revive is left.
    if (lastRebornNum < 1 || !Net().Pay(cost)) return false;
    if (cost[0].id == AppHelper::gold_stone) AnalyticsMgr::CostDiamond("复活", cost[0].count);
    --lastRebornNum;
    return true;
}

void Revives::UseFree() { lastRebornNum = std::max(lastRebornNum - 1, 0); }
