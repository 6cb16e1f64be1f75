// Purchases, and the steps that their two totals reach.
#include "game/core/resources/AudioMgr.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/account/MonthCardTerms.h"
#include "game/player/shop/Market.h"
#include "twins/account.h"
#include "twins/settings.h"

using enum Pb::CNetMsgID;

namespace {
// The amounts that the list lacks, each behind the one before it in the row. None goes, or an amount that returns to
// the table would pay twice. False when it has them all.
bool AddSteps(SGRechargeOneCS& state, const ResRechargeData& row) {
    const std::size_t had = state.list.size();
    // Marks where a missing amount goes. With 6 and 30 stored and a row of 6, 12, 30 and 68, the
    // 12 is placed behind the 6 and the 68 at the end.
    auto next = state.list.begin();
    for (const ConditionRewards& step : row.condition_rewards) {
        auto stored = std::ranges::find(state.list, step.condition, &SGWarorderRewardOne::condition_overseas);
        if (stored == state.list.end())
            stored = state.list.insert(
                next, Rec<SGWarorderRewardOne>::Make(SGWarorderRewardOne{.condition_overseas = step.condition}));
        // An insertion may move the list's storage, so the next place is taken from the iterator
        // just found or returned, not from the old one.
        next = stored + 1;
    }
    return state.list.size() > had;
}

void Start(CNetSys& net, const RechargeTotal& total) {
    const auto row = FindRow<ResRechargeData>("recharge", total.row);
    // Without a row the old total and its claims stay as they are.
    if (!row) return;
    SGRechargeOneCS& state = total.State();
    state.id = total.row;
    state.starttime = PlatformTime::Now().Date().Ticks();
    // The last day counts in full, up to its last second.
    state.endtime = LastSecondOf(row->end_time).Ticks();
    // A new start drops the money and, with the list, the marks of what was claimed.
    state.money_overseas = 0;
    state.list.clear();
    AddSteps(state, *row);
    net.LocalSaveGameCfg();
}

void Check(CNetSys& net, const RechargeTotal& total) {
    SGRechargeOneCS& state = total.State();
    // Starts over when there are no steps yet or the stored id names another row. An id of 0 alone
    // must not count as another row, or the total of such a save would be lost.
    if (state.list.empty() || (state.id != 0 && state.id != total.row)) return Start(net, total);
    state.id = total.row;  // old saves lack it
    const auto row = FindRow<ResRechargeData>("recharge", total.row);
    if (row && AddSteps(state, *row)) net.LocalSaveGameCfg();
}

void Add(CNetSys& net, const RechargeTotal& total, float amount) {
    // Written as a negation so that NaN is refused too, since each comparison with it is false.
    // Once added, it would turn the total into NaN for good. An amount of 0 passes.
    if (!(amount >= 0)) return Log::Warning("refused: {0} is no amount of money", amount);
    total.State().money_overseas += amount;
    net.LocalSaveGameCfg();
}

void Take(CNetSys& net, const RechargeTotal& total, float amount) {
    const auto steps = total.GetSteps();
    const auto step =
        std::ranges::find(steps, amount, [](const auto& each) { return each.stored->condition_overseas; });
    const bool taken = step != steps.end() && step->stored->basetaked;
    PlayClaimSound(taken);
    if (step == steps.end() || taken) return;
    // This mark stops a second claim of the same step. It is set before the rewards go out and
    // stored by the save below.
    step->stored->basetaked = true;
    net.AddItems(step->terms->rewards, true);
    net.LocalSaveGameCfg();
    Announce(E_Recharge);
}
}  // namespace

void CNetSys::CheckInitRecharge() { Check(*this, RechargeTotal::fair); }
void CNetSys::CheckInitForeverRecharge() { Check(*this, RechargeTotal::forever); }
void CNetSys::InitRecharge() { Start(*this, RechargeTotal::fair); }
void CNetSys::InitForeverRecharge() { Start(*this, RechargeTotal::forever); }
void CNetSys::RechargeTakeItem(float condition) { Take(*this, RechargeTotal::fair, condition); }
void CNetSys::ForeverRechargeTakeItem(float condition) { Take(*this, RechargeTotal::forever, condition); }
void CNetSys::ForeverRechargeMoneyAdd(float num) { Add(*this, RechargeTotal::forever, num); }

void CNetSys::RechargeMoneyAdd(float num) {
    // After the end this does nothing, while the permanent total goes on growing through
    // RecordMoneyAdd.
    if (!IsRechargeOver()) Add(*this, RechargeTotal::fair, num);
}

void CNetSys::RecordMoneyAdd(float num) {
    RechargeMoneyAdd(num);
    ForeverRechargeMoneyAdd(num);
}

// At the very tick of the end the time left is 0, and the recharge still counts as open.
bool CNetSys::IsRechargeOver() const { return GetRechargeLeftTime() < 0; }
DateTime CNetSys::GetRechargeStartTime() const { return DateTime(gameCfg->recharge->starttime); }
DateTime CNetSys::GetRechargeEndTime() const { return DateTime(gameCfg->recharge->endtime); }
std::int64_t CNetSys::GetRechargeLeftTime() const { return gameCfg->recharge->endtime - Now().Ticks(); }

void CNetSys::RechargeTime10DaysLeftMove() {
    // Both dates move back by the same ten days, so the length stays while the time left shrinks:
    // 12 days left become 2, and with 8 left the recharge is over.
    gameCfg->recharge->starttime = GetRechargeStartTime().AddDays(-10).Ticks();
    gameCfg->recharge->endtime = GetRechargeEndTime().AddDays(-10).Ticks();
    Log::Info("前移10天成功!");
    LocalSaveGameCfg();
}

void CNetSys::BuyDiamondCallBack(float money) {
    const auto row = FindRow<ResRechargeData>("recharge", AppHelper::BUYDIAMOND);
    if (!row) return;
    const auto pack = std::ranges::find(row->condition_rewards, money, &ConditionRewards::condition);
    // The money must equal the amount of a pack exactly. Otherwise nothing is given and neither
    // total grows.
    if (pack == row->condition_rewards.end()) return;
    AddItems(pack->rewards, true);
    RecordMoneyAdd(money);
    Announce(E_Recharge);
}

void CNetSys::RecordPrivilegeCardMoney(MonthCardType type) {
    const MonthCardTerms* card = MonthCardTerms::Of(type);
    const int step = card ? card->priceStep : 0;
    const auto prices = FindRow<ResRechargeData>("recharge", AppHelper::PRIVILEGECARD);
    // The step is an index into the amounts of the price row. One past the end is logged, and no
    // money is recorded.
    if (!prices || step >= prices->condition_rewards.Count()) return Log::Error("card {0} has no price", int(type));
    RecordMoneyAdd(prices->condition_rewards[std::size_t(step)].condition);
}

void CNetSys::BuyPrivilege(MonthCardType type) {
    if (!MonthCardTerms::Of(type)) return Log::Warning("refused: there is no month card {0}", int(type));
    // Tested before the price is recorded, so an order for the card already in force, or after the
    // permanent one, leaves the totals alone.
    if (accountCS->buy_forever || GetAdMonthCardType() == type) return;
    // The price comes first, so that the backup which the card makes holds it.
    RecordPrivilegeCardMoney(type);
    if (type == MonthCardType::CardForever) gameCfg->privilege->privilge4 = true;
    // The permanent card's mark must also be saved by now, because BuyMonthCard ends with a backup
    // of everything.
    LocalSaveGameCfg();
    BuyMonthCard(type);
    Announce(E_Warorder);
}
