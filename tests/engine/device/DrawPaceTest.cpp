/*
 * Counts which frames DrawPace lets through while a shown window is hidden, at rest or in full
 * use, and checks when a resting screen is drawn again. DrawPace keeps its state for the whole
 * program, so the fixture sets it back after each test. The clock moves by hand.
 */
#include "engine/device/DrawPace.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"

namespace {
struct DrawPaceTest : testing::Test {
    double now = 100;
    DrawPaceTest() {
        Clock::SetSources([this] { return now; }, [this] { return now; }, nullptr);
    }
    ~DrawPaceTest() override {
        DrawPace::SetHidden(false);
        DrawPace::SetResting(false);
        DrawPace::BeginFrame(false);
        Clock::Reset();
    }
    int CountDrawnOf64(bool shownWindow) {
        int drawn = 0;
        // 1/64 has an exact binary form, so 64 steps make exactly one second without rounding.
        for (int frame = 0; frame < 64; ++frame, now += 1.0 / 64) {
            DrawPace::BeginFrame(shownWindow);
            drawn += DrawPace::IsFrameDrawn();
        }
        return drawn;
    }
};
}  // namespace

TEST_F(DrawPaceTest, OnlyAShownWindowSavesFramesAndItGetsThemAllBack) {
    const struct {
        bool shownWindow, hidden, resting;
        // At rest 4 of 64 frames are drawn, one in 16. The row after it must give 64 again, with
        // nothing left over from resting.
        int drawn;
    } seconds[] = {{true, true, false, 0},
                   {true, false, true, 4},
                   {true, true, true, 0},
                   {true, false, false, 64},
                   {false, true, true, 64}};
    for (const auto& second : seconds) {
        DrawPace::SetHidden(second.hidden);
        DrawPace::SetResting(second.resting);
        EXPECT_EQ(CountDrawnOf64(second.shownWindow), second.drawn) << &second - seconds;
    }
}

TEST_F(DrawPaceTest, AFrameThatIsNotWorthItIsNotDrawnInAShownWindow) {
    for (const bool shownWindow : {true, false}) {
        DrawPace::BeginFrame(shownWindow, false);
        EXPECT_EQ(DrawPace::IsFrameDrawn(), !shownWindow);
    }
}

TEST_F(DrawPaceTest, ARestingScreenIsDrawnOnlyWhenItChangedOrTheWindowLostItsPicture) {
    const auto isDrawn = [this](bool unchanged) {
        // Enough time passes for a resting frame to be due, so the answer depends on the change
        // and not on the pace.
        now += DrawPace::restSeconds;
        DrawPace::BeginFrame(true);
        DrawPace::CoverWorld(unchanged);
        return DrawPace::IsFrameDrawn();
    };
    isDrawn(false);
    EXPECT_TRUE(isDrawn(true)) << "not at rest";
    DrawPace::SetResting(true);
    EXPECT_FALSE(isDrawn(true));
    EXPECT_TRUE(isDrawn(false));
    DrawPace::SetHidden(true);
    EXPECT_FALSE(isDrawn(false));
    DrawPace::SetHidden(false);
    // Nothing changed, but the window was hidden and needs its picture again; the next unchanged
    // frame is left out as before.
    EXPECT_TRUE(isDrawn(true));
    EXPECT_FALSE(isDrawn(true));
}
