#include "game/player/maps/TimeAway.h"

#include "game/core/framework/SpentMoments.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/ads/AdInfo.h"
#include "twins/account.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
constexpr double minute = 60;

SpentMoments Collections() { return SpentMoments("OfflineRewards"); }
int WholeMinutes(double seconds) { return int(std::clamp(seconds / minute, 0.0, 2e9)); }

double SecondsAhead(std::int64_t date) { return DateTime::FromBinary(date) - PlatformTime::Now(); }

bool MoveToNow(std::int64_t& start) {
    if (SecondsAhead(start) <= 0) return false;
    start = PlatformTime::Now().ToBinary();
    return true;
}

bool MoveAllToNow(const auto& lines) {
    bool moved = false;
    for (const auto& line : lines) moved |= MoveToNow(line->last_die_time);
    return moved;
}

// The next midnight is waited for, a later one was never meant.
bool IsWronglyAhead(std::int64_t date) { return SecondsAhead(date) > DateTime::secondsADay; }

// Whether the clock stood before the day of the first start and has leapt back. Days that passed one by one until then
// tell that it was the first start which stood ahead.
bool HasLeaptBack(const CNetSys& net) {
    const DateTime now = PlatformTime::Now(), first = net.GetFirstTime().Date();
    const DateTime last = DateTime::FromBinary(net.GetLastOnlineTime());
    return last < first && now >= first && now - last > DateTime::secondsADay;
}

// The events of a new player begin on the day of his first start. While the clock stands before that day, they begin
// on the one that it shows, and go back when the clock leaps back.
std::optional<DateTime> FindRightDay(const CNetSys& net, std::int64_t begin) {
    const DateTime first = net.GetFirstTime().Date();
    if (IsWronglyAhead(begin)) return PlatformTime::Now().Date();
    if (HasLeaptBack(net) && DateTime::FromBinary(begin) < first) return first;
    return {};
}

// All dates of such an event, of which the first is its beginning.
bool MoveFirstEvent(const CNetSys& net, const std::vector<std::int64_t*>& dates) {
    const std::optional<DateTime> day = FindRightDay(net, *dates[0]);
    if (!day) return false;
    const double shift = *day - DateTime::FromBinary(*dates[0]).Date();
    for (std::int64_t* date : dates) *date = DateTime::FromBinary(*date).AddSeconds(shift).ToBinary();
    return true;
}

bool MoveFirstWeek(CNetSys& net) {
    const bool moved = MoveFirstEvent(net, {&net.activity7DayCS->begin_time});
    if (moved) net.LocalSaveActivity7DayCS();
    return moved;
}

bool MoveFifteenNights(CNetSys& net) {
    SGFestivalCS& nights = *net.gameCfg->newbie;
    const bool moved = MoveFirstEvent(net, {&nights.starttime, &nights.endtime});
    if (moved) net.LocalSaveGameCfg();
    return moved;
}

bool MoveNewcomersGifts(CNetSys& net) {
    const Rec<SGActivityGiftOneCS> gifts = net.GetActivityGiftData(ActivityVersion::newcomer);
    if (!gifts) return false;
    std::vector<std::int64_t*> dates{&gifts->start_time, &gifts->end_time, &gifts->disappear_time};
    for (const Rec<SGActivityGiftItemCS>& gift : gifts->items)
        if (gift->set_time != 0) dates.push_back(&gift->set_time);
    const bool moved = MoveFirstEvent(net, dates);
    if (moved) net.LocalSaveShopData();
    return moved;
}

// None lasts for a day. The longest time may have fallen since one began, so no shorter one is touched.
bool CutBonuses(CNetSys& net) {
    bool cut = false;
    for (const Rec<SGAdBuffOneCS>& bonus : net.accountCS->adbuff_lst) {
        if (!IsWronglyAhead(bonus->end_time)) continue;
        bonus->end_time = PlatformTime::Now().AddSeconds(AdInfo::LongestTime()).ToBinary();
        cut = true;
    }
    if (cut) net.LocalSaveAccountData();
    return cut;
}

// Hosting goes on from here, with the time that it was seen to run.
bool MoveHosting(CNetSys& net) {
    SGEnrollRefreshCS& hosting = *net.enrollRefreshCS;
    const DateTime start = DateTime::FromBinary(hosting.offline_last_die_time), now = PlatformTime::Now();
    if (!hosting.offline_is_on || hosting.offline_is_end || start <= now) return false;
    const double run = DateTime::FromBinary(net.GetLastOnlineTime()) - start;
    hosting.offline_last_die_time =
        now.AddSeconds(-std::clamp(run, 0.0, hosting.offline_spawn_interval * minute)).ToBinary();
    net.LocalSaveEnrollRefreshCS();
    return true;
}

