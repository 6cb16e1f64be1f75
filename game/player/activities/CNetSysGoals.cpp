// Achievements and the day's tasks: both count by kind, and the pages compare the counts with the rows.
#include "engine/base/EnumNames.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/tables/Rewards.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/activities.h"

using enum AchieveEnum;

namespace {
// Sends each report of progress to the counters that listen for its kind: achievements, the day's
// tasks and the events' terms. ReportProgress looks the kind up in a table of these flags, which
// are single bits so that a row can combine them. SetAchieve finds or makes the counter in the
// achievement or daily list, while terms are counted by TriggerTerm. Completed goals and opened
// boxes are remembered by id beside the counters, and ResetDaily empties the daily side for the
// next day.
enum Hearers { Achievements = 1, Day = 2, DayQuietly = 4, Terms = 8 };

// The first row of a kind is the one used, so a kind belongs here once, with its hearers combined.
// A kind without a row is refused by ReportProgress.
constexpr struct {
    AchieveEnum kind;
    int hearers;
} reports[] = {
    {E_KillMonster, Day | Terms},
    {E_KillBoss, Day | Terms},
    {E_Chapter, Achievements | Terms},
    {E_OpenBoxNum, Achievements | Terms},
    {E_OpenAlienBoxNum, Achievements | Terms},
    {E_EquipEnhNum, Day | Achievements | Terms},
    {E_EquipBreakNum, Day | Achievements | Terms},
    {E_EquipColorNum, Day | Achievements | Terms},
    {E_EquipWashNum, Achievements | Terms},
    {E_EquipHoleNum, Achievements | Terms},
    {E_EquipHoleLink5Num, Achievements | Terms},
    {E_EquipHoleLink6Num, Achievements | Terms},
    {E_GainGemNum, Achievements | Terms},
    {E_CompGem5Num, Achievements | Terms},
    {E_CompGem6Num, Achievements | Terms},
    {E_CompGem10Num, Achievements | Terms},
    {E_CompGem15Num, Achievements | Terms},
    {E_CompGem20Num, Achievements | Terms},
    {E_MainSkillAssistNum, Achievements | Terms},
    {E_SkillEnhNum, Achievements | Terms},
    {E_SkillQulNum, DayQuietly | Achievements | Terms},
    {E_DailyLogin, Day | Terms},
    {E_ReceiveOnlineRewards, Day | Terms},
    {E_OnlineTime, Day | Terms},
    {E_MapAlien, Day | Terms},
    {E_EnterMapCastle, Day | Terms},
    {E_EnterMapDremwickArea, Day | Terms},
    {E_EnterMapGodArea, Day | Terms},
    {E_EnterMapBossArea, Day | Terms},
    {E_AdNum, Day | Achievements | Terms},
};

constexpr std::uint32_t scoreBoxes = 5;

// Kills come too often to write a file for each.
constexpr int killsBetweenSaves = 50;
// For kills, 50 and 100 are written and 51 stays in memory until a later save of the list. Other
// kinds pass each time.
bool IsWorthSaving(const SGAchieveOneCS& counter) {
    return counter.type != int(E_KillMonster) || counter.own % killsBetweenSaves == 0;
}

bool CanCount(AchieveEnum kind, int count) {
    // The upper bound is the value of the last member listed, which relies on that member having
    // the greatest value. A count of 0 is allowed.
    if (int(kind) >= 0 && int(kind) <= EnumMembers<AchieveEnum>().back().second && count >= 0) return true;
    Log::Warning("refused: goals of kind {0} cannot count {1}", int(kind), count);
    return false;
}
}  // namespace

void CNetSys::ReportProgress(AchieveEnum kind, int count, std::uint32_t mapId) {
    const auto report = std::ranges::find_if(reports, [&](const auto& row) { return row.kind == kind; });
    if (report == std::end(reports)) return Log::Warning("refused: no goal hears of kind {0}", int(kind));
    // DayQuietly counts for the day without announcing it. For E_SkillQulNum the flags are 4 + 1 +
    // 8 = 13: 13 & 6 is set, so it counts, but 13 & 2 is 0, so notify is false.
    if (report->hearers & (Day | DayQuietly)) TriggerDaily(kind, mapId, count, report->hearers & Day);
    if (report->hearers & Achievements) TriggerAchieve(kind, mapId, count);
    // Count and map change places here compared with the two calls above. Both are integers, so
    // the compiler would accept them swapped.
    if (report->hearers & Terms) TriggerTerm(kind, count, mapId);
}

void CNetSys::TriggerAchieve(AchieveEnum kind, std::uint32_t id, int count) {
    // SetAchieve runs inside the condition: the counter has already risen when the method leaves
    // here, and only saving and announcing are skipped.
    if (!CanCount(kind, count) || !IsWorthSaving(*SetAchieve(achieveCS->list, kind, id, count))) return;
    LocalSaveAchieveData();
    Announce(Pb::CNetMsgID::E_UpdateAchieve);
}

