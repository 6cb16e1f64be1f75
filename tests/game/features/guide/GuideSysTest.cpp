/*
 * Tests the guide that leads a new player from button to button. Each test launches the game with
 * the guide on, most of them skip the step shown first, then arrange the player's data and ask for
 * a step with OpenGuidePage. A step can be shown while something offers it, so the fixture offers
 * steps itself and notes in taken which ones were carried out. Ending the scope withdraws these
 * offers, as if their page had been left.
 */
#include "game/features/guide/GuideSys.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "tests/game/support/GameTest.h"
#include "tools/playtest/road/Tutorial.h"
#include "twins/items.h"
#include "twins/maps.h"

namespace {
class GuideSysTest : public GameTest {
protected:
    // Steps of one chain, whose own page is not open here. They need an opened map.
    static constexpr std::uint32_t first = 7006, second = 7007, third = 7008;
    // The guide shows a step right after the launch and would lie over whatever the test does
    // next. Skipping takes it off the screen without marking the step as done.
    void LaunchAndSkip() {
        Launch(Guide::On);
        Tap("JumpBtn");
    }
    // Places the step on HeadImg, whichever step it is, so the test does not need the step's real
    // page. The action only notes the number, which is captured by value because it runs after
    // this call has returned.
    void Offer(std::uint32_t step) {
        GuideSteps::Offer(scope, {{step, Ref<Node>(Find("HeadImg")), [this, step] { taken.push_back(step); }}});
    }
    // With empty hands, and no step done.
    static void StartAnew() {
        // The guide is closed first, so that a step shown for the former case is not taken for the
        // result of the next one.
        CGameRoot::CloseOverlapState(SystemEnum::Guide);
        const CNetSys& net = Net();
        net.bagEquipCS->array.clear();
        net.bagItemCS->array.clear();
        *Weapon() = SGItemOneCS();
        // Green and pink are the qualities of the maps that the cases open.
        for (const int quality : {MapNumbers::green, MapNumbers::pink})
            Net().CleanMapAffixs(MapNumbers::RowOf(1, quality));
        net.mapCS->guid_id.clear();
    }
    static Rec<SGItemOneCS> Weapon() { return Net().GetCurrentRoleSlotData(int(ItemSlot::E_Weapon))->one; }
    // Puts a fresh base weapon on and then writes the wanted state straight into it. The colour
    // and skill lists must be as long as the number of sockets, and filled must not exceed
    // sockets, because fill_n does not check the end.
    static void Wear(std::uint32_t quality, int sockets, int filled) {
        Net().AddItemOne(AppHelper::base_weapon, 1);
        Net().PutOnEquip(ItemBase(Net().bagEquipCS->array.back()), true);
        SGItemOneCS& piece = *Weapon();
        piece.quality = quality;
        piece.equip_hole = sockets;
        piece.hole_color.assign(std::size_t(sockets), std::uint32_t(SkillHoleColor::red));
        piece.use_skill.assign(std::size_t(sockets), 0);
        std::fill_n(piece.use_skill.begin(), filled, 3200042u);
        // The sockets were written by hand, so the slot's list of skills has to be brought in line
        // with them.
        Net().ResetCurrentSlotSkillLst(int(ItemSlot::E_Weapon));
    }
    Scope scope;
    std::vector<std::uint32_t> taken;
};
}  // namespace

TEST_F(GuideSysTest, TheHoleLiesOnItsButtonOnEveryScreen) {
    Launch(Guide::On);
    for (const auto& [width, height] : {std::pair(750, 1334), {1080, 2400}, {1536, 2048}}) {
        Window::Resize(width, height);
        // The layout needs frames to follow the new size before the areas are measured.
        RunFrames(2);
        const Area hole = Find("Click_Button")->GetRect()->GetWorldArea();
        EXPECT_LT(glm::distance(hole.Center(), Find("BtnBossKill")->GetRect()->GetWorldArea().Center()), 1) << height;
        // The hole must also stay clear of the guide's own text and its skip button.
        for (const char* other : {"Content_Image", "JumpBtn"})
            EXPECT_FALSE(hole.Overlaps(Find(other)->GetRect()->GetWorldArea())) << other;
    }
}

TEST_F(GuideSysTest, ASkippedStepComesAgain) {
    LaunchAndSkip();
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));
    // A skipped step has not been recorded as done, so it must return after a restart, once the
    // pages that open at the start are out of the way.
    Restart();
    CGameRoot::CloseAllOverlapState();
    EXPECT_TRUE(RunUntil([] { return GuideSys::IsShowing(1001); }));
}

TEST_F(GuideSysTest, WhoReturnsInTheMiddleOfAChainSeesNoticeAndEarningsFirst) {
    constexpr std::uint32_t openHeroPage = 2001;
    LaunchAndSkip();
    PassLamp(111001);
    Net().AddItemOne(AppHelper::base_weapon, 1);  // what the boss left him
    // Three hours of absence bring the page of offline earnings as well as the notice. The guide
    // has to wait until both are closed, and the second of running time in the loop gives it the
    // chance to come too early.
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
    ChapterMap(1, MapNumbers::green).OpenPaid();
    // The second step is left out on purpose, so the chain has a gap between two steps that could
    // be shown.
    Offer(first);
    Offer(third);
    GuideSys::OpenGuidePage(first);
    GuideSys::OpenGuidePage(third);  // the one that is shown stays
    Picture("guide-top");
    // Carries out the first step. The second is next but nobody offers it, so the guide closes
    // instead of jumping to the third.
    Tap("Click_Button");
    RunFrames(2);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));

    // With this offer the chain goes on by itself, without another call of OpenGuidePage.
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