// Nobody has played before this day. A device whose battery was empty shows an earlier one until it finds a network.
DateTime FirstDayOfAll() { return *DateTime::Of(2022, 1, 1); }

// A clock that stood before the game existed cannot have told the day of the first start.
void CorrectFirstStart(CNetSys& net) {
    const DateTime last = DateTime::FromBinary(net.GetLastOnlineTime()), now = PlatformTime::Now();
    if (net.GetFirstTime() >= FirstDayOfAll() || last >= FirstDayOfAll() || now < FirstDayOfAll()) return;
    net.gameCfg->first_login_record = now.ToBinary();
    net.LocalSaveGameCfg();
}

// What still ran when the clock leapt and ends before the first start was bought while the clock stood behind.
void ResumeCards(CNetSys& net, double leap) {
    SGAccountDataCS& account = *net.accountCS;
    const double last = DateTime::FromBinary(net.GetLastOnlineTime()).Seconds(),
                 first = net.GetFirstTime().Date().Seconds();
    for (std::int64_t* end : {&account.no_ad_card, &account.ad_card1_end, &account.ad_card2_end, &account.ad_card3_end})
        if (double(*end) > last && double(*end) < first) *end += std::int64_t(leap);
    net.LocalSaveAccountData();
}

void ResumeOrders(CNetSys& net, double leap) {
    const std::int64_t last = DateTime::FromBinary(net.GetLastOnlineTime()).Ticks(),
                       first = net.GetFirstTime().Date().Ticks();
    for (const auto& order : {net.gameCfg->wolevel, net.gameCfg->woactive, net.gameCfg->wopet}) {
        if (order->enddate <= last || order->enddate >= first) continue;
        for (std::int64_t* date : {&order->startdate, &order->enddate})
            *date = DateTime(*date).AddSeconds(leap).Ticks();
    }
    net.LocalSaveGameCfg();
}

constexpr TimeAway::Wait waits[] = {
    {"offline reward",
     [](CNetSys& net) {
         if (SecondsAhead(net.GetHangupRecordTime()) <= 0) return false;
         net.SetHangupRecordTime();
         return true;
     }},
    {"offline hosting", MoveHosting},
    {"next video",
     [](CNetSys& net) {
         const bool moved = MoveToNow(net.adCDTimeCS->ad_last_die_time);
         if (moved) net.LocalSaveAdCDTimeData();
         return moved;
     }},
    {"free boxes",
     [](CNetSys& net) {
         const bool moved = MoveAllToNow(net.enrollRefreshCS->boxs);
         if (moved) net.LocalSaveEnrollRefreshCS();
         return moved;
     }},
    {"medicines",
     [](CNetSys& net) {
         const bool moved = MoveAllToNow(net.accountCS->medicine_lst);
         if (moved) net.LocalSaveAccountData();
         return moved;
     }},
    {"bonuses of videos", CutBonuses},
    {"gifts of the first week", MoveFirstWeek},
    {"newcomer's gifts", MoveNewcomersGifts},
    {"fifteen nights", MoveFifteenNights},
};
}  // namespace

std::span<const TimeAway::Wait> TimeAway::Waits() { return waits; }

void TimeAway::ResumePurchases(CNetSys& net) {
    if (net.GetLastOnlineTime() == 0) return;
    CorrectFirstStart(net);
    if (!HasLeaptBack(net)) return;
    const double leap = PlatformTime::Now() - DateTime::FromBinary(net.GetLastOnlineTime());
    ResumeCards(net, leap);
    ResumeOrders(net, leap);
}

void TimeAway::FollowClock(CNetSys& net) {
    ResumePurchases(net);
    for (const Wait& wait : waits)
        if (wait.followClock(net)) Log::Info("the clock was put right: {0}", wait.name);
}

void TimeAway::NoteCollected(DateTime lastCollected, DateTime now) { Collections().Leave(lastCollected, now); }

int TimeAway::CountMinutes(DateTime lastCollected, DateTime now, int limit) {
    const DateTime begin = std::max(lastCollected, now.AddSeconds(-limit * minute));
    double paid = 0;
    DateTime counted = begin;
    for (const DateTime collected : Collections().Get()) {
        const DateTime from = std::max(counted, collected.AddSeconds(-limit * minute)), to = std::min(collected, now);
        if (to <= from) continue;
        paid += to - from;
        counted = to;
    }
    return WholeMinutes(paid > 0 ? now - begin - paid : now - lastCollected);
}
