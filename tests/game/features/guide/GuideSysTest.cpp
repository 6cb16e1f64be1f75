#include "game/features/guide/GuideSys.h"

#include "game/features/guide/GuideSteps.h"
#include "tests/game/support/GameTest.h"

namespace {
class GuideSysTest : public GameTest {
protected:
    // Steps of one chain, whose own pages are not open here.
    static constexpr std::uint32_t first = 5017, second = 5018, third = 5019;
    void LaunchAndSkip() {
        Launch(Guide::On);
        Tap("JumpBtn");
    }
    void Offer(std::uint32_t step) {
        GuideSteps::Offer(scope, {{step, Ref<Node>(Find("HeadImg")), [this, step] { taken.push_back(step); }}});
    }
    Scope scope;
    std::vector<std::uint32_t> taken;
};
}  // namespace

TEST_F(GuideSysTest, TheHoleLiesOnItsButtonOnEveryScreen) {
    Launch(Guide::On);
    for (const auto& [width, height] : {std::pair(750, 1334), {1080, 2400}, {1536, 2048}}) {
        Window::Resize(width, height);
        RunFrames(2);
        const Area hole = Find("Click_Button")->GetRect()->GetWorldArea();
        EXPECT_LT(glm::distance(hole.Center(), Find("BtnBossKill")->GetRect()->GetWorldArea().Center()), 1) << height;
        for (const char* other : {"Content_Image", "JumpBtn"})
            EXPECT_FALSE(hole.Overlaps(Find(other)->GetRect()->GetWorldArea())) << other;
    }
}

TEST_F(GuideSysTest, ASkippedStepComesAgain) {
    LaunchAndSkip();
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));
    Restart();
    CGameRoot::CloseAllOverlapState();
    EXPECT_TRUE(RunUntil([] { return GuideSys::IsShowing(1001); }));
}

TEST_F(GuideSysTest, WhoReturnsInTheMiddleOfAChainSeesNoticeAndEarningsFirst) {
    constexpr std::uint32_t openHeroPage = 2001;
    LaunchAndSkip();
    PassLamp(111001);
    Restart(3 * 3600);
    for (const auto& [page, close] : {std::pair(SystemEnum::Notice, "OkBtn"), {SystemEnum::OfflineReward, "TakeBtn"}}) {
        RunSeconds(1);
        EXPECT_TRUE(IsOpen(page) && !IsOpen(SystemEnum::Guide));
        Tap(close);
    }
    RunSeconds(1);
    CGameRoot::CloseOverlapState(SystemEnum::ItemShow);  // what he took
    EXPECT_TRUE(RunUntil([] { return GuideSys::IsShowing(openHeroPage); }));
}

TEST_F(GuideSysTest, NobodyIsToldToLightTheFirstLampWhenItBurns) {
    constexpr std::uint32_t firstRest = 420001;
    LaunchAndSkip();
    PassLamp(111001);
    GoToMap(firstRest);
    RunSeconds(1);
    EXPECT_FALSE(GuideSys::IsShowing(1001));
}

TEST_F(GuideSysTest, AChainWaitsForThePageOfItsNextStep) {
    LaunchAndSkip();
    Offer(first);
    Offer(third);
    GuideSys::OpenGuidePage(first);
    GuideSys::OpenGuidePage(third);  // the one that is shown stays
    Picture("guide-top");
    Tap("Click_Button");
    RunFrames(2);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));

    Offer(second);
    Tap("Click_Button");
    EXPECT_TRUE(GuideSys::IsShowing(third));
    EXPECT_EQ(taken, (std::vector{first, second}));

    scope.End();
    RunFrames(2);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide)) << "its page has left";
    Offer(first);
    GuideSys::OpenGuidePage(first);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide)) << "it is done";
}

TEST_F(GuideSysTest, WhatHasHappenedWithoutTheGuideIsPassedOver) {
    LaunchAndSkip();
    bool filled = false;
    const GuideSkip whenFilled{[&] { return filled; }, third};
    GuideSteps::Offer(scope, {{first, Ref<Node>(Find("HeadImg")), [] {}, whenFilled}});
    Offer(third);
    GuideSys::OpenGuidePage(first);
    EXPECT_TRUE(GuideSys::IsShowing(first));
    Tap("JumpBtn");
    filled = true;
    GuideSys::OpenGuidePage(first);
    EXPECT_TRUE(GuideSys::IsShowing(third) && Net().GuildIsDone(second));
}

TEST_F(GuideSysTest, AChainDoesNotBeginUnderAPageThatHidesItsButton) {
    constexpr std::uint32_t openHeroPage = 4001;
    LaunchAndSkip();
    CGameRoot::OverlapState(SystemEnum::Shop);
    RunSeconds(1);
    GuideSys::OpenGuidePage(openHeroPage);
    RunSeconds(1);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));

    CGameRoot::CloseOverlapState(SystemEnum::Shop);
    RunSeconds(1);
    EXPECT_TRUE(GuideSys::IsShowing(openHeroPage));
}
