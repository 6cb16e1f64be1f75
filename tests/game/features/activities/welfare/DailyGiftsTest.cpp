// The welfare page, the sign-in and the war orders in the whole game, whose clock jumps from hour to hour.
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/activities/signin/SignCalendar.h"
#include "game/features/activities/signin/SignSys.h"
#include "game/features/activities/warorders/WarOrderSys.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/items/popups/ItemShowSys.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/ads/AdController.h"
#include "tests/game/support/FakeVideo.h"
#include "tests/game/support/GameTest.h"
#include "twins/activities.h"
#include "twins/items.h"
#include "twins/settings.h"
#include "views/uibag/UIItemsShow.h"

namespace {
// Every moment in these tests is a day and an hour of that day, and the clock takes seconds, so 8
// * hour is 28800.
constexpr double hour = 3600;
constexpr int takenText = 100105, notEarnedText = 100144;

// Plays the daily pages as a player would, by pressing widgets and reading his wealth before and
// after. Day 0 is the date of the launch, and each test moves the clock forward from there, either
// by sleeping in the running game or by restarting it later. Hero AI is off throughout, so a
// change of wealth comes from the press just made.
class DailyGifts : public GameTest {
protected:
    // The hero stands still, so that nothing but the presses changes what he has.
    void Start(int level = 1) {
        // The device clock is moved before the launch and firstDay is read after it, so day 0 is
        // the date the game itself shows.
        deviceStart += 8 * hour;
        Launch(level);
        if (level == 1) PassLamp(111010);
        firstDay = PlatformTime::Now().Date();
        RoleAI::GlobalEnableAI = false;
    }
    // The switch is static and outlives the fixture, so it is turned on again for the tests that
    // follow.
    ~DailyGifts() override { RoleAI::GlobalEnableAI = true; }

    // Counts from midnight of firstDay and takes off the present time. At 23.9 on day 0, the call
    // for day 1 at 8 gives 8.1 hours, or 29160 seconds. A moment already past gives a negative
    // number, so tests must name their times in rising order.
    double SecondsUntil(int day, double hours) const {
        return firstDay.AddDays(day).AddSeconds(hours * hour) - PlatformTime::Now();
    }
    void SleepUntil(int day, double hours) {
        session.Sleep(SecondsUntil(day, hours));
        RunFrames(4);
    }
    // The counterpart of SleepUntil for a player who was away: the game is started again at that
    // moment instead of running through it. The AI has to be switched off once more after the
    // restart.
    void ComeBack(int day, double hours) {
        Restart(SecondsUntil(day, hours));
        RoleAI::GlobalEnableAI = false;
        RunFrames(4);
    }
    void Open(SystemEnum system) {
        CGameRoot::SwitchOverLapState(system);
        RunFrames(3);
    }
    // Presses, and answers whether the player has got anything by it. What shows his gain is closed.
    bool Gains(std::string_view widget) {
        // The comparison is strict and looks at the total, so a press that costs as many pieces as
        // it brings answers false. Callers that only want the press and the closing of the gain
        // window ignore the answer.
        const std::int64_t before = Wealth();
        Tap(widget);
        Settle();
        return Wealth() > before;
    }
    // Like Gains, but plays the part of the video provider. The order matters: loaded, then
    // watched for longer than leastSeconds, then verified, then closed. If the press asked for no
    // video, no news is told, yet the wait of adCdNum at the end still passes, so each call moves
    // the clock.
    bool GainsByVideo(std::string_view widget) {
        const std::int64_t before = Wealth();
        FakeVideo video;
        Tap(widget);
        if (!video.loads.empty()) {  // some are free
            video.Tell(VideoNews::Loaded);
            session.Sleep(AdController::leastSeconds + 1);
            RunFrame();
            video.Tell(VideoNews::Verified);
            video.Tell(VideoNews::Closed);
        }
        RunFrames(8);
        session.Sleep(AdController::Instance()->adCdNum + 1);
        Settle();
        return Wealth() > before;
    }
    // The gain window opens some frames after the press and would lie over the page, so it is
    // closed before the next press.
    void Settle() {
        RunFrames(3);
        CGameRoot::CloseOverlapState(SystemEnum::ItemShow);
        RunFrames(2);
    }
    // Adds coins, diamonds and the count of every stack in the bag, whatever the kind: 10 coins, 5
    // diamonds and a stack of 3 make 18. It shows that something came in, not what, so tests that
    // care about the kind read that item's own count.
    static std::int64_t Wealth() {
        std::int64_t sum = std::int64_t(Net().GetCoin() + Net().GetDiamond());
        for (const auto& stack : Net().bagItemCS->array) sum += stack->num;
        return sum;
    }

