// The beginning of the road by real play. All of it is walked by `./check --playtest road`.
#include "tools/playtest/road/Wayfarer.h"

#include <gmock/gmock.h>

#include <sstream>

#include "game/core/tables/Maps.h"
#include "game/features/hosting/worldmap/ChapterMap.h"
#include "game/features/modes/PlayArea.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/road/Outings.h"
#include "tools/playtest/road/Tutorial.h"

namespace {
class WayfarerTest : public testing::Test {
protected:
    WayfarerTest() { Log::SetQuiet(true); }
    ~WayfarerTest() override { Log::SetQuiet(false); }

    // The guide is on here, which the tests of single fights below do not ask for. The height is
    // left open so that the guide can be tried on a short and on a tall screen.
    static Beginning NewPlayer(int height) {
        return {.setup = {.package = BUILD_FOLDER "/content", .height = height}, .level = 1, .guide = true};
    }
    std::ostringstream told;
};
}  // namespace

TEST_F(WayfarerTest, TheFirstHourTeachesEverythingAndIsNeverDull) {
    Playthrough play(NewPlayer(1334), told);
    play.Begin();
    // The Wayfarer does not exist yet, so this first kill has to come without a single press.
    EXPECT_TRUE(play.GetGame().RunUntil([] { return BattleCourse::Instance()->allKills > 0; }, 10));
    Wayfarer player(play, {.tellsFights = true}, told);
    player.Walk(1);
    EXPECT_THAT(Tutorial::GetOpenSteps(), testing::IsEmpty());
    // The story told so far is printed with a failure, as the bare number would not say where the
    // lull was.
    EXPECT_LE(player.longestLull, 180) << told.str();
    EXPECT_GE(Wayfarer::CountLamps(), 30) << told.str();
}

// With PICTURES=folder it leaves a picture of every step.
TEST_F(WayfarerTest, TheGuideGoesOnAfterARestartInAnyStepOnBothScreens) {
    constexpr std::uint32_t behindLastChain = 114002;
    constexpr int lampsWalked = 12, weaponSlot = int(ItemSlot::E_Weapon);
    for (const auto& [height, language] : {std::pair(1334, Language::English), {1625, Language::Chinese}}) {
        Beginning beginning = NewPlayer(height);
        beginning.setup.language = language;
        Playthrough play(beginning, told);
        play.Begin();
        Wayfarer player(play, {}, told);
        // The steps already broken off once. The set belongs to one screen and begins empty for
        // the next.
        std::set<std::uint32_t> interrupted;
        // Looks at the screen before each step of the guide and then breaks the step off once by
        // going away. When the guide comes back to the step, only the looking is repeated and the
        // step is played.
        player.beforeGuideStep = [&](std::uint32_t step) {
            if (step == 4001) EXPECT_NE(Net().GetCurrentSlotEquip(weaponSlot)->id, 0u);
            EXPECT_FALSE(CGameRoot::SystemIsOn(SystemEnum::BattleResult)) << step;
            EXPECT_TRUE(BattleCourse::Instance()->IsOpen()) << "step " << step << " lies over a victory";
            // The widgets are looked up at each call, since a restart builds the pages anew and a
            // kept pointer would be stale.
            const auto areaOf = [](const char* widget) { return Screen::Find(widget)->GetRect()->GetWorldArea(); };
            for (const char* other : {"Click_Button", "Content_Image"})
                EXPECT_FALSE(areaOf("JumpBtn").Overlaps(areaOf(other))) << step << " " << other;
            if (step == 2001) EXPECT_FALSE(Screen::Find("BattleRed")) << "a dot for what is still locked";
            // A step seen before ends here. Without this the same step would be broken off again
            // after each return and the walk would not go on. What stands above is checked at both
            // visits, what follows only at the first.
            if (!interrupted.insert(step).second) return;
            if (step == 4006) EXPECT_GE(Net().GetItemNum(AppHelper::touch_stone_1), 3) << "the price of a blue weapon";
            if (const char* folder = std::getenv("PICTURES")) {
                play.Do("wait 1");
                // Height and step are both in the name, as in guide-1334-2001.png, so the second
                // screen does not write over the pictures of the first.
                play.Do(Format("picture {0}/guide-{1}-{2}.png", folder, play.GetBeginning().setup.height, step));
            }
            play.Do("away 60");
        };
        player.Visit(120, lampsWalked);
        Net().SetMainMap(behindLastChain);  // the way to the last chain is long, and TheFirstHour walks it
        // Going away and coming back lets the game start on the map just set.
        play.Do("away 60");
        player.Visit(2);
        EXPECT_THAT(Tutorial::GetOpenSteps(), testing::IsEmpty()) << height;
    }
}

