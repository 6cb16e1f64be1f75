// The examples of docs/scripts.md, run in the game as they stand there.
#include "engine/base/Files.h"
#include "game/core/framework/LuaManager.h"
#include "tests/game/support/GameTest.h"

namespace {
// Joins the Lua blocks of the page in their order into one script, so later examples can use what
// earlier ones define. A page that cannot be read gives an empty script.
std::string Examples() {
    const std::string page = ReadFile(SOURCE_FOLDER "/docs/scripts.md").value_or("");
    constexpr std::string_view begin = "```lua\n", end = "```";
    std::string all;
    // Each search goes on from the beginning of the last block. The closing fence has no "lua"
    // after it and is not taken for a new opening.
    for (std::size_t at = 0; (at = page.find(begin, at)) != page.npos;) {
        at += begin.size();
        all += page.substr(at, page.find(end, at) - at);
    }
    return all;
}

class ScriptsPage : public GameTest {};

TEST_F(ScriptsPage, ChangesTheNoticeAsItSays) {
    Launch(30);
    ASSERT_TRUE(LuaManager::Instance()->CallString(Examples(), "docs/scripts.md"));
    // The second visit shows that the script changes the text once for each opening and does not
    // pile up stars.
    for (int visit = 1; visit <= 2; ++visit) {
        CGameRoot::OverlapState(SystemEnum::Notice);
        RunFrames(3);
        EXPECT_TRUE(TextOf("ContentText").starts_with("* ")) << TextOf("ContentText");
        EXPECT_FALSE(TextOf("ContentText").starts_with("* * "));
        Picture("scripts");
        // Of the two questions that follow, the first is refused and the second accepted, so
        // exactly 5 diamonds may be added.
        const std::uint64_t before = Net().GetDiamond();
        Tap("LampBtn");
        Tap("CancelBtn_Button");
        Tap("LampBtn");
        RunSeconds(3);  // no count-down presses a button
        Tap("OkBtn_Button");
        EXPECT_EQ(Net().GetDiamond(), before + 5);
        EXPECT_FALSE(IsOpen(SystemEnum::ConfirmWin));
        EXPECT_EQ(tips.back(), "5 diamonds");
        Tap("OkBtn");
        EXPECT_FALSE(IsOpen(SystemEnum::Notice));
    }
}
}  // namespace
