/*
 * Runs whole advert requests through the controller. A purpose and a reward callback go in, the
 * fake player passes on the news a test tells it, and the tests check payments, the day's counts,
 * the pause and the texts shown. Tests move the clock themselves and run a few frames so that a
 * reward can settle before they look. The counts and the pause outlast a restart, and a new day
 * resets them.
 */
#include "game/player/ads/AdController.h"

#include "engine/device/Device.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/framework/Scope.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/ads/AdPurposes.h"
#include "game/player/platform/RemoteSetControl.h"
#include "tests/game/support/FakeAnalytics.h"
#include "tests/game/support/FakeVideo.h"
#include "tests/game/support/PlayerTest.h"

namespace {
constexpr int noNetworkText = 100029, switchedOffText = 100030, coolingText = 100031, tooShortText = 100058;
constexpr int daySpentText = 100069, notLoadedText = 100111, brokeOffText = 100114, secondCardPaidText = 100176;
using enum VideoNews::Kind;

// Device keeps the reachability outside the fixture, so the destructor replaces the value set
// here.
class Videos : public PlayerTest {
protected:
    Videos() { Device::SetReachable(true); }
    ~Videos() override { Device::SetReachable({}); }

    static AdController& Ads() { return *AdController::Instance(); }
    static RemoteSetControl& Remote() { return *RemoteSetControl::Instance(); }
    void Ask(AdType purpose = AdType::SignUp) {
        Ads().ShowPosAds(purpose, [this] { ++paid; });
    }
    void Settle() { RunFrames(5); }
    // The clock has to move before the closing news, because the time passed decides about the
    // reward: 15 seconds are paid, 12 are answered with tooShortText.
    void PlayToTheEnd(double seconds = 15) {
        video.Tell(Loaded);
        RunFrame(seconds);
        for (VideoNews::Kind kind : {Completed, Verified, Closed}) video.Tell(kind);
        Settle();
    }
    // A whole request and the pause after it. Answers whether it took a video.
    bool Complete(AdType purpose = AdType::SignUp) {
        // A load begins inside Ask, so the number of loads tells a video from a free or refused
        // request, which has no news to play.
        const std::size_t before = video.loads.size();
        Ask(purpose);
        video.loads.size() > before ? PlayToTheEnd() : Settle();
        RunFrame(Ads().adCdNum + 1);
        return video.loads.size() > before;
    }