// At these levels the first and the last degree of every place have just opened.
TEST_F(WayfarerTest, EveryPlaceCanBeWonWhenItOpensAndTheLastOnesHurt) {
    for (const int level : {20, 213}) {
        SCOPED_TRACE(level);
        // Fewer frames a second make the many fights cheaper to compute.
        Playthrough play({.setup = {.package = BUILD_FOLDER "/content", .framesASecond = 15}, .level = level}, told);
        play.Begin();
        Wayfarer player(play, {.tellsFights = true}, told);
        double leastLife = 1;
        for (const SystemEnum place : Outings::places) {
            const std::uint32_t ticket = PlayArea(place).GetPlayRow()->ticket.id;
            // The tickets of the three degrees lie 1000 apart. One of each is given, so entering
            // cannot fail for want of a ticket, whichever degree is chosen.
            for (const std::uint32_t grade : {0, 1000, 2000}) Net().AddItemOne(ticket + grade, 1);
            ASSERT_TRUE(Outings::EnterPlace(place));
            const Wayfarer::Fight fight = player.FightItOut();
            EXPECT_TRUE(fight.won) << told.str();
            // Keeps the lowest life over all places of this level, starting from a full 1.
            leastLife = std::min(leastLife, fight.leastLife);
        }
        // Asked only of level 213: in at least one place he must fall below 95 percent of his
        // life. At level 20 winning is enough.
        if (level > 20) EXPECT_LT(leastLife, 0.95) << told.str();

        ASSERT_TRUE(Outings::EnterBossGrounds());
        player.FightItOut();
        // The boss grounds are judged by the box reached and not by a victory.
        EXPECT_GE(Net().GetBossAreaTodayMaxBox(), 1) << told.str();
        ASSERT_TRUE(Outings::EnterStair());
        EXPECT_TRUE(player.FightItOut().won) << told.str();
    }
}

// If he falls, look first at what monsters reflect: his damage grows much faster than his life.
TEST_F(WayfarerTest, PurpleAndOrangeMapsAreSurvivedNineTimesInTen) {
    constexpr int maps = 40;
    const Session::Setup quick{.package = BUILD_FOLDER "/content", .framesASecond = 12};
    for (const int level : {60, 130, 200}) {
        // With a fixed seed the same maps and fights come at each run, so the count does not waver
        // from one run to the next.
        Playthrough play({.setup = quick, .level = level, .seed = 7}, told);
        play.Begin();
        int survived = 0;
        for (int i = 0; i < maps; ++i) {
            // Even rounds take pink and odd ones orange, 20 of each in 40.
            const int quality = i % 2 == 0 ? MapNumbers::pink : MapNumbers::orange;
            ChapterMap map(level / 10, quality);
            map.OpenPaid();
            ASSERT_TRUE(map.Enter());
            // The row is compared too, since the battle of the map before is still decided until
            // the new one is loaded. IsPlaying stands first, so the map and the course are asked
            // only during play.
            const auto isDecided = [row = MapNumbers::RowOf(level / 10, quality)] {
                return Session::IsPlaying() && MapSceneSys::Instance()->mapid == row &&
                       BattleCourse::Instance()->IsDecided();
            };
            // The time goes on in short pieces. After each piece without a decision the windows
            // are closed and the battle screen is left again, as the game may have opened them
            // meanwhile.
            while (!play.GetGame().RunUntil(isDecided, 1)) {
                CGameRoot::CloseAllOverlapState();  // he buys nothing
                // The fight goes on without the battle screen, and is played sooner.
                if (Session::IsPlaying()) CGameRoot::SwitchStateSington(SystemEnum::Home);
            }
            // A victory counts as 1 and a defeat as 0.
            survived += BattleBarSys::Instance()->IsBattleWin;
        }
        // In whole numbers, 40 * 9 / 10 asks for 36 maps out of 40.
        EXPECT_GE(survived, maps * 9 / 10) << "at level " << level;
    }
}
