// The three war orders: by the player's level, by the points of his daily tasks and by his runs in the endless tower.
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/settings.h"

namespace {
// Runs three reward tracks that share one set of methods, each picked by its number from the
// tracks table. CheckInitWarorder is the entry: it builds a missing order, renews a rolling one
// whose time is over and adds steps the row has gained. The WoXxxChangeRecord methods move an
// order's progress, and TakeWoReward hands out the steps up to it, with more for a bought order.
// The orders live in gameCfg beside a list of ended ones, with which Change swaps them.
enum Term { Rolling = 0, FixedDates = 1, NoEnd = 2 };

constexpr struct Track {
    std::uint32_t number;
    Rec<SGWarorderOneCS> SGGameCfgCS::*state;
    const char *restarted, *grown, *moved;  // for the log
} tracks[] = {
    {AppHelper::LEVELWO_INT, &SGGameCfgCS::wolevel, "重开战令-level", "战令-续增-等级", "level前移10天成功!"},
    {AppHelper::ACTIVEWO_INT, &SGGameCfgCS::woactive, "重开战令-active", "战令-续增-活跃", "active前移10天成功!"},
    {AppHelper::PETWO_INT, &SGGameCfgCS::wopet, "重开战令-pet", "战令-续增-宠物", "diamond前移10天成功!"},
};

// Null for an unknown number. Callers that use the result untested have already got a record from
// GetWoSGOne for the same number.
const Track* FindTrack(std::uint32_t number) {
    const Track* track = std::ranges::find(tracks, number, &Track::number);
    return track == std::end(tracks) ? nullptr : track;
}

Rec<ResWarorderData> RowOf(std::uint32_t track) { return FindRow<ResWarorderData>("war order", track); }

// False when the order has all steps of the row.
bool AddSteps(SGWarorderOneCS& order, const ResWarorderData& row) {
    const std::size_t had = order.list.size();
    // Goes by position: an order with 30 steps and a row with 35 gets indexes 30 to 34, and the
    // marks on the old steps stay. So a row may grow only at its end; a step put in the middle
    // would shift the others.
    for (std::size_t i = had; i < row.condition_rewards.size(); ++i) {
        const ResConditionId& step = row.condition_rewards[i];
        order.list.Add(Rec<SGWarorderRewardOne>::Make(
            SGWarorderRewardOne{.id = step.id, .condition_overseas = float(step.condition)}));
    }
    return order.list.size() > had;
}

std::optional<std::pair<DateTime, DateTime>> DatesOf(const ResWarorderData& row, DateTime now) {
    switch (row.warorder_type) {
        case NoEnd:
            // Placeholder dates: IsWoOver asks for the type first and does not read the end of
            // such an order.
            return std::pair(now, now);
        case FixedDates:
            return std::pair(row.start_time.Date(), LastSecondOf(row.end_time));
        case Rolling:
            if (row.lastdays == 0) Log::Warning("警告，持续天数为 0");
            // Starts at midnight of the present day. With lastdays 30, an order made on 1 May
            // takes its end from 31 May.
            return std::pair(now.Date(), LastSecondOf(now.AddDays(row.lastdays)));
        default:
            Log::Error("配表错误：类型溢出");
            return {};
    }
}

// What is still to be had of a step, which is then marked as taken.
List<SGReward> Claim(SGWarorderRewardOne& step, const ResWarorderRewardData& row, bool bought) {
    List<SGReward> rewards;
    // exchange marks the step and returns the old mark in one go. Unbought, a first call gives the
    // bases; after the purchase a second gives only the extra rewards, and a third gives nothing.
    if (!std::exchange(step.basetaked, true)) rewards = row.bases;
    // bought is tested first, so that an unbought order does not mark the extra part as taken.
    if (bought && !std::exchange(step.moretaked, true)) Append(rewards, row.more);
    return rewards;
}

bool HasStepToTake(const SGWarorderOneCS& order) {
    // Progress is not looked at: a step not yet reached also counts as something left.
    return std::ranges::any_of(order.list, [&](const Rec<SGWarorderRewardOne>& step) {
        return !step->basetaked || (order.buy && !step->moretaked);
    });
}

bool Runs(const SGWarorderOneCS& order) {
    const std::int64_t now = PlatformTime::Now().Ticks();
    // Both ends belong to the run. Unlike IsWoOver, this also fails when the clock stands before
    // the start.
    return order.startdate <= now && now <= order.enddate;
}

// An order that began while the clock stood ahead would last for as long. It is renewed once it has nothing more to
// give, since it is the clock of now that may be wrong.
bool IsSpentAhead(const SGWarorderOneCS& order) {
    return DateTime(order.startdate) - PlatformTime::Now() > DateTime::secondsADay && !HasStepToTake(order);
}

void Changed(CNetSys& net) {
    net.LocalSaveGameCfg();
    Announce(Pb::CNetMsgID::E_Warorder);
}

// The order that ends is kept. When it was a wrong clock that ended it, it goes on with its points and its purchase.
void Change(CNetSys& net, std::uint32_t track, SGWarorderOneCS& order) {
    List<Rec<SGWarorderOneCS>>& ended = net.gameCfg->ended_orders;
    const Rec<SGWarorderOneCS> before = RecordWith(ended, &SGWarorderOneCS::id, track);
    // Has to be worked out before the swap, after which before holds the other order.
    const bool goesOn = before && Runs(*before);
    if (!goesOn && !CNetSys::IsWoOver(order) && !IsSpentAhead(order)) return;
    // Swaps the contents, not the handles, so a caller's handle to the order sees the new state.
    // Say a clock set ahead ended an order and began another: once the clock is back, the old one
    // runs again and returns, and the later one takes its place in the list.
    std::swap(order, before ? *before : *ended.emplace_back(Rec<SGWarorderOneCS>::Make()));
    net.LocalSaveGameCfg();
    if (goesOn) return;
    Log::Info("{0}", FindTrack(track)->restarted);
    net.InitWarorder(track);
}
}  // namespace