    FakeVideo video;
    int paid = 0;
};

TEST_F(Videos, AWatchedOnePaysCountsAndStartsThePause) {
    Ask(AdType::PetFree);
    EXPECT_TRUE(FakePlayerPages().adMask);
    PlayToTheEnd();
    EXPECT_FALSE(FakePlayerPages().adMask);
    EXPECT_EQ(paid, 1);
    // Thirty seconds pass while the player is away, and the pause goes on. About 15 of its 45 are
    // left, so the next request is refused and uses up nothing: 149 of 150 remain. The 16 seconds
    // further down make 46.
    Restart(30);
    Ask();
    EXPECT_TRUE(WasTold(coolingText));
    EXPECT_EQ(Ads().adLastNum(), 149);
    EXPECT_EQ(Ads().TotalDayRealAd(), 1);
    EXPECT_EQ(Ads().LastNum(AdType::PetFree), GameItemHelper::GetConfigValueInt(143) - 1);
    EXPECT_EQ(Net().GetTitleOne(TitleEnum::E_TitleAd)->total_exp, 1);
    RunFrame(16);
    EXPECT_TRUE(Complete());
}

TEST_F(Videos, EveryStepOfAViewIsReportedUnderItsPurpose) {
    FakeAnalytics analytics;
    Ask(AdType::Reborn);
    // A failed load starts no pause, so the SignUp request can follow without moving the clock.
    video.Tell({.kind = LoadFailed, .code = 1});
    EXPECT_EQ(analytics.Take(),
              (FakeAnalytics::Reports{"广告模块-请求 广告点=复活广告", "广告模块-加载失败 广告点=复活广告 错误码=1"}));
    Ask(AdType::SignUp);
    video.Tell(Loaded);
    RunFrame(15);
    for (VideoNews::Kind kind : {Shown, Completed, Verified, Closed}) video.Tell(kind);
    EXPECT_EQ(analytics.Take(),
              (FakeAnalytics::Reports{"广告模块-请求 广告点=签到补签", "广告模块-加载成功 广告点=签到补签",
                                      "广告模块-播放成功 广告点=签到补签 方法=OnAdShow",
                                      "广告模块-播放成功 广告点=签到补签 方法=OnVideoComplete",
                                      "广告模块-拿到奖励 广告位ID=" + video.loads.back().reward + " 广告点=签到补签",
                                      "广告模块-播放成功 广告点=签到补签 方法=OnAdClose"}));
}

TEST_F(Videos, TheCountDownLeadsToEveryFreeRequestUntilTheDayIsSpent) {
    std::vector<int> free;
    for (int number = 1; number <= 150; ++number) {
        const bool promised = Net().GetAdCounter(AdCounter::AdNumOffset) == 1;
        if (!Complete()) free.push_back(number);
        ASSERT_EQ(promised, !free.empty() && free.back() == number) << number;
    }
    // Position 14 is the 15th free request. The gap is 4 from 60 to 64, then 3 to 67 and to 70, so
    // this window catches the change of pace.
    EXPECT_EQ(std::vector(free.begin() + 14, free.begin() + 18), (std::vector{60, 64, 67, 70}));
    EXPECT_EQ(Ads().TotalDayRealAd(), 150 - int(free.size()));
    Complete();
    EXPECT_TRUE(WasTold(daySpentText));
    EXPECT_EQ(paid, 150);
}

TEST_F(Videos, EveryPurposeWithACountEndsAtItAndANewDayRefillsIt) {
    for (const AdPurpose& purpose : AdPurpose::All()) {
        if (!purpose.counter) continue;
        SCOPED_TRACE(int(purpose.type));
        const int most = Ads().MaxNum(purpose.type);
        EXPECT_GT(most, 0);
        paid = 0;
        // Asks once more than the purpose allows, so the last request must be refused and paid
        // stops at most. The new day below also refills the total that all purposes share.
        for (int i = 0; i <= most; ++i) Complete(purpose.type);
        EXPECT_EQ(paid, most);
        EXPECT_TRUE(WasTold(purpose.refusalText));
        Ads().NewDayCome();
        EXPECT_EQ(Ads().LastNum(purpose.type), most);
    }
}

TEST_F(Videos, AFreeRequestPressedAgainAndAgainPaysOnce) {
    // Three videos lead up to the free request. The four presses a frame apart then count as one:
    // 3 + 1 payments, still 3 loads.
    for (int i = 0; i < 3; ++i) Complete();
    for (int frame = 0; frame < 4; ++frame) {
        Ask();
        RunFrame();
    }
    Settle();
    EXPECT_EQ(paid, 4);
    EXPECT_EQ(video.loads.size(), 3u);
    EXPECT_TRUE(Complete()) << "it started no pause";
}

TEST_F(Videos, ARefusedRequestIsNotPaidByTheVideoOfAnother) {
    // With its count at 0, TakeNoon is refused while the SignUp video is pending. Its callback
    // must not replace the one that waits.
    Net().ResetAdCounter(AdCounter::NoonLastNum, 0, false);
    int stolen = 0;
    Ask();
    Ads().ShowPosAds(AdType::TakeNoon, [&] { ++stolen; });
    PlayToTheEnd();
    EXPECT_EQ(std::pair(paid, stolen), std::pair(1, 0));
}

TEST_F(Videos, NewsInAnyOrderPayARequestOnceOrNotAtAll) {
    constexpr VideoNews::Kind kinds[] = {LoadFailed, Loaded, Shown, Failed, Completed, Skipped, Verified, Closed};
    // The callbacks keep references to these elements. A deque leaves them in place when it grows
    // at the end, a vector would not.
    std::deque<int> payments;
    for (int round = 0; round < 600; ++round) {
        // Clears the counts and the pause, so that each round loads one video and listeners[round]
        // belongs to it.
        Ads().NewDayCome();
        int& payment = payments.emplace_back();
        Ads().ShowPosAds(AdType::Reborn, [&payment] { ++payment; });
        RunFrame(14);
        std::optional<bool> earned;  // the first news that settles it
        const int showsBefore = video.shows;
        for (int told = Random::Range(0, 8); told > 0; --told) {
            const VideoNews news{.kind = kinds[Random::Range(0, 8)], .valid = Random::Range(0, 4) > 0};
            const bool late = round > 0 && Random::Range(0, 4) == 0;  // of the video before
            video.listeners[round - late](news);
            // The comparison relies on the order in which Kind declares its values, so reordering
            // them changes what settles a request here.
            const bool settles = news.kind == LoadFailed || news.kind == Failed || news.kind >= Verified;
            if (settles && !late && !earned) earned = news.kind == Verified && news.valid;
            RunFrames(Random::Range(0, 3));
        }
        Settle();
        ASSERT_EQ(payment, int(earned.value_or(false))) << round;
        ASSERT_EQ(Ads().TotalDayAd(), payment);
        ASSERT_LE(video.shows - showsBefore, 1);
        ASSERT_FALSE(earned && FakePlayerPages().adMask);
    }
    // Late news could still pay a round after its own check, so all are looked at again. Exactly 1
    // also shows that some round was paid.
    EXPECT_EQ(std::ranges::max(payments), 1);
}

TEST_F(Videos, WhatGoesWrongIsToldAndCostsNothing) {
    const auto ask = [this] { Ask(); };
    // A mishap must leave no pause behind, or the next request would be refused. After code 7 a
    // regular ending follows and still pays nothing, because the request is already settled.
    const std::pair<int, std::function<void()>> mishaps[] = {
        {switchedOffText, [&] { Remote().CloseAd = true, ask(), Remote().CloseAd = false; }},
        {noNetworkText, [&] { Device::SetReachable(false), ask(), Device::SetReachable(true); }},
        {notLoadedText, [&] { ask(), video.Tell({.kind = LoadFailed, .code = 1}); }},
        {brokeOffText, [&] { ask(), video.Tell(Failed); }},
        {brokeOffText, [&] { ask(), video.Tell({.kind = Verified, .code = 7}), PlayToTheEnd(); }},
        {tooShortText, [&] { ask(), PlayToTheEnd(12); }},
    };
    for (const auto& [text, happen] : mishaps) {
        happen();
        EXPECT_TRUE(WasTold(text)) << text;
        EXPECT_FALSE(FakePlayerPages().adMask) << text;
    }
    EXPECT_EQ(paid, 0);
    EXPECT_EQ(Ads().adLastNum(), 150);
}

TEST_F(Videos, ARewardThatFailsDoesNotStopLaterOnes) {
    // The callback throws while the controller is finishing the request; the mask must still come
    // down and the next request must load once the pause is over.
    Ads().ShowPosAds(AdType::SignUp, [] { throw Error("no reward"); });
    PlayToTheEnd();
    EXPECT_TRUE(TookException("no reward"));
    EXPECT_FALSE(FakePlayerPages().adMask);
    RunFrame(46);
    EXPECT_TRUE(Complete());
}

TEST_F(Videos, CertainLoadErrorsSendTheNextRequestsToTheFallbackSlot) {
    Remote().AbnormalAd = 2;
    Ask();
    video.Tell({.kind = LoadFailed, .code = 20005});
    // The failed load didn't count, so these are the first three of the day and none is free. Two
    // use the fallback slot, then the usual one returns, known by the prefix of its reward id.
    for (int i = 0; i < 3; ++i) Complete();
    std::vector<bool> usual;
    for (const VideoSlot& slot : video.loads) usual.push_back(slot.reward.starts_with("AdArea-"));
    EXPECT_EQ(usual, (std::vector{true, false, false, true}));
}

TEST_F(Videos, EveryFifthClickOnAnAdvertLengthensThePause) {
    Remote().DayAdClickInterval = 300;
    Ask();
    // Eleven clicks hold two full fives, worth 300 seconds each, and the 11th adds nothing: 45 + 2
    // * 300 = 645.
    for (int click = 0; click < 11; ++click) video.Tell(DownloadIdle);
    PlayToTheEnd();
    EXPECT_NEAR(Net().GetAdCDLastTime(), 45 + 600, 1);
    Ads().NewDayCome();
    EXPECT_EQ(AdController::adCdOffsetNum(), 0);
    EXPECT_TRUE(Complete()) << "the first of a day does not wait";
}

TEST_F(Videos, AMonthCardOffersItsSkipsAndKeepsOneThatComesTooSoon) {
    Net().BuyMonthCard(MonthCardType::CardTwo);
    EXPECT_EQ(Ads().adLastNum(), 350);
    Ask();
    // The first press settles the request, so the second press and the watch change nothing: one
    // payment, 49 skips left, no load. A skip still counts in TotalDayRealAd.
    for (int press = 0; press < 2; ++press) FakePlayerPages().useCard();
    FakePlayerPages().watch();
    Settle();
    EXPECT_EQ(std::tuple(paid, Net().GetMonthCardFreeNum(), Ads().TotalDayRealAd()), std::tuple(1, 49, 1));
    EXPECT_TRUE(video.loads.empty());

    RunFrame(46);
    Ask();
    FakePlayerPages().watch();
    video.Tell(Skipped);
    // Follows the broken-off video with no time passed, so the card neither pays nor loses a skip.
    Ask();
    FakePlayerPages().useCard();
    Settle();
    EXPECT_TRUE(WasTold(tooShortText));
    EXPECT_EQ(std::pair(paid, Net().GetMonthCardFreeNum()), std::pair(1, 49));

    Ads().NewDayCome();
    EXPECT_TRUE(WasTold(secondCardPaidText));
    EXPECT_EQ(Net().GetDiamond(), std::uint64_t(GameItemHelper::GetConfigValueInt(2102)));
}

// Only the best card that he holds pays, so a better one must never pay less.
TEST_F(Videos, EachBetterCardPaysMoreDiamondsADay) {
    std::uint64_t before = 0;
    for (const MonthCardType card :
         {MonthCardType::CardOne, MonthCardType::CardTwo, MonthCardType::CardThree, MonthCardType::CardForever}) {
        Net().BuyMonthCard(card);
        // Read after the purchase, so that anything the purchase itself gives stays out of the
        // daily amount.
        const std::uint64_t had = Net().GetDiamond();
        Ads().NewDayCome();
        EXPECT_GT(Net().GetDiamond() - had, before) << int(card);
        before = Net().GetDiamond() - had;
    }
}

TEST_F(Videos, ThePermanentCardPaysUnaskedWhileItHasSkips) {
    Net().BuyMonthCard(MonthCardType::CardForever);
    // The first request takes this one skip without offering a page, and the second needs a video.
    Net().accountCS->ad_card_day_freenum = 1;
    EXPECT_FALSE(Complete());
    EXPECT_TRUE(Complete());
    EXPECT_EQ(paid, 2);
    EXPECT_FALSE(FakePlayerPages().useCard);
}

TEST_F(Videos, AMidnightDuringTheVideoIsToldOnce) {
    PlatformTime& clock = *Node::Create("Clock")->Add<PlatformTime>();
    clock.LocalTime();
    // Five seconds before midnight, so the 15 seconds of the video run past it. Pumping before the
    // listener is attached keeps the jump of the clock out of the count.
    clock.SetNow(PlatformTime::Now().Date().AddDays(1).AddSeconds(-5));
    Pump();
    int days = 0;
    Scope scope;
    scope.Listen(Pb::CNetMsgID::E_Time_NewDay, [&] { ++days; });
    Ask();
    PlayToTheEnd();
    for (int second = 0; second < 3; ++second) {
        Pump();
        RunFrame(1);
    }
    EXPECT_EQ(std::pair(days, paid), std::pair(1, 1));
}

TEST_F(Videos, ASaveWhoseCountsWereNeverFilledGetsThem) {
    Net().ResetAdCounter(AdCounter::AdNumOffset, 0, false);
    Net().ResetAdCounter(AdCounter::AdLastNum, 0, true);
    Restart();
    EXPECT_EQ(Ads().adLastNum(), 150);
}
}  // namespace
