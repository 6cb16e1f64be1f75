// The player without hands: that he plays what he is told, and that each kind of fault, put in on purpose, is reported.
#include <gmock/gmock.h>

#include <sstream>

#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "game/core/widgets/UIEventListener.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/mind/RoleAI.h"
#include "game/player/CNetSys.h"
#include "tools/pagecheck/Audit.h"
#include "tools/playtest/explore/RandomPlayer.h"
#include "tools/playtest/explore/Tour.h"
#include "twins/account.h"
#include "twins/heroes.h"
#include "twins/items.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
class PlaytestTest : public testing::Test {
protected:
    // Several tests here log errors on purpose. Quiet belongs to the whole process and not to one
    // test, so the destructor has to take it back.
    PlaytestTest() { Log::SetQuiet(true); }
    ~PlaytestTest() override { Log::SetQuiet(false); }

    static Beginning AtLevel(int level) {
        return {.setup = {.package = BUILD_FOLDER "/content", .language = Language::English}, .level = level};
    }
    // Over the whole game.
    static Node& OpenPage(const std::string& content) {
        // The order lays the page over the game's own pages. Shade fills the screen and catches
        // the presses meant for what lies below, which is why a press on BtnMapInfo is refused in
        // the name of Trial/Shade.
        const std::string xml = R"(<Node name="Trial" fill="0"><Canvas order="9999"/>
            <Image name="Shade" color="#202020" fill="0"/>)" +
                                content + "</Node>";
        return *Template::Read(xml, "trial.xml")->Make();
    }
    static void OnClick(Node& page, std::string_view button, std::function<void()> action) {
        // The action is assigned and not added, so one button can be given fault after fault
        // without the earlier ones running again.
        UIEventListener::Get(page.Find(button))->onClick = std::move(action);
    }
    // Gives the message of the PlayFailure, or an empty string when both the step and the look at
    // the save pass. The save is looked at only if the step itself went well. An exception of
    // another type goes through and fails the test.
    static std::string FailureOf(Playthrough& play, const std::string& step) {
        try {
            play.Do(step);
            play.CheckSave();
        } catch (const PlayFailure& failure) {
            return failure.what();
        }
        return "";
    }
    std::ostringstream out;
};
}  // namespace

TEST_F(PlaytestTest, APlayerOfALevelHasWhatThatLevelBrings) {
    Playthrough play(AtLevel(60), out);
    play.Begin();
    EXPECT_EQ(Net().GetLevel(), 60u);
    EXPECT_EQ(Net().GetMainMapChapter(), 7u);
    for (const auto& slot : Net().GetCurrentRoleSlotListData()) {
        EXPECT_NE(slot->one->id, 0u) << slot->slot;
        EXPECT_GT(Net().GetRoleSlotEnhanceLv(slot->slot), 50u) << slot->slot;
        EXPECT_NE(slot->gem_lst[0], 0u) << slot->slot;
    }
    EXPECT_EQ(Net().GetFightPetQueue().Count(), 2);
    EXPECT_GT(Net().GetTalentUsedPoint(0), 0);
    EXPECT_GT(Net().bagEquipCS->array.Count(), 10);
    EXPECT_EQ(Net().GetAllRolePlayers().Count(), 2);
    EXPECT_NE(Net().GetTitleWearId(), 0u);
    EXPECT_NE(Net().GetLastTaskId(), 0u);
}

TEST_F(PlaytestTest, AStepThatCannotBeDoneSaysWhy) {
    Playthrough play(AtLevel(1), out);
    play.Begin();
    // Only the parent is hidden, not the button, so the second refusal has to find the ancestor
    // that hides it and name Trial/Drawer.
    OpenPage(R"(<Node name="Drawer" hidden="1"><Button name="Inside" size="90 90"/></Node>)");
    EXPECT_EQ(FailureOf(play, "press BtnMapInfo"), "BtnMapInfo is covered by Trial/Shade");
    EXPECT_EQ(FailureOf(play, "tap Inside"), "Inside is hidden with Trial/Drawer");
    EXPECT_THAT(FailureOf(play, "wait long"), HasSubstr("is no time"));
    EXPECT_EQ(FailureOf(play, "dance"), "there is no step \"dance\"");
}

