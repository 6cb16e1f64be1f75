/*
 * Tests the goals that count what the player does: daily tasks, achievements, terms of events,
 * story tasks, the log, sign-in days and free boxes. A report through ReportProgress,
 * TriggerAchieve or AddTaskProgress raises stored counters, and separate claims pay for them once.
 * Daily counters and lasting ones are kept apart, so the helpers take a flag or a task type to say
 * which is meant. ResetDaily and ReStartNewMonth are called by the tests themselves to begin a new
 * period, and restarts between steps show what has been stored.
 */
#include "engine/script/Script.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Stories.h"
#include "game/player/items/ItemBase.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/activities.h"
#include "twins/settings.h"

namespace {
using enum AchieveEnum;

class Goals : public ProgressTest {
protected:
    // A kind that has no counter reads as zero.
    static int Count(AchieveEnum kind, bool daily) {
        const auto counter = Net().GetAchieveOne(kind, daily);
        return counter ? counter->own : 0;
    }
    // The table must hold a row of this type, since the result of the search is used without a
    // check.
    static const ResAchieveData& First(TaskTypeEnum type) {
        return **std::ranges::find(GetAllRecord<ResAchieveData>(), type, &ResAchieveData::task_type);
    }
};

// Walks through the tables instead of naming kinds, so a new row whose kind nobody counts fails
// here with its id. The event terms are matched by map as well as by kind.
TEST_F(Goals, EveryGoalOfTheTablesHearsTheReportOfItsKind) {
    for (const auto& row : GetAllRecord<ResAchieveData>()) {
        Net().ReportProgress(row->type, 1, row->data.map);
        EXPECT_GT(Count(row->type, row->task_type == TaskTypeEnum::E_DailyTask), 0) << row->data.id;
    }
    for (const auto* days : {&Net().GetNewbieDays(), &Net().GetFestivalDays()}) {
        for (const auto& one : *days) {
            for (const auto& term : one->terms) {
                Net().ReportProgress(AchieveEnum(term->achievetype), 1, term->mapid);
                EXPECT_GT(term->num, 0) << term->id;
            }
        }
    }
    // Every row has been reported by now, so a zero means that no row of that kind exists in that
    // list, and that reports do not leak between the daily and the lasting counters.
    EXPECT_EQ(Count(E_KillBoss, false) + Count(E_GainGemNum, true), 0);
}

// Saving at every kill would be frequent, so the event is queued only at multiples of 50. Taking
// it from the queue after each kill lets the fiftieth and the hundredth be told from those around
// them.
TEST_F(Goals, EveryFiftiethKillIsSaved) {
    for (int kill = 1; kill <= 100; ++kill) {
        Net().ReportProgress(E_KillMonster);
        EXPECT_EQ(Notify::Event::TakeQueued(GameMsgID::E_CSDaily), kill % 50 == 0);
    }
}

// This counter does not add up: its id holds the highest map reported, the later 111002 does not
// lower it, and its number stays 1 after three reports.
TEST_F(Goals, TheChapterCounterKeepsTheFurthestMap) {
    for (std::uint32_t map : {111003, 111005, 111002}) Net().ReportProgress(E_Chapter, 1, map);
    Net().TriggerAchieve(E_SkillMainNum, 0, 1);
    Restart();
    EXPECT_EQ(Net().GetAchieveOne(E_Chapter, false)->id, 111005u);
    EXPECT_EQ(Count(E_Chapter, false), 1);
    EXPECT_EQ(Count(E_SkillMainNum, false), 2);
}

// Each of the two days tries every claim twice with a restart between. The daily task pays again
// after ResetDaily(), the achievement only on the first day. The daily score starts over, while
// the war order keeps adding: after two days it holds twice the task's points.
TEST_F(Goals, AClaimCountsOnceAndOnlyThoseOfTheDayComeAgain) {
    const ResAchieveData &task = First(TaskTypeEnum::E_DailyTask), &achievement = First(TaskTypeEnum::E_AchieveTask);
    for (int today = 1; today <= 2; ++today) {
        for (bool first : {true, false}) {
            EXPECT_EQ(Net().AchieveComplete(task.data.id, true), first);
            EXPECT_EQ(Net().AchieveComplete(achievement.data.id, false), first && today == 1);
            Net().TakeDailyScoreReward(0);
            Restart();
        }
        EXPECT_EQ(Net().GetDailyScore(), task.rewards.count);
        EXPECT_EQ(Net().WoCondition(AppHelper::ACTIVEWO_INT), float(task.rewards.count * today));
        EXPECT_TRUE(Owns(GameItemHelper::CombineList(AppHelper::GetDailyAchieveRewards(0)), today));
        Net().ResetDaily();
    }
    EXPECT_FALSE(Net().AchieveComplete(987654, true));
}

TEST_F(Goals, AStoryTaskKeepsItsProgressOverARestart) {
    ResTaskData& row = *GetAllRecord<ResTaskData>()[0];
    // Two equal conditions, five of 77 each, show which of them a report feeds.
    row.conditionData = {{2, 5, {.id = 77}}, {2, 5, {.id = 77}}};
    const std::uint32_t id = row.data.id;
    EXPECT_FALSE(Net().IsHasTask());
    Net().SetCurrentTask(id);
    Pump();
    EXPECT_EQ(Net().AddTaskProgress(77, 3), List<std::uint32_t>{id});
    EXPECT_TRUE(Net().AddTaskProgress(78, 3).empty());
    // Setting the task that is already current must not reset it; the 3 collected before are still
    // there after the restart.
    Net().SetCurrentTask(id);
    Restart();
    EXPECT_EQ(Net().GetTaskCS(id)->progress[0]->have_count, 3u);
    // An unsigned sum of 3 and UINT32_MAX would wrap round to 2. The count has to stop at the 5
    // required, and the surplus does not spill into the second condition.
    Net().AddTaskProgress(77, UINT32_MAX);
    EXPECT_EQ(Net().GetTaskCS(id)->progress[0]->have_count, 5u);
    EXPECT_EQ(Net().GetTaskCS(id)->progress[1]->have_count, 0u);
    EXPECT_EQ(Net().GetMainTaskId(), id);
    Net().CompleteTask(id);
    Net().CompleteTask(id);
    EXPECT_EQ(Net().tasklistDataCS->task_complete_list, List<std::uint32_t>{id});
    EXPECT_FALSE(Net().IsContainTask(id) || Net().IsContainTaskProgressPropId(77));
}

TEST_F(Goals, TheLogShowsItsNewestLinesAndOutlastsTheDay) {
    Net().Record(1, "first");
    Net().Record(1, "second");
    Net().ResetDaily();
    Restart();
    EXPECT_EQ(Net().GetRecordStr(),
              "1、2026/1/1-10:0:0  second\n" + std::string(77, '-') + "\n2、2026/1/1-10:0:0  first\n");
    // With 109 more there are 111 entries, of which 110 are shown, newest first. The last one
    // shown is "second", and dots stand in for "first".
    for (int i = 0; i < 109; ++i) Net().Record(1, "more");
    EXPECT_TRUE(Net().GetRecordStr().ends_with("110、2026/1/1-10:0:0  second\n" + std::string(77, '-') + "\n......."));
}

TEST_F(Goals, ADayIsSignedOnceFromItsDateOnAndTheMonthRestartsOnlyWhenOver) {
    // From 10:00 on 1 January this leads to midnight at the start of the 4th. Days are numbered
    // from zero, so this is day 3, and it opens only after that moment, hence the extra second.
    Pass(2 * day + 14 * hour);  // the fourth day's first moment
    Net().MonthSignDay(3, true);
    EXPECT_EQ(Net().GetSignDays(), 0u);
    Pass(1);
    for (int i = 0; i < 2; ++i) Net().MonthSignDay(3, true);
    EXPECT_TRUE(Owns({SGReward(*Net().GetSignRewards()[3]->reward)}));
    Net().MonthSignDay(0, false);

    // The claim for two stones pays nothing, and the two claims for one pay once between them.
    Net().TakeSignTotalReward(1, ItemBase(AppHelper::time_stone, 2));
    for (int i = 0; i < 2; ++i) Net().TakeSignTotalReward(1, ItemBase(AppHelper::time_stone, 1));
    EXPECT_EQ(Has(AppHelper::time_stone), 1);
    // The month is thirty days from the first, not a calendar month. On 30 January the call
    // changes nothing; on the 31st it clears the signed days and the rewards taken.
    Restart(26 * day);
    Net().ReStartNewMonth();
    EXPECT_EQ(Net().GetSignDays(), 2u);
    Pass(day + hour);
    Net().ReStartNewMonth();
    EXPECT_TRUE(Net().GetSignDays() == 0 && Net().CheckInSignDays() && !Net().CheckhasTakeReward(1));
}

// Two cuts of two hours turn 8 and 24 hours into 4 and 20, and the shortest box stops at zero.
// Type 3 is set twice but remains one box.
TEST_F(Goals, AVideoShortensEveryFreeBoxByTwoHours) {
    for (std::uint32_t type : {1, 2, 3, 3}) Net().SetEnrollRefresh(type);
    for (int i = 0; i < 2; ++i) Net().ReduceTimeInterval();
    Restart();
    List<std::uint32_t> hours;
    for (const auto& box : Net().enrollRefreshCS->boxs) hours.Add(box->spawn_interval / 3600);
    EXPECT_EQ(hours, (List<std::uint32_t>{0, 4, 20}));
}

TEST_F(Goals, ScriptsCountAndTake) {
    // Seven days later is the eighth day, because the first one counts. The script relies on this
    // for GetActivity7DaysPassedDays().
    Pass(7 * day);
    EXPECT_TRUE(Script().Run(R"(
        local net = CNetSys.Instance()
        net:TriggerDaily(AchieveEnum.E_KillBoss, 0, 3, true)
        assert(net:GetAchieveOne(AchieveEnum.E_KillBoss, true).own == 3)
        assert(net:TakeOnlineWelfare(2) and not net:TakeOnlineWelfare(2) and not net:HasTakeAdWelfare(2))
        net:ResetOnlineWelfare()  assert(net:TakeOnlineWelfare(2))
        net:SetActivity7Day(2)  net:SetActivity7Day(2)
        assert(net:GetActivity7DaysHadGetTotalDays() == 1 and net:GetActivity7DaysPassedDays() == 8)
        assert(CNetSys.ReStore(2) == 2 and CNetSys.ReStore(4) == 3 and CNetSys.ReStore(6) == 1800)
        net:WoPetChangeRecord(-5)  net:TakeWoPetReward(5, true)
        assert(net:GetPetOne(5).basetaked and not CNetSys.IsWoOver(net:GetWoSGOne(53)))
        local gift = ActivityOneData(100, net:GetActivityGiftData(100).items[1])
        net:TakeActivityGift(gift, true)
        assert(gift.reach_condition and net:GetNum(gift.awards[1].ItemID) == gift.awards[1].ItemNum))",
                             "goals"));
}
}  // namespace