Rec<SGWarorderOneCS> CNetSys::GetWoSGOne(std::uint32_t track) const {
    if (const Track* found = FindTrack(track)) return (*gameCfg).*found->state;
    Log::Error("GetWoSGOne 传入的参数有误 :{0}", track);
    return {};
}

void CNetSys::CheckInitWarorder(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    const auto row = RowOf(track);
    if (!order || !row) return;
    // Also ensures that the id equals the track before Change runs, which finds an ended order by
    // that id.
    if (order->list.empty() || order->id != track) return InitWarorder(track);
    if (row->warorder_type == Rolling && row->endcontinue && !Runs(*order)) Change(*this, track, *order);
    // Needed after Change too: an order brought back from the ended list may lack steps added
    // since. Where nothing is new, it does nothing.
    WoContinueAdd(track);
}

void CNetSys::InitWarorder(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    const auto row = RowOf(track);
    const auto dates = order && row ? DatesOf(*row, Now()) : std::nullopt;
    // Without dates the old order stays as it was. Otherwise the record is replaced whole, with
    // purchase and taken steps; the level track begins at the player's level, at least 1, the
    // other two at 0.
    if (!dates) return;
    *order = {.id = track,
              .warorder_type = row->warorder_type,
              .startdate = dates->first.Ticks(),
              .enddate = dates->second.Ticks(),
              .condition_overseas = track == AppHelper::LEVELWO_INT ? float(std::max(GetLevel(), 1u)) : 0};
    AddSteps(*order, *row);
    LocalSaveGameCfg();
}

void CNetSys::WoContinueAdd(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    const auto row = RowOf(track);
    if (!order || !row || !AddSteps(*order, *row)) return;
    Log::Info("{0}", FindTrack(track)->grown);
    LocalSaveGameCfg();
}

void CNetSys::BuyWo(std::uint32_t track) {
    // Stops a second purchase. BuyWoCallback has no such test and records the money each time it
    // is called.
    if (!WoStat(track)) BuyWoCallback(track);
}

void CNetSys::BuyWoCallback(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    if (!order) return;
    order->buy = true;
    // Without the row the purchase still stands; only the record of the money is left out.
    if (const auto row = RowOf(track)) RecordMoneyAdd(row->money());
    Changed(*this);
}

Rec<SGWarorderRewardOne> CNetSys::GetWoStep(std::uint32_t track, float threshold) const {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    // An exact comparison of floats: the threshold should come from a step itself or from the same
    // whole number turned into float.
    return order ? RecordWith(order->list, &SGWarorderRewardOne::condition_overseas, threshold) : nullptr;
}

void CNetSys::TakeWoReward(std::uint32_t track, float threshold) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    if (!order || order->condition_overseas < threshold) return;
    for (const Rec<SGWarorderRewardOne>& step : order->list) {
        // Goes on after a match, since several steps may share a threshold.
        if (step->condition_overseas != threshold) continue;
        const auto row = FindRow<ResWarorderRewardData>("war order's reward", step->id);
        // Skipped before Claim marks anything, so the step can still be taken once its row is
        // found.
        if (!row) continue;
        AddItems(Claim(*step, *row, order->buy), true);
        Changed(*this);
    }
}

void CNetSys::Wo10DayLeftMove(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    if (!order) return;
    // Both dates move alike, so the length stays: 1 to 31 May becomes 21 April to 21 May.
    for (std::int64_t* date : {&order->startdate, &order->enddate}) *date = DateTime(*date).AddDays(-10).Ticks();
    Log::Warning("{0}", FindTrack(track)->moved);
    LocalSaveGameCfg();
}

bool CNetSys::WoStat(std::uint32_t track) const {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    return order && order->buy;
}

float CNetSys::WoCondition(std::uint32_t track) const {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    return order ? order->condition_overseas : 0;
}

bool CNetSys::IsWoHasDatetimeLimit(const SGWarorderOneCS& order) { return order.warorder_type != NoEnd; }
bool CNetSys::IsWoOver(const SGWarorderOneCS& order) { return IsWoHasDatetimeLimit(order) && GetWoLeftTime(order) < 0; }
std::int64_t CNetSys::GetWoLeftTime(const SGWarorderOneCS& order) { return order.enddate - Now().Ticks(); }

bool CNetSys::IsthisWoShow(std::uint32_t track) const {
    const Rec<SGWarorderOneCS> order = GetWoSGOne(track);
    if (!order) Log::Error("IsthisWoShow 传入的参数有误 :{0}", track);
    return order && !IsWoOver(*order);
}

void CNetSys::WoLevelChangeRecord() {
    // Sets the level outright, while the other two tracks add to what they have.
    gameCfg->wolevel->condition_overseas = float(GetLevel());
    Changed(*this);
}

void CNetSys::WoActiveChangeRecord(int points) {
    float& progress = gameCfg->woactive->condition_overseas;
    // Points may be negative, but progress stops at 0: 5 with -8 gives 0.
    progress = std::max(0.f, progress + float(points));
    Changed(*this);
}

void CNetSys::WoPetChangeRecord(int count) {
    // The sign is dropped, so 3 and -3 both add 3 and the progress cannot fall.
    gameCfg->wopet->condition_overseas += std::abs(float(count));
    Changed(*this);
}