TEST_F(PlaytestTest, HarmToThePlayerFailsTheStepThatDidIt) {
    // Each fault runs inside the click of a button and is paired with a part of the report it must
    // cause. The first two disturb the click itself. The others change the records in memory
    // without a save.
    const std::pair<std::function<void()>, const char*> faults[] = {
        {[] { Log::Error("a hinge broke"); }, "logged error: a hinge broke"},
        {[] { throw std::runtime_error("a wheel came off"); }, "a wheel came off"},
        {[] { Net().bagEquipCS->array.pop_back(); }, "a piece is lost"},
        {[] { Net().expCS->coin += 1; }, "reads back differently: in the game's ExpCS, modified: coin"},
        {[] { Net().bagItemCS->array[0]->num = -1; }, "a count is below 0"},
        {[] { Net().warehouseCS->array.Add(Net().bagEquipCS->array[0]); }, "a piece is doubled"},
    };
    Playthrough play(AtLevel(5), out);
    play.Begin();
    Node& page = OpenPage(R"(<Button name="Fault" size="90 90"/>)");
    // A lawful loss comes first: a piece that goes by way of ItemDecomp must not be reported,
    // while the bare pop_back in the list must be.
    OnClick(page, "Fault", [] { Net().ItemDecomp({ItemBase(Net().bagEquipCS->array[0])}); });
    EXPECT_EQ(FailureOf(play, "tap Fault"), "");
    for (const auto& [fault, report] : faults) {
        OnClick(page, "Fault", fault);
        EXPECT_THAT(FailureOf(play, "tap Fault"), HasSubstr(report));
        // The faults are not undone. The bag is saved as the last one left it before the next is
        // tried.
        Net().LocalSaveBagData();
    }
}

TEST_F(PlaytestTest, TheRandomPlayerReportsWhereHeCannotGoOn) {
    // Three dead ends: a page with nothing to press, a page whose only button does nothing, and no
    // page at all but a fight in which nobody acts.
    const std::pair<std::function<void()>, const char*> faults[] = {
        {[] { OpenPage(""); }, "no way out: nothing can be pressed for 90 seconds on Trial"},
        {[] { OpenPage(R"(<Button name="Dead" size="90 90"/>)"); }, "no way out of Trial"},
        {[] {}, "the fight stands still"},
    };
    for (const auto& [fault, report] : faults) {
        RandomPlayer player({AtLevel(1)}, out);
        Object listener;
        player.prepare = [&](Playthrough& play) {
            // The flag is global and outlives each game, so the test turns it on again after the
            // last round.
            RoleAI::GlobalEnableAI = false;  // which also saves the cost of the fight
            fault();
            play.GetGame().onFrame.Add(&listener, [&] {
                // A restart drops the page, so it is opened anew once a session plays. The third
                // fault opens none, so its empty action merely runs again on each frame of play.
                if (Session::IsPlaying() && !Screen::Find("Trial")) fault();  // again after a restart
                // Set on each frame, so that whatever turns it on during play does not last.
                RoleAI::GlobalEnableAI = false;
            });
        };
        player.Run(320);
        // ElementsAre with one matcher also demands that there is no second failure.
        EXPECT_THAT(player.failures, ElementsAre(HasSubstr(report)));
    }
    RoleAI::GlobalEnableAI = true;
}

