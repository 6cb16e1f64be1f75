/*
 * Defines the two totals as a table row with one function that reads the record and one that takes
 * a step, so pages can treat both alike.
 */
#include "game/features/shop/RechargeTotal.h"

#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "twins/settings.h"

// The record is looked up at each call, because this constant is set up at program start and could
// not hold it yet.
const RechargeTotal RechargeTotal::fair{
    AppHelper::RECHARGE_INT, []() -> const SGRechargeOneCS& { return *CNetSys::Instance()->gameCfg->recharge; },
    [](float amount) { CNetSys::Instance()->RechargeTakeItem(amount); }};
const RechargeTotal RechargeTotal::forever{
    AppHelper::FOREVERRECHARGE_INT,
    []() -> const SGRechargeOneCS& { return *CNetSys::Instance()->gameCfg->foreverRecharge; },
    [](float amount) { CNetSys::Instance()->ForeverRechargeTakeItem(amount); }};

bool RechargeTotal::HasStepToTake() const {
    const SGRechargeOneCS& total = state();
    // With a sum of 30, an untaken step at 30 counts and one at 50 does not. An empty list gives
    // false.
    return std::ranges::any_of(total.list, [&](const Rec<SGWarorderRewardOne>& step) {
        return !step->basetaked && step->condition_overseas <= total.money_overseas;
    });
}
