/*
 * Changes maps at awkward moments and checks that the new map starts whole and keeps nothing of
 * the old one. Enter switches and waits until the map is played, while FadeTo only asks for the
 * change, which then takes further frames. ComesTo runs those frames, so tests can put another
 * event between the two. The last test repeats many changes and compares nodes and memory.
 */
#include <malloc.h>

#include "game/core/resources/MaskTransfer.h"
#include "game/player/items/CDropTempCS.h"
#include "tests/game/fight/maps/MapTest.h"

namespace {
class MapChangeTest : public MapTest {
protected:
    // The map is announced to the player's data before the change is asked for, in the same order
    // as in Enter.
    void FadeTo(std::uint32_t map) {
        Net().SetPlayMapEnter(map);
        Maps().ChangeMap(map, EMapLoadType::E_Reload);
    }
    bool ComesTo(std::uint32_t map) {
        return PlayUntil([&] { return Maps().mapid == map && IsPlaying(); }, {}, 10);
    }
};

TEST_F(MapChangeTest, AMapMayChangeAtAnyMomentOfAFightAlsoUnderAnotherPage) {
    using Banner = BattleCourse::Banner;
    // Each condition is asked before a frame runs, so "start" changes the map at once, and the
    // others as soon as their moment shows.
    const std::pair<const char*, std::function<bool()>> moments[] = {
        {"start", [] { return true; }},
        {"corpses and drops", [] { return !SceneLoader::Layout()->mapDataDynamic.empty(); }},
        {"search", [] { return Rules().isBossCalled; }},
        {"arrival", [] { return Course().GetBanner() == Banner::BossArrives; }},
        {"slow motion", [] { return Clock::GetScale() < 1; }},
        {"result", [this] { return bool(pages.closeResult); }}};
    for (const bool fades : {false, true}) {
        for (const auto& [name, hasCome] : moments) {
            SCOPED_TRACE(Format("{0}, fades {1}", name, int(fades)));
            Enter(opened);
            // Only FellAll is passed and not Answer, so the result page stays open for the last
            // moment.
            ASSERT_TRUE(PlayUntil(hasCome, FellAll));
            if (fades) CGameRoot::SwitchStateSington(SystemEnum::Bag);
            fades ? FadeTo(road) : Enter(road);
            ASSERT_TRUE(ComesTo(road));
            // A map that changes under the bag must not close it; without the fade the battle page
            // is in front.
            EXPECT_EQ(CGameRoot::GetState(), fades ? SystemEnum::Bag : SystemEnum::Battle);
            Answer();  // what was left open of the old map leads nowhere
            Play(3);
            EXPECT_EQ(Maps().mapid, road);
            EXPECT_EQ(Net().GetCurMapId(), road);
            EXPECT_EQ(Clock::GetScale(), 1);
            EXPECT_EQ(Course().GetBanner(), Banner::None);
            EXPECT_FALSE(Course().GetBoss() || Rules().isBattlePause || RoleManager::IsGamePause());
            EXPECT_EQ(Roles().heroRoles.size(), 1);
        }
    }
}

TEST_F(MapChangeTest, AFightEndsUnderAnotherPage) {
    Enter(road);
    CGameRoot::SwitchStateSington(SystemEnum::Bag);
    const auto act = [this] {
        FellAll();
        Answer();
    };
    ASSERT_TRUE(PlayUntil([] { return Maps().mapid == camp && IsPlaying(); }, act));
    EXPECT_EQ(Net().GetMainMapId(), road + 1);
    EXPECT_EQ(CGameRoot::GetState(), SystemEnum::Bag);
}

TEST_F(MapChangeTest, AChangeDuringTheFadeFollowsIt) {
    // The frame counts put the second change at different points of the first one's fade.
    for (const int frames : {1, 17, 19, 22, 30}) {
        FadeTo(road);
        RunFrames(frames);
        FadeTo(yard);
        ASSERT_TRUE(ComesTo(yard)) << frames;
        // Even when yard is asked for after a single frame, road is not dropped: it becomes the
        // current map first.
        EXPECT_EQ(Maps().lastMapId, road);
    }
}

TEST_F(MapChangeTest, AFadeThatIsClosedFromOutsideBeginsAgain) {
    for (const int frames : {1, 17, 19, 21}) {
        FadeTo(road);
        RunFrames(frames);
        CGameRoot::CloseIndependentState(SystemEnum::MaskTransfer);
        ASSERT_TRUE(ComesTo(road)) << frames;
        // Beginning again must not place a second hero.
        EXPECT_EQ(Roles().heroRoles.size(), 1);
    }
}

TEST_F(MapChangeTest, AMapThatDoesNotExistLeadsToTheOfflineMap) {
    Enter(road);
    Maps().ChangeMap(999, false);
    ASSERT_TRUE(ComesTo(camp));
    EXPECT_TRUE(TookError("map 999"));
    EXPECT_EQ(Net().GetCurMapId(), camp);
}

// MAP_CHANGES=1000 plays the long run.
TEST_F(MapChangeTest, ManyChangesLeaveMemoryAndNodesWhereTheyWere) {
    const char* asked = std::getenv("MAP_CHANGES");
    const std::uint32_t round[] = {road, opened, 116001, monument, stair, 121001};
    const auto change = [&](int count) {
        for (int index = 0; index < count; ++index) {
            const std::uint32_t map = round[std::size_t(index) % std::size(round)];
            // Every fourth change goes without a fade. With six maps the pattern repeats after 12
            // changes, so the warm-up has already met each pairing.
            index % 4 == 3 ? Enter(map) : FadeTo(map);
            ASSERT_TRUE(ComesTo(map));
            Play(1.5, FellAll);
        }
        // Drops, recorded targets and lines would grow with the number of changes and be mistaken
        // for a leak.
        CDropTempCS::Current().Clean();
        pages.taskTargets.clear();
        lines.clear();
        Random::Seed(1);
        Enter(monument);  // where nothing spawns by itself
    };
    // The first round loads what stays loaded, so the measure is taken only after it.
    change(12);
    const int nodes = CountNodes();
    const std::size_t bytes = mallinfo2().uordblks;
    change(asked ? std::atoi(asked) : 24);
    EXPECT_EQ(CountNodes(), nodes);
    // Nodes must match exactly, while memory may grow by less than a million bytes.
    EXPECT_LT(mallinfo2().uordblks, bytes + 1'000'000);
}
}  // namespace
