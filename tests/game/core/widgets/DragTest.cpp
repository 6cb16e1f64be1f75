/*
 * Feeds finger events and synthetic drags to the drag controllers and checks what they report or
 * move. Camera controllers announce their steps through static signals, which the tests join with
 * the fixture's listener object as owner. Pushed input takes effect only as frames run, so pushes
 * and frames alternate.
 */
#include "game/core/framework/SceneHelpers.h"
#include "game/core/widgets/DragControllers.h"
#include "game/core/widgets/UIEventListener.h"
#include "game/core/widgets/spare/PointerHelpers.h"
#include "tests/engine/Harness.h"

class DragTest : public PageTest {
protected:
    // Lifts both fingers after every test, even one that stopped at a failed assertion, and runs
    // frames so that the releases are handled before the next test.
    ~DragTest() override {
        for (const int finger : {0, 1}) Finger(finger, InputEvent::Kind::Release, {0, 0});
        RunFrames(2);
    }
    Object listener;
    void Finger(int finger, InputEvent::Kind kind, Vec2 at) {
        Window::Push({.kind = kind, .position = at, .finger = finger});
    }
};

TEST_F(DragTest, ADragTurnsTheTownsCameraWithinItsLimits) {
    Open(
        R"(<Node fill="0"><Image name="Area" size="600 400"><CameraDragController isLoop="0" left="0" right="120"/></Image><Node name="Pivot"/></Node>)");
    std::string taps;
    CameraDragController::setRayCast.Add(&listener, [&](bool on) { taps += on ? "+" : "-"; });
    auto& drag = Get<CameraDragController>("Area");
    drag.m_cTrans = At("Pivot");
    At("Pivot").SetLocalEuler({0, 115, 0});
    // Feeds one drag step straight to the controller and returns the yaw in whole degrees. A way
    // of 1.2 turns by one degree the other way, so -4.8 adds 4 and 60 takes 50 off.
    auto turn = [&](float way) {
        drag.OnPointer({.kind = PointerEvent::Drag, .delta = {way, 0}});
        return std::round(At("Pivot").GetEuler().y);
    };
    // 115 + 10 = 125 is beyond the 120 of the layout. The step is dropped whole and not cut to
    // 120, so the next one still starts at 115.
    EXPECT_EQ(turn(-12), 115) << "ten degrees would pass the limit";
    EXPECT_EQ(turn(-4.8f), 119);
    EXPECT_EQ(turn(60), 69);
    Drag("Area", {100, 0});
    EXPECT_EQ(taps, "-");
    RunFrames(3);
    EXPECT_EQ(taps, "-+");
}

TEST_F(DragTest, TwoFingersBringTheCameraNearer) {
    Open(R"(<Node fill="0"><Node name="Pad"><MovePad/></Node></Node>)");
    std::vector<float> steps;
    MovePad::scaleCam.Add(&listener, [&](float step) { steps.push_back(step); });
    using Kind = InputEvent::Kind;
    Finger(0, Kind::Press, {100, 100});
    Finger(1, Kind::Press, {200, 100});
    // The fingers must first be known at their distance of 100, as the steps below are measured
    // from it.
    RunFrames(2);
    EXPECT_TRUE(steps.empty()) << "resting fingers change nothing";
    for (const float x : {202.f, 212.f, 210.f}) {
        Finger(1, Kind::Move, {x, 100});
        RunFrame();
    }
    // The distance goes 100, 102, 112, 110. Raw changes are 2, 10 and -2; the last two are
    // reported half a unit smaller. Positive means the fingers move apart.
    ASSERT_EQ(steps.size(), 3u);
    EXPECT_EQ(steps[0], 2);
    EXPECT_EQ(steps[1], 9.5f);
    EXPECT_EQ(steps[2], -1.5f);
}

TEST_F(DragTest, OneFingerTurnsTheCamera) {
    Open(R"(<Node fill="0"><Node name="Pad"><MovePad/></Node></Node>)");
    Vec2 turned(0);
    MovePad::rotateCam.Add(&listener, [&](float yaw, float pitch) { turned += Vec2(yaw, pitch); });
    Finger(0, InputEvent::Kind::Press, {100, 100});
    RunFrame();
    Finger(0, InputEvent::Kind::Move, {120, 50});
    RunFrames(3);
    // The steps of all frames are added up. The axes have different scales: 20 across gives 10,
    // while -50 along y gives -12.
    EXPECT_FLOAT_EQ(turned.x, 10);
    EXPECT_FLOAT_EQ(turned.y, -12);
}

TEST_F(DragTest, ADraggedPieceStaysBetweenTopAndBottom) {
    Open(R"(<Node fill="0"><Image name="Piece" size="100 100"><DragAnchor/></Image></Node>)");
    Drag("Piece", {120, 3000});
    const Vec3 place = At("Piece").GetLocalPosition();
    EXPECT_NEAR(place.x, 120, 25) << "less the way after which a press becomes a drag";
    // The piece is 100 high and starts in the middle, so it can go half of the remaining height
    // either way. The 3000 asked for is far beyond that.
    EXPECT_NEAR(place.y, (page->GetRect()->GetHeight() - 100) / 2, 0.01f);
}

TEST_F(DragTest, ACellThatTakesDragsStillScrollsItsList) {
    Open(R"(<Node fill="0"><ScrollView name="List" size="400 300" content="Content">
        <Node name="Content" anchor="top" size="400 2000"><Image name="Cell" anchor="top" size="400 200"><DragHandler/></Image></Node>
    </ScrollView></Node>)");
    int heard = 0;
    UIEventListener::Get(At("List/Content/Cell"))->onDragDelta = [&](Vec2) { ++heard; };
    Drag("List/Content/Cell", {0, 120}, false);
    EXPECT_GT(heard, 0);
    // The list moves less than the 120 dragged, since the first part of the way is used up before
    // a press counts as a drag.
    EXPECT_GT(Get<Rect>("List/Content").GetAnchoredPosition().y, 80);
}
