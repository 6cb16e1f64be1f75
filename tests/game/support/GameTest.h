#pragma once
// The whole game, really started on an empty device, on a clock that only the test moves. Widgets are named as on their
// pages ("BtnBossKill", or "Parent/Child" where a name is not enough) and looked for on all that is open, topmost page
// first. A press is a real one: it fails the test when something lies over the widget.
//
//     TEST_F(GameTest, …) {
//         Launch();
//         PassLamp(111004);                       // what opens behind it is open now
//         Tap("Button_Bag");
//         EXPECT_EQ(TextOf("LevelText"), "1");
//         Picture("bag");                         // only with PICTURES=folder
//     }
#include "game/core/framework/CGameRoot.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "tests/engine/Harness.h"
#include "tools/playtest/play/Screen.h"
#include "tools/playtest/play/Session.h"

class GameTest : public PageTest {
protected:
    // Up to the first map, with nothing open over the battle screen. Without the guide, all its steps count as done.
    using Guide = Session::Guide;
    void Launch(Guide guide = Guide::Off) { session.Launch(1, guide); }
    void Launch(int level) { session.Launch(level); }  // as a plausible player of it: tools/playtest/play/Grow.h
    // With its saves written; what opens by itself at a start stays open.
    void Restart(double awaySeconds = 0) { session.Restart(awaySeconds); }
    static bool IsOpen(SystemEnum system) { return CGameRoot::SystemIsOn(system); }
    static bool IsPlaying() {
        return Session::IsPlaying();
    }  // a map is entered, and neither loading page nor fade is up

    // Runs frames until it holds; false, and a failure, when it does not within so many seconds.
    bool RunUntil(const std::function<bool()>& condition, double seconds = 10);
    void PassLamp(std::uint32_t mainMap);  // as if the main line were won up to this map; he rests on the lit road
    void GoToMap(std::uint32_t mapId);     // behind the loading page

    static Node* Find(std::string_view widget) { return Screen::Find(widget); }  // one that is shown, or null
    static bool Sees(std::string_view widget) { return Find(widget); }
    static std::string TextOf(std::string_view widget);  // its own text or the first below; empty while it is hidden
    void Tap(std::string_view widget);                   // after its window has finished opening
    void Tap(Node& widget);
    Node& Aim(std::string_view widget);  // makes it `page`, for Hold(""), Drag("", …) and the like
    bool WasTold(int pageText);          // by a tip since the last call; arguments of the text aside

    // Saves <name>.png in the folder that the environment variable PICTURES names; nothing without it.
    void Picture(std::string_view name, int height = 1334);
    static void SetLanguage(Language language);

    Session session{{now, deviceStart}, {.package = BUILD_FOLDER "/content"}};
    std::vector<std::string>& tips = session.tips;
};
