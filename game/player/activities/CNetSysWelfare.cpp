// Welfare rewards, free boxes, the year monster's maps and the first seven days.
#include "game/core/framework/GameTimeGlobal.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/rules/IdTables.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"

namespace {
// A watched video takes two hours, 7200 seconds, off each waiting box.
constexpr std::uint32_t hour = 3600, videoSkips = 2 * hour;
// Counted from one second past midnight of the first day, these 690900 seconds end at 23:55:01 on
// the eighth day.
constexpr double sevenDaysSeconds = 8 * DateTime::secondsADay - 5 * 60;  // five minutes before the eighth day is over

// Marks an index as taken at most once. A repeat returns false and saves nothing, so a caller
// should hand out the reward only on true.
bool TakeOnce(CNetSys& net, List<int>& taken, int index) {
    if (!AddOnce(taken, index)) return false;
    net.LocalSaveShopData();
    return true;
}
}  // namespace

void CNetSys::ResetOnlineWelfare() {
    shopCS->welfare_online.clear();
    LocalSaveShopData();
}

void CNetSys::ResetAdWelfare() {
    shopCS->welfare_ad.clear();
    LocalSaveShopData();
}

bool CNetSys::TakeOnlineWelfare(int index) { return TakeOnce(*this, shopCS->welfare_online, index); }
bool CNetSys::TakeAdWelfare(int index) { return TakeOnce(*this, shopCS->welfare_ad, index); }
bool CNetSys::HasTakeOnlineWelfare(int index) const { return shopCS->welfare_online.Contains(index); }
bool CNetSys::HasTakeAdWelfare(int index) const { return shopCS->welfare_ad.Contains(index); }

// Restarts a box's wait from now, and makes the box's record first if its type has none yet. The
// time is stored for any type, but a type without a wait of its own keeps its old interval and is
// not handed to the running timer.
void CNetSys::SetEnrollRefresh(std::uint32_t type) {
    const Rec<SGEnrollRefreshOneCS> box = FindOrAdd(enrollRefreshCS->boxs, &SGEnrollRefreshOneCS::type, type);
    box->last_die_time = Now().ToBinary();
    // Types count from 1: type 1 waits 2 hours, type 2 waits 8 and type 3 waits 24. Zero stands
    // for no wait and skips the block.
    if (const std::uint32_t wait = Pick({2 * hour, 8 * hour, 24 * hour}, int(type), 1, 0u)) {
        box->spawn_interval = wait;
        if (GameTimeGlobal::Instance()) GameTimeGlobal::Instance()->AddEnrollRefresh(box);
    }
    LocalSaveEnrollRefreshCS();
}

void CNetSys::ReduceTimeInterval() {
    // The interval is unsigned, so no more is taken off than is left: 10000 becomes 2800, while
    // 3600 becomes 0 and does not wrap round to a huge wait.
    for (const Rec<SGEnrollRefreshOneCS>& box : enrollRefreshCS->boxs)
        box->spawn_interval -= std::min(box->spawn_interval, videoSkips);
    LocalSaveEnrollRefreshCS();
}

// Replaces the whole draw, including maps not yet cleared, and notes when it was made.
void CNetSys::SetYearmaps(List<std::uint32_t> maps) {
    yearMonsterCS->map_list = std::move(maps);
    yearMonsterCS->last_time = Now().ToBinary();
    LocalSaveYearMonsterCS();
}

void CNetSys::ClearYearmap(std::uint32_t mapId) {
    // Saves only if the map was in the list, so clearing a map twice costs no second write.
    if (yearMonsterCS->map_list.Remove(mapId)) LocalSaveYearMonsterCS();
}

const List<std::uint32_t>& CNetSys::GetYearmaps() const { return yearMonsterCS->map_list; }

void CNetSys::SetBeginActivity7Day(bool force) {
    // A start time of zero means not begun. Once set, the start stays put unless forced, so
    // calling this at every login does not prolong the activity.
    if (activity7DayCS->begin_time != 0 && !force) return;
    // The start is moved back to one second past midnight, so the day on which the player begins
    // counts in full, whatever the hour.
    activity7DayCS->begin_time = Now().Date().AddSeconds(1).ToBinary();
    LocalSaveActivity7DayCS();
}

void CNetSys::SetActivity7Day(int day) {
    if (AddOnce(activity7DayCS->days, day)) LocalSaveActivity7DayCS();
}

int CNetSys::GetActivity7DaysHadGetTotalDays() const { return activity7DayCS->days.Count(); }
bool CNetSys::CheckActivity7DaysOne(int day) const { return activity7DayCS->days.Contains(day); }

int CNetSys::GetActivity7DaysPassedDays() const {
    // Days count from 1 once the activity has begun, so that 0 can mean it has not.
    return activity7DayCS->begin_time == 0 ? 0 : GetDayCount(activity7DayCS->begin_time) + 1;
}

std::string CNetSys::GetActivity7DaysLastTime() const {
    return GameItemHelper::GetPartyLastTime(
        DateTime::FromBinary(activity7DayCS->begin_time).AddSeconds(sevenDaysSeconds));
}
