/*
 * Builds a small page with a joystick on it, pushes press, move and release events at the window
 * with one frame after each, and reads back the stick's axes and flick. The fixture opens a fresh
 * page for each test. Event positions are offsets from the point (300, 300), so for a finger
 * pressed at offset zero the offset is also its stroke.
 */
#include "game/features/battle/Joystick.h"

#include "engine/ui/Button.h"
#include "game/core/widgets/DragControllers.h"
#include "tests/engine/Harness.h"

namespace {
class JoystickTest : public PageTest {
protected:
    JoystickTest() {
        // Window stands after Area, so once it is shown it lies over the stick and takes the
        // press. It starts hidden, which leaves the stick in reach for the other tests.
        Open(R"(<Node name="Page" fill="0"><Node name="Area" fill="0"><Joystick stick="Stick" knob="Stick/Knob"/>
                  <Node name="Stick" size="100 100"><Node name="Knob" size="10 10"/></Node></Node>
                  <Button name="Window" fill="0" hidden="1"/></Node>)");
    }
    Joystick& Stick() { return Get<Joystick>("Area"); }
    void Touch(InputEvent::Kind kind, int finger, Vec2 way) {
        Window::Push({.kind = kind, .position = Vec2(300, 300) + way, .finger = finger});
        RunFrame();
    }
};
}  // namespace

TEST_F(JoystickTest, OnlyAQuickAndLongStrokeIsAFlick) {
    // A length of 150 let go at once counts, 40 is too short, and 150 held for half a second is
    // too slow.
    const struct {
        float length;
        double seconds;
        bool flicks;
    } strokes[] = {{150, 0, true}, {40, 0, false}, {150, 0.5, false}};
    for (const auto& stroke : strokes) {
        Touch(InputEvent::Kind::Press, 0, {0, 0});
        Touch(InputEvent::Kind::Move, 0, {0, stroke.length});
        RunSeconds(stroke.seconds);
        Touch(InputEvent::Kind::Release, 0, {0, stroke.length});
        EXPECT_EQ(Stick().TakeFlick(), stroke.flicks ? std::optional(Vec2(0, 1)) : std::nullopt) << stroke.length;
        // Taking the flick uses it up, so a second call finds nothing even though the first one
        // succeeded.
        EXPECT_FALSE(Stick().TakeFlick());
        EXPECT_EQ(Stick().GetAxes(), Vec2(0));
    }
}

// Another window comes up, and this one lets go of everything far outside.
TEST_F(JoystickTest, NeitherHeroNorCameraGoOnWhenThePlayerLooksElsewhere) {
    const auto mouse = [this](InputEvent::Kind kind, float x, InputEvent::Button button = InputEvent::Button::Left) {
        Window::Push({.kind = kind, .position = {300 + x, 300}, .button = button});
        RunFrame();
    };
    // A release this far away is also a long and quick stroke, which is why the test ends by
    // checking that no flick came of it.
    constexpr float farOutside = -1e6f;
    int turns = 0;
    MovePad::rotateCam.Add(&At("Area"), [&](float, float) { ++turns; });
    mouse(InputEvent::Kind::Press, 0);
    mouse(InputEvent::Kind::Press, 0, InputEvent::Button::Right);
    mouse(InputEvent::Kind::Move, 200);
    // Both values are compared as one pair: the left button steers and the right one turns the
    // camera in the same move. After the releases the count must still be 1.
    EXPECT_EQ(std::pair(Stick().GetAxes(), turns), std::pair(Vec2(1, 0), 1));
    mouse(InputEvent::Kind::Release, farOutside);
    mouse(InputEvent::Kind::Release, farOutside, InputEvent::Button::Right);
    mouse(InputEvent::Kind::Move, 100);
    EXPECT_EQ(std::pair(Stick().GetAxes(), turns), std::pair(Vec2(0), 1));
    EXPECT_FALSE(Stick().TakeFlick());
}

TEST_F(JoystickTest, AFingerThatClosedAWindowSteersAsSoonAsItComesDownAgain) {
    At("Window").Show(true);
    Get<Button>("Window").onClick.Add([&] { At("Window").Show(false); });
    Touch(InputEvent::Kind::Press, 0, {0, 0});
    Touch(InputEvent::Kind::Release, 0, {0, 0});
    Touch(InputEvent::Kind::Press, 0, {0, 0});
    // A press gives no direction by itself; the move of -200 then brings the full -1.
    EXPECT_EQ(Stick().GetAxes(), Vec2(0));
    Touch(InputEvent::Kind::Move, 0, {-200, 0});
    EXPECT_EQ(Stick().GetAxes(), Vec2(-1, 0));
    Touch(InputEvent::Kind::Release, 0, {-200, 0});
    EXPECT_EQ(Stick().GetAxes(), Vec2(0));
}

TEST_F(JoystickTest, ASecondFingerNeitherTakesNorDropsIt) {
    Touch(InputEvent::Kind::Press, 0, {0, 0});
    Touch(InputEvent::Kind::Move, 0, {200, 0});
    // The second finger comes and goes while the first stays down, so the axes must still be those
    // of the first.
    Touch(InputEvent::Kind::Press, 1, {0, 300});
    Touch(InputEvent::Kind::Release, 1, {0, 300});
    EXPECT_EQ(Stick().GetAxes(), Vec2(1, 0));
}
