// What scripts see of goals, tasks, signing in and events.
#include "engine/scene/LeftOut.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/activities/ActivityEntries.h"
#include "game/player/activities/YearMonster.h"
#include "twins/settings.h"

SCRIPT_ARGUMENT(ActivityOneData)
SCRIPT_ARGUMENT(ActivitySwapOneData)
SCRIPT_ARGUMENT(SGWarorderOneCS)

namespace {
using Counter = Rec<SGAchieveOneCS>;

// A script's list is a copy, so it names the stored one that is to count.
Counter CountIn(bool daily, AchieveEnum kind, std::uint32_t id, int count) {
    const CNetSys& net = Net();
    // The choice yields the stored list itself, not a copy, so what SetAchieve changes stays in
    // the player's record. A script passes true for the daily tasks and false for the lasting
    // achievements.
    return CNetSys::SetAchieve(daily ? net.dailyCS->list : net.achieveCS->list, kind, id, count);
}
// The counterpart of CountIn for reading. The list comes by value from the script, so the search
// covers just the entries that the script passes and not the player's stored lists.
Counter FindIn(List<Counter> list, AchieveEnum kind, std::uint32_t id) {
    return CNetSys::GetAchieveOne(list, kind, id);
}

// Gives the entry at the end of the list of taken daily rewards, which saves a script from
// fetching the whole list.
std::uint32_t LastDailyReward(CNetSys& net) {
    const List<std::uint32_t>& taken = net.GetDailyTakeRewards();
    // Calling back() on an empty list is undefined, so a day without a reward answers 0. A script
    // has to read 0 as none taken.
    return taken.empty() ? 0 : taken.back();
}
int ItemsGotToday(CNetSys& net, std::uint32_t item) {
    // Each line pairs an item's id with its count in id2. An item that was not received has no
    // line at all, hence the test before the count is read.
    const Rec<SGKeyValue> line = RecordWith(net.shopCS->day_item_num, &SGKeyValue::id, item);
    return line ? line->id2 : 0;
}
// Measures elapsed time and not calendar dates: from 23:00 to 01:00 the next night only two hours
// have passed, which is less than one day. A stored time that lies ahead gives no positive result.
// Scripts know this as GetTotalDayCount, beside GetDayCount, which is bound straight from CNetSys.
float DaysSince(std::int64_t stored) {
    return float((PlatformTime::Now() - DateTime::FromBinary(stored)) / DateTime::secondsADay);
}

// The n with v strictly between the n-1st and the nth triangular number, else 1800.
int ReStore(int v) {
    // One number serves as the end of the search and as the answer when nothing fits. As the loop
    // stops before it, a real result can be at most 1799, so 1800 is never ambiguous.
    constexpr int none = 1800;
    // For v = 4 the third round finds 3 < 4 < 6 and returns 3. For v = 3 the second round fails on
    // 3 < 3 and the third does too, so a triangular number such as 1, 3 or 6 runs through to 1800.
    // So do zero and negative values. The products stay near 3.2 million, far inside an int.
    for (int n = 1; n < none; ++n)
        if (n * (n - 1) / 2 < v && v < n * (n + 1) / 2) return n;
    return none;
}

// Each track's operations under its own name.
void DescribeWarOrder(Class<CNetSys>& c, const std::string& name, std::uint32_t track) {
    // Each lambda keeps its own copy of the track, since it is called long after this function has
    // returned; the name is needed only while the strings are put together. The position of the
    // name and the spelling of WO or Wo differ from line to line, and scripts look methods up by
    // these exact strings, so they must not be evened out. Only the One, Stat and Condition
    // entries return a value.
    c.method("CheckInit" + name + "Warorder", [track](CNetSys& net) { net.CheckInitWarorder(track); })
        .method("Init" + name + "Warorder", [track](CNetSys& net) { net.InitWarorder(track); })
        .method("WO" + name + "ContinueAdd", [track](CNetSys& net) { net.WoContinueAdd(track); })
        .method("Buy" + name + "Wo", [track](CNetSys& net) { net.BuyWo(track); })
        .method("Buy" + name + "WoCallback", [track](CNetSys& net) { net.BuyWoCallback(track); })
        .method("Get" + name + "One",
                [track](CNetSys& net, float threshold) { return net.GetWoStep(track, threshold); })
        .method("TakeWo" + name + "Reward",
                [track](CNetSys& net, float threshold) { net.TakeWoReward(track, threshold); })
        .method("Wo" + name + "10DayLeftMove", [track](CNetSys& net) { net.Wo10DayLeftMove(track); })
        .method("Wo" + name + "Stat", [track](CNetSys& net) { return net.WoStat(track); })
        .method("Wo" + name + "Condition", [track](CNetSys& net) { return net.WoCondition(track); });
}
}  // namespace