void CNetSys::TriggerDaily(AchieveEnum kind, std::uint32_t id, int count, bool notify) {
    if (!CanCount(kind, count)) return;
    // Works because ResetDaily clears the list: the first login after it finds no counter and
    // makes one.
    if (kind == E_DailyLogin && GetAchieveOne(kind, true)) return;  // a day has one, however often the game starts
    if (IsWorthSaving(*SetAchieve(dailyCS->list, kind, id, count))) LocalSaveDailyData();
    // Not tied to the save: kills between two saves still refresh the listeners.
    if (notify) Announce(Pb::CNetMsgID::E_UpdateAchieve);
}

Rec<SGAchieveOneCS> CNetSys::SetAchieve(List<Rec<SGAchieveOneCS>>& list, AchieveEnum kind, std::uint32_t id,
                                        int count) {
    // The one counter of chapters remembers the furthest map in its id.
    Rec<SGAchieveOneCS> counter = GetAchieveOne(list, kind, kind == E_Chapter ? 0 : id);
    if (!counter) {
        const int known = kind == E_SkillMainNum ? 1 : 0;  // every hero starts with one skill
        list.Add(counter = Rec<SGAchieveOneCS>::Make(SGAchieveOneCS{.id = id, .own = known, .type = int(kind)}));
    } else if (kind == E_Chapter) {
        // With the counter at map 5, reports for 3 or 5 change nothing. A report for 6 with count
        // 1 moves it to map 6 and starts its count again, giving 1.
        if (counter->id >= id) return counter;
        counter->id = id;
        counter->own = 0;
    }
    AddToCount(counter->own, count);
    return counter;
}

Rec<SGAchieveOneCS> CNetSys::GetAchieveOne(AchieveEnum kind, bool daily) const {
    return GetAchieveOne(daily ? dailyCS->list : achieveCS->list, kind, 0);
}

// Id 0 takes the first counter of the kind in list order, whatever its own id. The result is the
// live record, or null when there is none.
Rec<SGAchieveOneCS> CNetSys::GetAchieveOne(const List<Rec<SGAchieveOneCS>>& list, AchieveEnum kind, std::uint32_t id) {
    for (const Rec<SGAchieveOneCS>& counter : list)
        if (counter->type == int(kind) && (id == 0 || counter->id == id)) return counter;
    return {};
}

bool CNetSys::AchieveComplete(std::uint32_t rowId, bool daily) {
    const auto row = KnownRow<ResAchieveData>("goal", rowId);
    // The row is tested first, so an unknown id is not recorded as complete. AddOnce lets a goal
    // through one time; for daily goals that lasts until ResetDaily.
    if (!row || !AddOnce(daily ? dailyCS->complete : achieveCS->complete, rowId)) return false;
    if (daily) {
        // The same points go to two places: a goal with count 20 adds 20 to the day's score and 20
        // to the active war order.
        dailyCS->score += std::uint32_t(row->rewards.count);
        WoActiveChangeRecord(int(row->rewards.count));
        LocalSaveDailyData();
    } else {
        AnalyticsMgr::OnTotalTaskEvent(row->desc());
        LocalSaveAchieveData();
    }
    return true;
}

const List<std::uint32_t>& CNetSys::GetAchieveCompleteList(bool daily) const {
    return daily ? dailyCS->complete : achieveCS->complete;
}

void CNetSys::TakeDailyScoreReward(std::uint32_t box) {
    if (box >= scoreBoxes) return Log::Warning("refused: there is no score box {0}", box);
    const bool taken = dailyCS->take_rewards.Contains(box);
    // Sounds for a refused claim as well, so it comes before the return.
    PlayClaimSound(taken);
    if (taken) return;
    // A box without rewards is not marked as taken, so it can be asked for again.
    if (const List<SGReward> rewards = AppHelper::GetDailyAchieveRewards(box); !rewards.empty()) {
        const auto diamonds = std::ranges::find(rewards, AppHelper::gold_stone, &SGReward::id);
        if (diamonds != rewards.end()) AnalyticsMgr::AddDiamond(diamonds->count, Format("每日任务:{0}", box));
        dailyCS->take_rewards.Add(box);
        AddItems(rewards, true);
    }
    AnalyticsMgr::OnDayTaskEvent(int(box));
    LocalSaveDailyData();
    Announce(Pb::CNetMsgID::E_UpdateAchieve);
}

std::uint32_t CNetSys::GetDailyScore() const { return dailyCS->score; }
const List<std::uint32_t>& CNetSys::GetDailyTakeRewards() const { return dailyCS->take_rewards; }

void CNetSys::ResetDaily() {
    // The log in recordlist belongs to the same daily data but is left alone, so it outlives the
    // day.
    dailyCS->score = dailyCS->day_refresh_num = dailyCS->day_refresh_map_num = 0;
    dailyCS->list.clear();
    dailyCS->complete.clear();
    dailyCS->take_rewards.clear();
    FillSmeltLists();
    LocalSaveDailyData();
}