    void TakeAllWelfare(int day);
    DateTime firstDay;
};

// From 12:00 to the evening, with 20 minutes played and 3 videos watched.
void DailyGifts::TakeAllWelfare(int day) {
    // Twenty minutes are enough for the first two online rewards and too few for the third, which
    // the presses further down rely on.
    Net().SetOnlineToday(20);
    Open(SystemEnum::Welfare);
    EXPECT_TRUE(WelfareSys::RedPoint());
    EXPECT_TRUE(Gains("LunchWelfareCell/Foot/TakeBtn"));
    EXPECT_FALSE(Sees("LunchWelfareCell/Foot/TakeBtn"));
    // The amount is read from the page before each press and has to be what is then paid: 150 for
    // the first video and 170 for the second. After that the cell shows its taken mark and the
    // tab's dot goes out.
    for (int diamonds : {150, 170}) {
        EXPECT_EQ(TextOf("DiamondWelfareCell/RewardIcon/RewardCount"), Format("×{0}", diamonds));
        const std::uint64_t before = Net().GetDiamond();
        GainsByVideo("DiamondWelfareCell/Foot/AdBtn");
        EXPECT_EQ(Net().GetDiamond() - before, std::uint64_t(diamonds));
    }
    EXPECT_TRUE(Sees("DiamondWelfareCell/Foot/TabkeImg"));
    EXPECT_FALSE(Sees("DayWelfareTab/Red"));
    // Each day adds 0.01 hours, which is 36 seconds: day 0 comes back at 23.10 and day 61 at
    // 23.71, still before midnight. At a fixed hour, a box that waits 24 hours could be a moment
    // short of ready.
    SleepUntil(day, 23.1 + day / 100.0);  // a little later each day, for the box of 24 hours
    Open(SystemEnum::Welfare);
    EXPECT_TRUE(Sees("DayWelfareTab/Red"));
    EXPECT_TRUE(GainsByVideo("DinnerWelfareCell/Foot/AdBtn"));
    EXPECT_TRUE(Sees("DinnerWelfareCell/Foot/TabkeImg"));

    Tap("FreeBoxTab");
    for (const char* box : {"NormalBox/TakeBtn", "NiceBox/TakeBtn", "PerfectBox/TakeBtn"})
        EXPECT_TRUE(Gains(box)) << box;
    // The same number is expected on each day of the long run, so openings of earlier days must
    // not be carried over.
    EXPECT_EQ(FreeBoxes::GetOpeningsLeft(0), 17);

    Tap("OnlineRewardTab");
    for (const char* cell : {"Content/Cell#1", "Content/Cell#2"}) {
        EXPECT_TRUE(Sees("OnlineRewardTab/Red"));
        Tap(cell);
        EXPECT_TRUE(Gains("TakeBtn"));
    }
    Tap("Content/Cell#1");
    EXPECT_TRUE(WasTold(takenText));
    Tap("Content/Cell#3");
    EXPECT_TRUE(WasTold(notEarnedText));

    Tap("AdRewardTab");
    const std::int64_t tickets = Net().GetNum(AppHelper::table_item);
    int taken = 0;
    // The limit of 6 ends the loop even if the button never goes away. How many rewards there are
    // depends on the videos counted today: one below three videos, two from three on.
    for (; taken < 6 && Sees("TakeBtn"); ++taken) {
        EXPECT_TRUE(WelfareSys::RedPoint());
        EXPECT_TRUE(Gains("TakeBtn"));
    }
    EXPECT_EQ(taken, AdController::Instance()->TotalDayRealAd() < 3 ? 1 : 2);
    // Up to the 14th of the month each of these rewards also brings one table_item; from the 15th
    // the count must stay as it was, although the reward still pays something.
    const bool wheelDays = PlatformTime::Now().Day() <= 14;
    EXPECT_EQ(Net().GetNum(AppHelper::table_item) - tickets, wheelDays ? taken : 0);
    EXPECT_FALSE(WelfareSys::RedPoint());
}

TEST_F(DailyGifts, AnEarnedGemIsChosenBeforeANewMonthBegins) {
    Start();
    // Seven signed days are written straight into the record, so a gem is earned but not yet
    // chosen when the month ends.
    Net().monthSignCS->total_days = 7;
    SleepUntil(31, 12);
    Open(SystemEnum::Sign);
    // The first press does not reset while a gem is owed: it opens the choice, and the seven days
    // are still there after the gem is taken. Only the second press brings the count to 0.
    Tap("ResetBtn");
    ASSERT_TRUE(IsOpen(SystemEnum::ItemSelect));
    Tap("Cell#1/CheckBox");
    EXPECT_TRUE(Gains("TakeBtn"));
    EXPECT_EQ(Net().GetSignDays(), 7u);
    Tap("ResetBtn");
    EXPECT_EQ(Net().GetSignDays(), 0u);
}

TEST_F(DailyGifts, InSixtyTwoDaysEveryRewardIsTakenOnce) {
    // Days 3, 4 and 17 are made up by video on the next visit, so the first month ends complete.
    // From day 30 on no video is used for this, so days 40 to 42 stay missed; that is why the dot
    // remains lit from day 43 to day 59 and the reset button appears on day 60.
    const std::set<int> away{3, 4, 17, 40, 41, 42}, restarts{5, 18, 30, 43, 61};
    Start();
    int months = 1, milestones = 0;
    // The loop stops at the first day with a failure, since every later day builds on what was
    // taken before.
    for (int day = 0; day < 62 && !HasFailure(); ++day) {
        // Skipping a day does not move the clock. The next visit covers the whole gap: from the
        // evening of day 2 to noon of day 5 is about 61 hours in one step.
        if (away.contains(day)) continue;
        SCOPED_TRACE(Format("day {0}", day));
        restarts.contains(day) ? ComeBack(day, 12) : SleepUntil(day, 12);
        RunSeconds(1.5);
        EXPECT_TRUE(SignSys::SignRed() || day == 60) << "a new day lights the dot while the page is closed";
        Open(SystemEnum::Sign);
        // The first month was finished and renews at a start; the second has gaps and waits for the button.
        ASSERT_EQ(Sees("ResetBtn"), day == 60);
        if (Sees("ResetBtn")) Gains("ResetBtn");
        // A count of zero on opening the page marks a fresh month. Day 0 is left out because
        // months already starts at 1; days 30 and 60 bring it to 3.
        if (day > 0 && Net().GetSignDays() == 0) ++months;
        EXPECT_TRUE(SignSys::SignRed());

        const std::uint32_t signedBefore = Net().GetSignDays();
        Tap("SignUpBtn");
        EXPECT_TRUE(Gains("TakeBtn"));
        EXPECT_FALSE(Sees("SignUpBtn"));
        EXPECT_EQ(Net().GetSignDays(), signedBefore + 1);
        if (day == 18) Picture("sign");
        while (day < 30 && Sees("AdSignUpBtn")) ASSERT_TRUE(GainsByVideo("AdSignUpBtn"));
        // A waiting milestone is settled by choosing its first gem, and that gem's own count must
        // rise by exactly one. Pressing the milestone again may only tell that it was taken.
        for (const SignMilestone& milestone : SignCalendar::milestones) {
            if (!milestone.IsWaiting()) continue;
            EXPECT_TRUE(SignSys::SignRed());
            const std::string cell = Format("Milestone{0}/BgImg", milestone.index + 1);
            const std::uint32_t gem = milestone.GetGems()[0].id;
            const std::int64_t gems = Net().GetNum(gem);
            Tap(cell);
            Tap("Cell#1/CheckBox");
            Gains("TakeBtn");
            EXPECT_EQ(Net().GetNum(gem), gems + 1);
            Tap(cell);
            EXPECT_TRUE(WasTold(takenText));
            ++milestones;
        }
        EXPECT_EQ(SignSys::SignRed(), day > 42 && day < 60) << "only missed days keep it lit";
        TakeAllWelfare(day);
    }
    EXPECT_EQ(months, 3);
    // Four in the complete first month and three in the second, whose missed days leave the last
    // one out of reach.
    EXPECT_EQ(milestones, 4 + 3);
    // The loop left off at about 23.71 on this same day, so the restart falls on a day whose
    // rewards are all taken.
    ComeBack(61, 23.9);
    EXPECT_FALSE(WelfareSys::RedPoint()) << "a restart brings nothing back";
    EXPECT_FALSE(SignSys::SignRed());
}

TEST_F(DailyGifts, MealsAndBoxesFollowTheClockOnTheOpenPage) {
    Start();
    // The page is opened once here and stays open through the whole table below, so its buttons
    // have to follow the clock without being opened again.
    Tap("BtnAdGift");
    EXPECT_FALSE(Sees("EnlessWelfareCell"));
    EXPECT_FALSE(Gains("LunchWelfareCell/Foot/TakeBtn"));
    EXPECT_TRUE(WasTold(10384));
    using enum DayWelfare::Serving;
    // Each row gives an hour and what noon and night must offer then. The rows sit on both sides
    // of the borders: 10.99 is 36 seconds before lunch begins, 11.0 already counts, and at 14.0
    // the free meal has turned into one for a video.
    for (const auto& [hours, noon, night] : {std::tuple(10.99, NotYet, NotYet),
                                             {11.0, Free, NotYet},
                                             {13.99, Free, NotYet},
                                             {14.0, ForVideo, NotYet},
                                             {18.0, ForVideo, Free},
                                             {23.9, ForVideo, ForVideo}}) {
        SleepUntil(0, hours);
        EXPECT_EQ(DayWelfare::GetServing(DayWelfare::Meal::Noon), noon) << hours;
        EXPECT_EQ(DayWelfare::GetServing(DayWelfare::Meal::Night), night) << hours;
        EXPECT_EQ(Sees("LunchWelfareCell/Foot/AdBtn"), noon == ForVideo) << hours;
    }

    SleepUntil(1, 8);
    Open(SystemEnum::Welfare);
    Tap("FreeBoxTab");
    EXPECT_TRUE(Gains("NormalBox/TakeBtn"));
    EXPECT_TRUE(Gains("NiceBox/TakeBtn"));
    // The same box pressed twice in a row pays once; the second press is answered with a message.
    EXPECT_FALSE(Gains("NormalBox/TakeBtn"));
    EXPECT_TRUE(WasTold(100020));
    GainsByVideo("BoxUpBtn");
    // Only the beginning of the text is compared, because GainsByVideo itself lets some seconds go
    // by.
    EXPECT_TRUE(TextOf("NiceBox/Time/LastText").starts_with("05:5")) << TextOf("NiceBox/Time/LastText");
    // With the stored number at zero the refusal is a different message from the one for waiting.
    // Early on day 2 the press pays again, so neither refusal outlasts the day.
    SGPrefs::SetInt("box1LastDayNum", 0);
    EXPECT_FALSE(Gains("NormalBox/TakeBtn"));
    EXPECT_TRUE(WasTold(100068));
    SleepUntil(2, 1);
    EXPECT_TRUE(Gains("NormalBox/TakeBtn"));
}

TEST_F(DailyGifts, WhatIsOpenOverMidnightShowsTheNewDay) {
    Start(30);
    const struct {
        SystemEnum page;
        std::string tab, widget;
        std::function<void()> use;
    } pages[] = {
        {SystemEnum::Activity7Days, "", "Day#2/GetGo", [] {}},
        {SystemEnum::Sign, "", "Day#3/SignUpBtn", [] {}},
        {SystemEnum::Pet, "RecruitTab", "AdsTxt", [] { Net().ChangeAdCounter(AdCounter::PetFreeLastNum, -1); }},
    };
    // Each page gets a midnight of its own. It is opened 3.6 seconds before and watched for 6, so
    // the day turns while it is open. Either its widget's visibility or its text must differ
    // afterwards. The ++night inside ASSERT_EQ is counted once, as the macro evaluates its
    // arguments once.
    for (int night = 0; const auto& one : pages) {
        SleepUntil(night, 23.999);  // some seconds are left
        CGameRoot::CloseAllOverlapState();
        one.use();
        one.page == SystemEnum::Pet ? CGameRoot::SwitchStateSington(one.page) : Open(one.page);
        if (!one.tab.empty()) Tap(one.tab);
        const std::pair before(Sees(one.widget), TextOf(one.widget));
        RunSeconds(6);
        ASSERT_EQ(PlatformTime::Now().Date(), firstDay.AddDays(++night));
        EXPECT_NE(std::pair(Sees(one.widget), TextOf(one.widget)), before) << one.widget;
    }
}

TEST_F(DailyGifts, AnOnlineRewardThatWasTakenMeanwhileIsNotPaidAndStopsPulsing) {
    Start();
    Net().SetOnlineToday(5);
    Open(SystemEnum::Welfare);
    Tap("OnlineRewardTab");
    const Node& icon = *Find("Content/Cell#1/Picture/ItemIcon");
    Tap("Content/Cell#1");
    EXPECT_GT(icon.GetLocalScale().x, 1);
    // The reward is taken in the player's data behind the page's back, while its cell is still
    // chosen and pulsing. Index 0 here is Cell#1 on the page.
    Net().TakeOnlineWelfare(0);
    EXPECT_FALSE(Gains("TakeBtn"));
    SleepUntil(1, 1);
    RunFrames(10);
    EXPECT_EQ(icon.GetLocalScale().x, 1);
    EXPECT_FALSE(Sees("TakeMask"));
}

TEST_F(DailyGifts, TradesPayForWhatTheBagHoldsAtThePress) {
    Start();
    Net().AddItems(List<SGReward>{{220001, 3}, {220023, 2}, {220021, 7}, {210010, 4}, {210014, 2}, {210028, 1}}, false);
    Open(SystemEnum::Welfare);
    Tap("MaterialsTab");
    EXPECT_TRUE(Sees("MaterialsTab/Red"));
    // The tab was opened with three of 220001 in the bag and now there are two, so a trade
    // reckoned when the page opened would pay too much. The second press finds nothing left to
    // trade.
    Net().ReduceItemOne(220001, 1);
    const std::uint64_t diamonds = Net().GetDiamond();
    Gains("TakeBackBtn");
    Gains("TakeBackBtn");
    EXPECT_TRUE(WasTold(100149));
    EXPECT_EQ(Net().GetDiamond(), diamonds + 2);
    EXPECT_EQ(Net().GetNum(220021), 7);
    EXPECT_FALSE(Sees("MaterialsTab/Red"));

    Tap("OldTab");
    const std::int64_t stones = Net().GetNum(210013), chips = Net().GetNum(210027);
    // Tap is used instead of Gains, because Gains would close the gain window before its rows are
    // read.
    Tap("TakeBackBtn");
    RunFrames(3);
    const List<ItemBase>& told = ItemShowSys::Instance()->GetView()->ScrollLooper->GetItems();
    ASSERT_GE(told.Count(), 2) << "one window tells of both kinds";
    // The seven old pieces, 4 + 2 + 1, come back as six of one kind and one of the other. Adding
    // both rows keeps the check free of their order.
    EXPECT_EQ(told[0].ItemNum() + told[1].ItemNum(), 6 + 1);
    Settle();
    EXPECT_EQ(Net().GetNum(210013), stones + 6);
    EXPECT_EQ(Net().GetNum(210027), chips + 1);
    EXPECT_EQ(Net().GetNum(210010), 0);
    EXPECT_FALSE(Sees("OldTab/Red"));
    Net().AddItemOne(210012, 1);
    RunFrames(4);
    EXPECT_TRUE(Sees("OldTab/Red"));
}

TEST_F(DailyGifts, AWarOrderOpensAtTheFirstRewardThatWaits) {
    Start();
    constexpr int stepPoints = 80, steps = 12;
    // With 12 * 80 = 960 points all twelve steps are reached, and the loop takes the first eleven,
    // so only the last still waits.
    Net().WoActiveChangeRecord(steps * stepPoints);
    for (int step = 1; step < steps; ++step) Net().TakeWoReward(AppHelper::ACTIVEWO_INT, float(step * stepPoints));
    // Looks for the cell whose text is the step's points, such as 960 for step 12, and answers
    // whether a press could reach it on the screen. A step without a cell counts as out of reach.
    const auto reaches = [](int step) {
        for (int cell = 1; Node* shown = Find(Format("Content/Cell#{0}", cell)); ++cell)
            if (Screen::TextOf(*shown) == ToText(step * stepPoints)) return Screen::Reach(*shown).has_value();
        return false;
    };
    Open(SystemEnum::WarOrder);
    Tap("ActiveTab");
    RunFrames(4);
    EXPECT_TRUE(reaches(steps));
    EXPECT_FALSE(reaches(1)) << "more than a screen of taken ones lies above it";
}

TEST_F(DailyGifts, AWarOrderPaysEachStepOnceAndItsSecondRewardsAfterThePurchase) {
    Start();
    Open(SystemEnum::WarOrder);
    EXPECT_FALSE(WarOrderSys::RedPoint());
    Tap("ActiveTab");
    // Ninety points pass the first step at 80 but not the second at 160, so exactly one basic
    // reward is ready.
    Net().WoActiveChangeRecord(90);
    RunFrames(4);
    EXPECT_TRUE(Sees("ActiveTab/Red"));
    EXPECT_FALSE(Sees("LevelTab/Red"));
    // A cell that cannot be taken shows its item's tip instead. This holds for a step not reached,
    // for one already taken and for the second rewards before the purchase. The tip is closed so
    // that it does not cover the next press.
    const auto expectOnlyTip = [&](const char* cell) {
        EXPECT_FALSE(Gains(cell)) << cell;
        EXPECT_TRUE(IsOpen(SystemEnum::ItemTip)) << cell;
        CGameRoot::CloseOverlapState(SystemEnum::ItemTip);
    };
    const char *base = "Content/Cell#1/Base/BaseLayout/Cells/Cell",
               *more = "Content/Cell#1/More/MoreLayout/Cells/Cell#1";
    expectOnlyTip(more);
    expectOnlyTip("Content/Cell#2/Base/BaseLayout/Cells/Cell");
    EXPECT_TRUE(Gains(base));
    expectOnlyTip(base);
    EXPECT_FALSE(WarOrderSys::RedPoint());

    Gains("BuyBtn");
    EXPECT_FALSE(Sees("BuyBtn"));
    EXPECT_TRUE(WarOrderSys::RedPoint());
    EXPECT_TRUE(Gains(more));
    expectOnlyTip(more);
    EXPECT_FALSE(WarOrderSys::RedPoint());

    // The total is now 170, past the second step at 160, and these rewards are left untaken when
    // the month changes.
    Net().WoActiveChangeRecord(80);
    SleepUntil(32, 12);
    Open(SystemEnum::WarOrder);
    EXPECT_FALSE(Sees("ActiveTab"));
    EXPECT_TRUE(WarOrderSys::RedPoint()) << "a track that is over still counts";
    ComeBack(33, 12);
    SetCurrentPlatform(GamePlatform::Platform_China);
    Open(SystemEnum::WarOrder);
    Tap("ActiveTab");
    EXPECT_EQ(TextOf("Condition"), "0");
    EXPECT_FALSE(Sees("BuyBtn")) << "this platform sells none";
    // The platform is put back for later tests. Only EXPECT checks stand between the two switches,
    // so a failed one does not leave the test before this line.
    SetCurrentPlatform(GamePlatform::Platform_Overseas);
}

TEST_F(DailyGifts, TheSweepPaysOnceADayWhenTheStairWasClimbed) {
    Start(60);
    Open(SystemEnum::Welfare);
    ASSERT_TRUE(Sees("EnlessWelfareCell"));
    Tap("EnlessWelfareCell/Foot/TakeBtn");
    EXPECT_TRUE(WasTold(100145));
    // Without a climbed stair the press only gives a message. Once map 1 of that kind is recorded
    // as complete, the same button leads to ScanTakeBtn, which pays.
    Net().SetMapComplete(1, MapTypeEnum::E_EndlessMap, 30);
    Tap("EnlessWelfareCell/Foot/TakeBtn");
    EXPECT_TRUE(Gains("ScanTakeBtn"));
    EXPECT_TRUE(Sees("EnlessWelfareCell/Foot/TabkeImg"));
}
}  // namespace