// Fills the script class with the player's goals, tasks, sign-in days, welfare and seven-day
// activity. The strings are what scripts call, so renaming a C++ member is harmless as long as its
// string stays, while a changed string breaks the scripts that use it.
void CNetSys::DescribeGoals(Class<CNetSys>& c) {
    // Both are plain functions that need no player object. The second has a name of its own
    // because GetAchieveOne is also bound below as a method, which looks in the player's own lists
    // and takes no list from the script.
    c.function("SetAchieve", &CountIn).function("GetAchieveOneIn", &FindIn);
    // The force flag belongs to the bound signature, as a member pointer carries no default
    // arguments. A script that passes true restarts the activity even when it has begun.
    c.method("SetBeginActivity7Day", &CNetSys::SetBeginActivity7Day);
    // ReportProgress is wrapped because a member pointer would lose the default that lets C++
    // callers leave the count out; OneByDefault restores it for scripts. GetAchieveOne has several
    // forms, so Overload names the one with an enum and a bool, without which the address would be
    // ambiguous. IsTaskOver looks straight into the stored list of completed tasks.
    // GetActivity7Days returns its list by value, so a script that edits the result changes
    // nothing stored; days have to be added through SetActivity7Day, which also saves.
    c.method("ReportProgress", [](CNetSys& net, AchieveEnum kind, OneByDefault count,
                                  std::uint32_t mapId) { net.ReportProgress(kind, count, mapId); })
        .method("TriggerAchieve", &CNetSys::TriggerAchieve)
        .method("TriggerDaily", &CNetSys::TriggerDaily)
        .method("GetAchieveOne", Overload<AchieveEnum, bool>(&CNetSys::GetAchieveOne))
        .method("AchieveComplete", &CNetSys::AchieveComplete)
        .method("GetAchieveCompleteList", &CNetSys::GetAchieveCompleteList)
        .method("TakeDailyScoreReward", &CNetSys::TakeDailyScoreReward)
        .method("GetDailyScore", &CNetSys::GetDailyScore)
        .method("GetDailyTakeRewards", &CNetSys::GetDailyTakeRewards)
        .method("GetDailyTaskRewardLast", &LastDailyReward)
        .method("ResetDaily", &CNetSys::ResetDaily)
        .method("SetCurrentTask", &CNetSys::SetCurrentTask)
        .method("SetTaskProgress", &CNetSys::SetTaskProgress)
        .method("AddTaskProgress", &CNetSys::AddTaskProgress)
        .method("CompleteTask", &CNetSys::CompleteTask)
        .method("GetTaskCS", &CNetSys::GetTaskCS)
        .method("IsContainTask", &CNetSys::IsContainTask)
        .method("IsTaskOver",
                [](CNetSys& net, std::uint32_t task) { return net.tasklistDataCS->task_complete_list.Contains(task); })
        .method("GetLastTaskId", &CNetSys::GetLastTaskId)
        .method("GetMainTaskId", &CNetSys::GetMainTaskId)
        .method("IsHasTask", &CNetSys::IsHasTask)
        .method("IsContainTaskProgressPropId", &CNetSys::IsContainTaskProgressPropId)
        // Scripts ask for rounds of reward tasks, of which this game has none.
        .method("GetTaskTodayNum", [](CNetSys&) { return 0; })
        .method("GetRewardTaskRing", [](CNetSys&) { return 0; })
        .method("GetRewardTaskTodayRing", [](CNetSys&) { return 1; })
        .method("ResetRewardTaskRing", [](CNetSys&) {})
        .method("Record", &CNetSys::Record)
        .method("GetRecordStr", &CNetSys::GetRecordStr)
        .method("CreateNewMonth", &CNetSys::CreateNewMonth)
        .method("CheckHasNone", &CNetSys::CheckHasNone)
        .method("CheckInSignDays", &CNetSys::CheckInSignDays)
        .method("ReStartNewMonth", &CNetSys::ReStartNewMonth)
        .method("MonthSignDay", &CNetSys::MonthSignDay)
        .method("TakeSignTotalReward", &CNetSys::TakeSignTotalReward)
        .method("GetSignRewards", &CNetSys::GetSignRewards)
        .method("GetSignDays", &CNetSys::GetSignDays)
        .method("CheckhasTakeReward", &CNetSys::CheckhasTakeReward)
        .method("ResetOnlineWelfare", &CNetSys::ResetOnlineWelfare)
        .method("ResetAdWelfare", &CNetSys::ResetAdWelfare)
        .method("TakeOnlineWelfare", &CNetSys::TakeOnlineWelfare)
        .method("TakeAdWelfare", &CNetSys::TakeAdWelfare)
        .method("HasTakeOnlineWelfare", &CNetSys::HasTakeOnlineWelfare)
        .method("HasTakeAdWelfare", &CNetSys::HasTakeAdWelfare)
        .method("SetEnrollRefresh", &CNetSys::SetEnrollRefresh)
        .method("ReduceTimeInterval", &CNetSys::ReduceTimeInterval)
        .method("SetYearmaps", &CNetSys::SetYearmaps)
        .method("ClearYearmap", &CNetSys::ClearYearmap)
        .method("GetYearmaps", &CNetSys::GetYearmaps)
        .method("SetActivity7Day", &CNetSys::SetActivity7Day)
        .method("GetActivity7Days", [](CNetSys& net) { return net.activity7DayCS->days; })
        .method("GetActivity7DaysHadGetTotalDays", &CNetSys::GetActivity7DaysHadGetTotalDays)
        .method("GetActivity7DaysPassedDays", &CNetSys::GetActivity7DaysPassedDays)
        .method("CheckActivity7DaysOne", &CNetSys::CheckActivity7DaysOne)
        .method("GetActivity7DaysLastTime", &CNetSys::GetActivity7DaysLastTime);
}

