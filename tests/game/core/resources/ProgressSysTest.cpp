/*
 * Lets a progress bar run out, stops it or closes it, and collects the answers it gives. Begin
 * opens a bar whose callback appends to answers: true when the time ran out, false when it was
 * refused or stopped. A callback may itself open the next bar, so the system must be done with the
 * old one before it calls.
 */
#include "game/core/resources/ProgressSys.h"

#include "tests/game/SystemTest.h"

namespace {
struct ProgressSysTest : SystemTest {
    ProgressSysTest() : SystemTest({Row<ProgressSys>(SystemEnum::Progress)}) {}
    void Begin(std::string tip, float seconds, bool canBeInterrupt = true) {
        ProgressSys::OpenUI(std::move(tip), seconds, canBeInterrupt, [this](bool done) { answers.push_back(done); });
    }
    using Answers = std::vector<bool>;
    Answers answers;
};
}  // namespace

TEST_F(ProgressSysTest, RunsOutOnce) {
    Begin("Up again", 2);
    LookAt<UIProgressView>();
    // About 1.48 of 2 seconds are left: rounded to one place that is 1.5, and the bar is at 1.48 /
    // 2 = 0.74.
    RunSeconds(0.52);
    EXPECT_EQ(Read("Text"), "1.5s");
    EXPECT_NEAR(Get<Image>("Background/Slider").GetFill(), 0.74f, 0.02f);
    RunSeconds(1);
    EXPECT_EQ(answers, Answers{});
    RunSeconds(1);
    EXPECT_EQ(answers, Answers{true});
    EXPECT_FALSE(page->IsActive());
}

TEST_F(ProgressSysTest, TheEndOfOneMayBeginTheNext) {
    // Zero seconds end within OpenUI, so the second bar is open before the call returns.
    ProgressSys::OpenUI("first", 0, true, [this](bool) { Begin("second", 1); });
    LookAt<UIProgressView>();
    EXPECT_EQ(Read("Name"), "second");
    RunSeconds(1.1);
    EXPECT_EQ(answers, Answers{true});
    EXPECT_FALSE(page->IsActive());
}

TEST_F(ProgressSysTest, AStoppedOneMayBeginTheNext) {
    // The plus turns each lambda into a plain function pointer, which gives the list one type.
    const auto stops = {+[] { CGameRoot::CloseIndependentState(SystemEnum::Progress); },
                        +[] { EXPECT_TRUE(ProgressSys::Interrupt(true)); }};
    for (const auto stop : stops) {
        answers.clear();
        ProgressSys::OpenUI("first", 5, true, [this](bool) { Begin("second", 1); });
        stop();
        RunSeconds(0.5);
        EXPECT_EQ(answers, Answers{});
        RunSeconds(0.6);
        EXPECT_EQ(answers, Answers{true});
    }
}

TEST_F(ProgressSysTest, CutsTheSecondsWithoutATip) {
    Begin("", 2);
    LookAt<UIProgressView>();
    RunFrames(43);  // 1.2667 are left
    // The digits are cut; rounding would give 1.27.
    EXPECT_EQ(Read("Text"), "1.26");
}

TEST_F(ProgressSysTest, AnswersHowItEnded) {
    Begin("at once", 0);
    EXPECT_EQ(answers, Answers{true});

    Begin("cannot be stopped", 1, false);
    EXPECT_FALSE(ProgressSys::Interrupt(true));
    // A bar that cannot be stopped also keeps its place: the newcomer is answered false at once,
    // and the running one still ends with true.
    Begin("refused", 5);
    EXPECT_EQ(answers, (Answers{true, false}));
    answers.pop_back();
    RunSeconds(1.1);
    EXPECT_EQ(answers, (Answers{true, true}));

    Begin("stopped aloud", 1);
    EXPECT_TRUE(ProgressSys::Interrupt(true));
    RunFrames(2);
    EXPECT_EQ(answers, (Answers{true, true, false}));

    Begin("stopped quietly", 1);
    // A quiet stop gives no answer, so the count stays at 3.
    EXPECT_TRUE(ProgressSys::Interrupt(false));
    RunFrames(2);
    EXPECT_EQ(answers.size(), 3u);

    Begin("closed by another", 1);
    CGameRoot::CloseIndependentState(SystemEnum::Progress);
    EXPECT_EQ(answers, (Answers{true, true, false, false}));
}