TEST_F(GuideSysTest, StepsThatThePlayerCannotFollowArePassedOverAndNoOthers) {
    constexpr std::uint32_t none = 0, sword = AppHelper::base_weapon, hole = AppHelper::hole_stone_1;
    const std::uint32_t greenMap = MapNumbers::ItemOf(1, MapNumbers::green);
    const auto wear = [](std::uint32_t quality, int sockets, int filled = 0) {
        // The actions are only prepared here and run later, after StartAnew, so they copy their
        // arguments.
        return [=] { Wear(quality, sockets, filled); };
    };
    const auto hold = [](std::uint32_t item, int count = 1) { return [=] { Net().AddItemOne(item, count); }; };
    const auto open = [](int quality) { return [quality] { ChapterMap(1, quality).OpenPaid(); }; };
    // Each case names what the player has, the step asked for and the step that must appear, where
    // 0 means that the guide stays closed. With one socket and no stone, for example, 5011 is
    // asked for and 5012 appears. The actions in has run in the order written.
    const struct {
        const char* player;
        std::vector<std::function<void()>> has;
        std::uint32_t asked, shown;
    } cases[] = {
        {"a sword in the bag", {hold(sword)}, 2001, 2001},
        {"no sword", {}, 2001, none},
        {"the sword on", {wear(1, 1), hold(sword)}, 2001, none},
        {"a blue weapon", {wear(3, 1)}, 4001, 4001},
        {"a purple one", {wear(4, 1)}, 4001, none},
        {"no weapon", {}, 4001, none},
        {"a white weapon and a touchstone", {wear(1, 1), hold(AppHelper::touch_stone_1)}, 4006, 4006},
        {"a white weapon and none", {wear(1, 1)}, 4006, none},
        {"a green weapon, which could turn white", {wear(2, 1), hold(AppHelper::touch_stone_1, 10)}, 4006, none},
        {"no weapon for a skill", {}, 5001, none},
        {"one socket and a stone", {wear(1, 1), hold(hole)}, 5011, 5011},
        {"one socket and no stone", {wear(1, 1)}, 5011, 5012},
        {"three sockets", {wear(1, 3), hold(hole)}, 5011, 5012},
        {"a dye stone", {wear(1, 1), hold(AppHelper::color_stone_1)}, 5013, 5013},
        {"no dye stone", {wear(1, 1)}, 5013, 5014},
        {"two empty sockets", {wear(1, 2)}, 5015, 5015},
        {"closed sockets", {wear(1, 0)}, 5015, none},
        {"a filled one", {wear(1, 2, 1)}, 5015, none},
        {"the first filled by the guide", {wear(1, 2, 1), [] { Net().RecordGuidID(5018); }}, 5015, 5015},
        {"the same, and on the page", {wear(1, 2, 1)}, 5017, 5019},
        {"the second one empty", {wear(1, 2, 1)}, 5019, 5019},
        {"the second one closed", {wear(1, 1, 1)}, 5019, none},
        {"a purple weapon", {wear(4, 1)}, 6001, 6001},
        {"an orange one", {wear(5, 1)}, 6001, none},
        {"no map", {}, 7001, none},
        {"a green map", {hold(greenMap)}, 7001, 7001},
        {"a map to open", {hold(greenMap)}, 7004, 7004},
        {"an opened map", {open(MapNumbers::green)}, 7001, 7001},
        {"a map that is open already", {open(MapNumbers::green)}, 7004, 7006},
        {"a purple map", {open(MapNumbers::pink)}, 7007, 7009},
    };
    LaunchAndSkip();
    for (const auto& [player, has, asked, shown] : cases) {
        SCOPED_TRACE(player);
        StartAnew();
        for (const auto& thing : has) thing();
        for (const auto& step : GetAllRecord<ResGuideData>()) Offer(step->tab_data.id);  // as if every page were open
        GuideSys::OpenGuidePage(asked);
        RunFrames(2);
        EXPECT_EQ(Tutorial::GetShownStep(), shown);
        // Withdraws the offers before the next case makes its own.
        scope.End();
    }
}

TEST_F(GuideSysTest, TheGuideMakesRoomForTheRainOfPacketsAndItsStepComesAgain) {
    Launch(Guide::On);
    ASSERT_TRUE(GuideSys::IsShowing(1001));
    // The step on the screen has not been carried out when this page pushes it away, so it must
    // return after the page is left.
    CGameRoot::OverlapState(SystemEnum::ActivityRedRain);
    RunSeconds(1);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));
    Tap("BackBtn");
    EXPECT_TRUE(RunUntil([] { return GuideSys::IsShowing(1001); }));
}

TEST_F(GuideSysTest, AChainDoesNotBeginUnderAPageThatHidesItsButton) {
    constexpr std::uint32_t goToTheRoad = 8001;
    LaunchAndSkip();
    CGameRoot::OverlapState(SystemEnum::Shop);
    RunSeconds(1);
    // The shop hides the button of this step. The request must be remembered, because it is not
    // repeated after the shop has closed.
    GuideSys::OpenGuidePage(goToTheRoad);
    RunSeconds(1);
    EXPECT_FALSE(IsOpen(SystemEnum::Guide));

    CGameRoot::CloseOverlapState(SystemEnum::Shop);
    RunSeconds(1);
    EXPECT_TRUE(GuideSys::IsShowing(goToTheRoad));
}