// Does the same for gift and swap activities, the newbie and festival events, and the war orders.
// It is kept apart from DescribeGoals, but both add to the same class, so a string used in one
// must not be used again in the other.
void CNetSys::DescribeEvents(Class<CNetSys>& c) {
    // Entries added with method work on a player, those added with function need none, such as the
    // date helpers and IsWoOver. GetItemDayGetNum, GetTotalDayCount and ReStore lead to the local
    // helpers above. The war order methods here take the track as an argument; the per-track names
    // for the same operations follow at the end.
    c.method("RefreshGiftActivitys", &CNetSys::RefreshGiftActivitys)
        .method("RefreshSwapActivitys", &CNetSys::RefreshSwapActivitys)
        .method("RefreshGiftActivity", &CNetSys::RefreshGiftActivity)
        .method("RefreshActivitySwap", &CNetSys::RefreshActivitySwap)
        .method("TakeActivityGift", &CNetSys::TakeActivityGift)
        .method("TakeActivitySwap", &CNetSys::TakeActivitySwap)
        .method("AddGiftActivityDiamondCost", &CNetSys::AddGiftActivityDiamondCost)
        .method("ResetTotalDiamondCost", &CNetSys::ResetTotalDiamondCost)
        .method("CheckIsInActivity", &CNetSys::CheckIsInActivity)
        .method("CheckIsInSwapActivity", &CNetSys::CheckIsInSwapActivity)
        .method("GetActivityGiftData", &CNetSys::GetActivityGiftData)
        .method("GetSwapActivity", &CNetSys::GetSwapActivity)
        .method("GetActivityGiftDatas", &CNetSys::GetActivityGiftDatas)
        .method("GetActivitySwapDatas", &CNetSys::GetActivitySwapDatas)
        .method("GetGiftTotalCostNum", &CNetSys::GetGiftTotalCostNum)
        .method("ResetDayItemGetNum", &CNetSys::ResetDayItemGetNum)
        .method("GetItemDayGetNum", &ItemsGotToday)
        .method("TriggerTerm", &CNetSys::TriggerTerm)
        .function("_UpdateTerms", &CNetSys::_UpdateTerms)
        .function("_UpdateTerm", &CNetSys::_UpdateTerm)
        .function("VerifyDateIn", &CNetSys::VerifyDateIn)
        .function("GetDayCount", &CNetSys::GetDayCount)
        .function("GetTotalDayCount", &DaysSince)
        .function("ReStore", &ReStore)
        .method("CheckInitNewbie", &CNetSys::CheckInitNewbie)
        .method("CheckInitFestival", &CNetSys::CheckInitFestival)
        .method("InitNewbie", &CNetSys::InitNewbie)
        .method("InitFestival", &CNetSys::InitFestival)
        .method("GetNewbieDays", &CNetSys::GetNewbieDays)
        .method("GetFestivalDays", &CNetSys::GetFestivalDays)
        .method("GetNewbieScore", &CNetSys::GetNewbieScore)
        .method("GetFestivalScore", &CNetSys::GetFestivalScore)
        .method("GetNewbieTaked", &CNetSys::GetNewbieTaked)
        .method("GetFestivalTaked", &CNetSys::GetFestivalTaked)
        .method("NewbieWhichDay", &CNetSys::NewbieWhichDay)
        .method("FestivalWhichDay", &CNetSys::FestivalWhichDay)
        .method("GetNewbieStartTime", &CNetSys::GetNewbieStartTime)
        .method("GetFestivalStartTime", &CNetSys::GetFestivalStartTime)
        .method("GetNewbieEndTime", &CNetSys::GetNewbieEndTime)
        .method("GetFestivalEndTime", &CNetSys::GetFestivalEndTime)
        .method("IsNewbieOver", &CNetSys::IsNewbieOver)
        .method("IsFestivalOver", &CNetSys::IsFestivalOver)
        .method("IsFestivalStart", &CNetSys::IsFestivalStart)
        .method("IsInFestival", &CNetSys::IsInFestival)
        .method("GetNewBieLeftTime", &CNetSys::GetNewBieLeftTime)
        .method("TakeNewbieDayItermReward", &CNetSys::TakeNewbieDayItermReward)
        .method("TakeFestivalDayItermReward", &CNetSys::TakeFestivalDayItermReward)
        .method("TakeNewbieScoreReward", &CNetSys::TakeNewbieScoreReward)
        .method("TakeFestivalScoreReward", &CNetSys::TakeFestivalScoreReward)
        .method("CheckInitWarorder", &CNetSys::CheckInitWarorder)
        .method("InitWarorder", &CNetSys::InitWarorder)
        .method("WoContinueAdd", &CNetSys::WoContinueAdd)
        .method("BuyWo", &CNetSys::BuyWo)
        .method("BuyWoCallback", &CNetSys::BuyWoCallback)
        .method("GetWoStep", &CNetSys::GetWoStep)
        .method("TakeWoReward", &CNetSys::TakeWoReward)
        .method("Wo10DayLeftMove", &CNetSys::Wo10DayLeftMove)
        .method("WoStat", &CNetSys::WoStat)
        .method("WoCondition", &CNetSys::WoCondition)
        .method("GetWoSGOne", &CNetSys::GetWoSGOne)
        .function("IsWoHasDatetimeLimit", &CNetSys::IsWoHasDatetimeLimit)
        .function("IsWoOver", &CNetSys::IsWoOver)
        .function("GetWoLeftTime", &CNetSys::GetWoLeftTime)
        .method("IsthisWoShow", &CNetSys::IsthisWoShow)
        .method("WoLevelChangeRecord", &CNetSys::WoLevelChangeRecord)
        .method("WoActiveChangeRecord", &CNetSys::WoActiveChangeRecord)
        .method("WoPetChangeRecord", &CNetSys::WoPetChangeRecord);
    // Adds names such as GetLevelOne and TakeWoLevelReward, which do what GetWoStep and
    // TakeWoReward do with the track filled in. WoLevelChangeRecord does not come from here but is
    // bound by hand above.
    DescribeWarOrder(c, "Level", AppHelper::LEVELWO_INT);
    // The same set for the second track, for example BuyActiveWo and WoActive10DayLeftMove.
    DescribeWarOrder(c, "Active", AppHelper::ACTIVEWO_INT);
    // A further track needs one more such line, with a name that does not make a string already in
    // use.
    DescribeWarOrder(c, "Pet", AppHelper::PETWO_INT);
}

