// The beginning of the road by real play. All of it is walked by `./check --playtest road`.
#include "tools/playtest/road/Wayfarer.h"

#include <gmock/gmock.h>

#include <sstream>

#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/road/Tutorial.h"

namespace {
class WayfarerTest : public testing::Test {
protected:
    WayfarerTest() { Log::SetQuiet(true); }
    ~WayfarerTest() override { Log::SetQuiet(false); }

    static Beginning NewPlayer(int height) {
        return {.setup = {.package = BUILD_FOLDER "/content", .height = height}, .level = 1, .guide = true};
    }
    std::ostringstream told;
};
}  // namespace

TEST_F(WayfarerTest, TheFirstHourTeachesEverythingAndIsNeverDull) {
    Playthrough play(NewPlayer(1334), told);
    play.Begin();
    EXPECT_TRUE(play.GetGame().RunUntil([] { return BattleCourse::Instance()->allKills > 0; }, 10));
    Wayfarer player(play, {.tellsFights = true}, told);
    player.Walk(1);
    EXPECT_THAT(Tutorial::GetOpenSteps(), testing::IsEmpty());
    EXPECT_LE(player.longestLull, 180) << told.str();
    EXPECT_GE(Wayfarer::CountLamps(), 30) << told.str();
}

// With PICTURES=folder it leaves a picture of every step.
TEST_F(WayfarerTest, TheGuideGoesOnAfterARestartInAnyStepOnBothScreens) {
    constexpr int lampOfLastChain = 12, weaponSlot = int(ItemSlot::E_Weapon);
    for (const auto& [height, language] : {std::pair(1334, Language::English), {1625, Language::Chinese}}) {
        Beginning beginning = NewPlayer(height);
        beginning.setup.language = language;
        Playthrough play(beginning, told);
        play.Begin();
        Wayfarer player(play, {}, told);
        std::set<std::uint32_t> interrupted;
        player.beforeGuideStep = [&](std::uint32_t step) {
            if (step == 4001) EXPECT_NE(CNetSys::Instance()->GetCurrentSlotEquip(weaponSlot)->id, 0u);
            EXPECT_FALSE(CGameRoot::SystemIsOn(SystemEnum::BattleResult)) << step;
            EXPECT_TRUE(BattleCourse::Instance()->IsOpen()) << "step " << step << " lies over a victory";
            const auto areaOf = [](const char* widget) { return Screen::Find(widget)->GetRect()->GetWorldArea(); };
            for (const char* other : {"Click_Button", "Content_Image"})
                EXPECT_FALSE(areaOf("JumpBtn").Overlaps(areaOf(other))) << step << " " << other;
            if (step == 2001) EXPECT_FALSE(Screen::Find("BattleRed")) << "a dot for what is still locked";
            if (!interrupted.insert(step).second) return;
            if (step == 4006) EXPECT_GE(Net().GetItemNum(AppHelper::touch_stone_1), 3) << "the price of a blue weapon";
            if (const char* folder = std::getenv("PICTURES")) {
                play.Do("wait 1");
                play.Do(Format("picture {0}/guide-{1}-{2}.png", folder, play.GetBeginning().setup.height, step));
            }
            play.Do("away 60");
        };
        player.Visit(120, lampOfLastChain);
        EXPECT_THAT(Tutorial::GetOpenSteps(), testing::IsEmpty()) << height;
    }
}
