/*
 * Asks questions through ConfirmWinSys and checks what the buttons and the end of the countdown
 * do. A question carries its callbacks, and these count into locals of the test, so the counters
 * show which answer was given. Asking also makes the window the page on which paths are read and
 * pressed.
 */
#include "game/core/resources/ConfirmWinSys.h"

#include "tests/game/SystemTest.h"

namespace {
class ConfirmWinSysTest : public SystemTest {
protected:
    ConfirmWinSysTest() : SystemTest({Row<ConfirmWinSys>(SystemEnum::ConfirmWin)}) {}
    void Ask(ConfirmWinSys::Question question) {
        ConfirmWinSys::OpenSys(std::move(question));
        LookAt<UIConfirmWinView>();
    }
    static bool IsOpen() { return CGameRoot::SystemIsOn(SystemEnum::ConfirmWin); }
    static constexpr const char* first = "ViewRoot/Tweener/BtnGrid/CancelBtn_Button";
    static constexpr const char* second = "ViewRoot/Tweener/BtnGrid/OkBtn_Button";
};
}  // namespace

TEST_F(ConfirmWinSysTest, AnswersByButtonAndClosesWithoutAnAction) {
    int sure = 0;
    Ask({.content = "Really?", .second = ConfirmTitleStr::Sure, .onSecond = [&] { ++sure; }});
    EXPECT_EQ(Read("ViewRoot/Tweener/Content_Label"), "Really?");
    RunSeconds(0.5);
    Press(second);
    EXPECT_EQ(sure, 1);
    EXPECT_TRUE(IsOpen());
    Press(first);
    EXPECT_FALSE(IsOpen());
}

TEST_F(ConfirmWinSysTest, ANewQuestionTakesThePlaceOfTheOpenOne) {
    int old = 0, now = 0;
    Ask({.content = "old", .second = ConfirmTitleStr::Sure, .onFirst = [&] { ++old; }, .seconds = 2});
    RunSeconds(1.5);
    // The first question has half a second left here. If its countdown lived on, old would become
    // 1 during the 4.5 seconds below.
    Ask({.content = "new", .first = ConfirmTitleStr::None, .onFirst = [&] { ++now; }, .seconds = 5});
    EXPECT_EQ(Read("ViewRoot/Tweener/Content_Label"), "new");
    EXPECT_TRUE(IsShown(first));  // there is always a way out
    EXPECT_FALSE(IsShown(second));
    RunSeconds(4.5);
    EXPECT_EQ(now, 0);
    RunSeconds(3);
    EXPECT_EQ(now, 1);
    EXPECT_EQ(old, 0);
}