// Each room has a way on and three ways back to the first: chance alone would not get through in a million presses.
TEST_F(PlaytestTest, TheTourFindsItsWayIntoTheLastRoomAndAuditsIt) {
    constexpr int rooms = 10;
    std::string content;
    for (int i = 0; i < rooms; ++i) {
        // Only Room0 is open at first: hidden is 0 for it and 1 for the others.
        content +=
            Format(R"(<Node name="Room{0}" fill="0" hidden="{1}"><Image name="Floor" color="#202020" fill="0"/>)", i,
                   int(i > 0));
        // The doors are 90 high and stand 100 apart, at 0, 100, 200 and 300, so none covers
        // another.
        for (int door = 0; door < 4; ++door)
            content += Format(R"(<Button name="Door{0}" size="90 90" at="0 {1}"/>)", door, 100 * door);
        // Three faults for the audit to find, all in the last room. The text is added without
        // Format, which would otherwise take the {0} that has to stay unfilled.
        if (i == rooms - 1)
            content += R"(<Text name="Gap" size="400 50" at="0 -100" text="{0} left"/>
                <Text name="Word" size="400 50" at="0 -200" text="灯"/>
                <Image name="Dot" color="#ff0000" size="30 30" at="0 -300"/>)";
        content += "</Node>";
    }
    Tour tour({AtLevel(1), "Trial"}, "", out);
    tour.prepare = [&](Playthrough&) {
        Node& page = OpenPage(content);
        // Shows one room and hides the others, so the doors within reach belong to a single room.
        const auto enter = [&page](int room) {
            for (int i = 0; i < rooms; ++i) page.Find(Format("Room{0}", i))->Show(i == room);
        };
        // The way on is door i % 4, and the other three lead to Room0. Room5 goes on by door 1 to
        // Room6, and Room9 by door 1 back to Room0. The actions copy enter, room and door, which
        // are gone by the time a click comes.
        for (int i = 0; i < rooms; ++i)
            for (int door = 0; door < 4; ++door)
                OnClick(page, Format("Room{0}/Door{1}", i, door), [=] { enter(door == i % 4 ? (i + 1) % rooms : 0); });
        // The action does nothing, but it makes the image a thing to be pressed, as a rule about
        // thumbs needs.
        OnClick(page, Format("Room{0}/Dot", rooms - 1), [] {});
    };
    tour.Run();
    EXPECT_THAT(tour.findings, ElementsAre(HasSubstr("Gap shows a gap that nothing filled"),
                                           HasSubstr("Word is Chinese on an English page"),
                                           HasSubstr("Dot is too small for a thumb")));
}

TEST_F(PlaytestTest, TheAuditJudgesWhatIsZoomedOrScrolledAsItShows) {
    Playthrough play(AtLevel(1), out);
    play.Begin();
    // Two cases that look wrong only if scale and clipping are forgotten. At a scale of 0.3 the
    // texts show 84 wide around -45 and 45, from -87 to -3 and from 3 to 87; at their full 280
    // they would overlap there. Card reaches down to -300, but the list shows it only to -100, so
    // the white Foot at -200 does not lie on the light card.
    Node& page = OpenPage(R"(<Node name="Small" size="600 100" at="0 300" scale="0.3 0.3 1">
            <Text name="Left" size="280 50" at="-150 0" color="#ffffff" text="Strength and more"/>
            <Text name="Right" size="280 50" at="150 0" color="#ffffff" text="Strength and more"/></Node>
        <Node name="List" size="600 200"><ClipArea/><Image name="Card" color="#f0f0f0" size="600 600"/></Node>
        <Text name="Foot" size="400 50" at="0 -200" color="#ffffff" text="Below the list"/>)");
    play.Do("wait 0.1");
    EXPECT_THAT(AuditPlayedPage(page, Language::English), ElementsAre());
}

TEST_F(PlaytestTest, TheStepsOfARandomLifePlayTheSameGameAgain) {
    Object listener;
    // Notes where the hero stands on each frame of play. The list is held by reference and must
    // outlive the game.
    const auto followHero = [&](Playthrough& play, std::vector<Vec3>& way) {
        play.GetGame().onFrame.Add(&listener, [&way] {
            if (Session::IsPlaying()) way.push_back(RoleManager::Instance()->mainRole->m_position);
        });
    };
    Beginning beginning;
    std::vector<std::string> trace;
    std::vector<Vec3> way, wayAgain;
    RandomPlayer player({AtLevel(30)}, out);
    player.prepare = [&](Playthrough& play) {
        beginning = play.GetBeginning();
        // Should prepare be called for another life, the way starts again, so that it belongs to
        // the beginning noted just before.
        way.clear();
        followHero(play, way);
        play.GetGame().onFrame.Add(&listener, [&] {
            // The steps are copied whenever their number changes, so that they are at hand after
            // the run without asking the play again.
            if (play.GetTrace().size() != trace.size()) trace = play.GetTrace();
        });
    };
    player.Run(100);

    Playthrough again(beginning, out);
    again.Begin();
    followHero(again, wayAgain);
    for (const std::string& step : trace) again.Do(step);
    // Looks for two neighbouring positions that differ. Two heroes who stood still would also have
    // equal ways, and the comparison below would prove nothing.
    EXPECT_NE(std::ranges::adjacent_find(way, std::not_equal_to()), way.end()) << "he never moved";
    // Compares the number of frames and each position exactly, with no tolerance.
    EXPECT_TRUE(way == wayAgain);
}
