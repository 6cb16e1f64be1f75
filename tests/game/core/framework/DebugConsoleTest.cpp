/*
 * Opens the console over the running frame loop and checks that it shows logged lines and frame
 * figures, closes on a tap, and is not created when the settings turn it off.
 */
#include "game/core/framework/DebugConsole.h"

#include "engine/device/Settings.h"
#include "tests/engine/Harness.h"

class DebugConsoleTest : public PageTest {};

TEST_F(DebugConsoleTest, ShowsTheLogUntilItIsTapped) {
    DebugConsole::Create();
    Log::Info("<b>a line</b> of the game");
    Log::Error("something failed");
    DebugConsole::Instance()->Toggle();
    RunFrames(2);
    // The harness reads and presses by name below page, so page must be the parent of Lines.
    page = Scenes::Find("DebugConsole/Lines") ? Scenes::Find("DebugConsole/Lines")->GetParent() : nullptr;
    ASSERT_TRUE(page);
    EXPECT_NE(Read("Lines").find("something failed"), std::string::npos) << Read("Lines");
    RunSeconds(1);
    EXPECT_NE(Read("Frame").find("draw calls, 16.7 ms"), std::string::npos) << Read("Frame");
    if (const char* folder = std::getenv("PICTURES")) TakePicture(std::filesystem::path(folder) / "console.png");
    Press("Close");
    EXPECT_FALSE(DebugConsole::Instance()->IsOpen());
    TookError("something failed");
}

TEST_F(DebugConsoleTest, IsAbsentWhereTheSettingsSaySo) {
    Settings::Set("debug.console", "no");
    DebugConsole::Create();
    EXPECT_FALSE(DebugConsole::Instance());
    // Without this the override would outlast the test.
    Settings::Reload();
}