// Gives scripts one gift entry. They can build it from a number and its saved gift record, and can
// write the plain fields.
void ActivityOneData::Describe(Class<ActivityOneData>& c) {
    // The argument types must match a real constructor, in this order. The condition values and
    // take_flag are readable only, so a script cannot declare a reward reached or taken by
    // assigning to them.
    c.constructor<std::uint32_t, Rec<SGActivityGiftItemCS>>()
        .field("version", &ActivityOneData::version)
        .field("id", &ActivityOneData::id)
        .field("title", &ActivityOneData::title)
        .field("took_normal", &ActivityOneData::took_normal)
        .field("took_ad", &ActivityOneData::took_ad)
        .field("takeDay", &ActivityOneData::takeDay)
        .field("giftOneCs", &ActivityOneData::giftOneCs)
        .field("awards", &ActivityOneData::awards)
        .field("awards_ad", &ActivityOneData::awards_ad)
        .readOnly("reach_condition", &ActivityOneData::reach_condition)
        .readOnly("take_flag", &ActivityOneData::take_flag)
        .readOnly("current_condition", &ActivityOneData::current_condition)
        .method("UpdateData", &ActivityOneData::UpdateData);
}
DESCRIBED(ActivityOneData);

// Gives scripts one entry of a swap activity, with its materials, its award and its count for the
// day.
void ActivitySwapOneData::Describe(Class<ActivitySwapOneData>& c) {
    // Here an int stands between the number and the saved record, unlike in the gift entry. A
    // script may write day_count and day_max, but ReachMax and desc can only be read.
    c.constructor<std::uint32_t, int, Rec<SGActivitySwapItemCS>>()
        .field("index", &ActivitySwapOneData::index)
        .field("swap_version", &ActivitySwapOneData::swap_version)
        .field("id", &ActivitySwapOneData::id)
        .field("materials", &ActivitySwapOneData::materials)
        .field("award", &ActivitySwapOneData::award)
        .field("day_max", &ActivitySwapOneData::day_max)
        .field("day_count", &ActivitySwapOneData::day_count)
        .readOnly("ReachMax", &ActivitySwapOneData::ReachMax)
        .readOnly("desc", &ActivitySwapOneData::desc);
}
DESCRIBED(ActivitySwapOneData);
// The values are written out by hand, so a change to the C++ enum has to be repeated here, or
// scripts would pass the wrong number.
DESCRIBED_ENUM(ActivitySwapDescType, {{"HasOwn", 1}, {"Normal", 2}});

// All three are bound as functions, so no object is needed. RefreshYear called from a script still
// passes its own checks: an hour that is not on the list, or an activity that is not running,
// changes nothing.
void YearMonster::Describe(Class<YearMonster>& c) {
    c.function("IsyearOpen", &IsyearOpen).function("IsyearMap", &IsyearMap).function("RefreshYear", &RefreshYear);
}
DESCRIBED(YearMonster);
