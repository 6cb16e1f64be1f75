/*
 * Presses, holds and moves the pointer over nodes with listeners and compares the order of their
 * callbacks. The callbacks append words to one string, which is emptied between steps. Which
 * events follow a press depends on how long it lasts, whether it stays on the node and whether a
 * long press is wanted at all.
 */
#include "game/core/widgets/UIEventListener.h"
#include "game/core/widgets/spare/PointerHelpers.h"
#include "tests/engine/Harness.h"

class ListenerTest : public PageTest {
protected:
    // Leaves onLongPress unset, as the first test needs a node without one to begin with.
    ListenerTest() {
        Open(R"(<Node fill="0"><Node name="A" size="100 100"/><Node name="B" size="100 100" at="0 200"/></Node>)");
        UIEventListener& a = *UIEventListener::Get(At("A"));
        a.onDown = [this] { events += "down "; };
        a.onUp = [this] { events += "up "; };
        a.onClick = [this](Node& node) { events += "click:" + node.GetName() + " "; };
        a.onClickToSound = [this] { events += "sound "; };
        a.onRightClick = [this] { events += "right "; };
    }
    std::string events;
};

TEST_F(ListenerTest, AShortPressIsAClickAndALongOneIsNot) {
    UIEventListener& a = *UIEventListener::Get(At("A"));
    Press("A");
    EXPECT_EQ(std::exchange(events, ""), "down up click:A sound ");
    EXPECT_EQ(a.clickPos, MiddleOf("A"));
    // Reset so that a later check can tell whether a new click has written it.
    a.clickPos = Vec2(0);

    Hold("A");
    RunSeconds(0.3);
    Release(MiddleOf("A"));
    EXPECT_EQ(std::exchange(events, ""), "down up click:A sound ") << "nobody waits for a long press";

    a.onLongPress = [this] { events += "long "; };
    a.clickPos = Vec2(0);
    Hold("A");
    RunSeconds(0.3);
    Release(MiddleOf("A"));
    // The long press is told while the button is still held, and the release after it is no click:
    // no sound, and clickPos stays as it was.
    EXPECT_EQ(std::exchange(events, ""), "down long up ");
    EXPECT_EQ(a.clickPos, Vec2(0));
    Press("A");
    EXPECT_EQ(std::exchange(events, ""), "down up click:A sound ");

    Hold("A");
    MoveTo(MiddleOf("B"));
    RunSeconds(0.3);
    Release(MiddleOf("B"));
    // A still hears the release over B, but gets neither a long press nor a click.
    EXPECT_EQ(std::exchange(events, ""), "down up ") << "left before the time was over";
    Press("A", InputEvent::Button::Right);
    // The right button has its own callback in place of click and sound.
    EXPECT_EQ(events, "down up right ");
}

TEST_F(ListenerTest, ACallbackMayReplaceItselfAndDestroyItsNode) {
    UIEventListener& a = *UIEventListener::Get(At("A"));
    // Clears itself first and then still uses what it captured, so the listener must keep the
    // function alive during the call. Setting events also wipes the "down up " from before.
    a.onClick = [&] {
        a.onClick = nullptr;
        At("A").Destroy();
        events = "gone ";
    };
    Press("A");
    EXPECT_EQ(events, "gone sound ") << "the sound of a button that closes its page is still heard";
    EXPECT_EQ(page->Find("A"), nullptr);
}

TEST_F(ListenerTest, PassingObjectsLetTheButtonBelowBePressed) {
    Node& root = Open(R"(<Node fill="0">
        <Node name="Button" size="100 100"/><Image name="First" size="200 200"><UIPassEvent/></Image><Image name="Second" size="200 200"><UIPassEvent/></Image>
    </Node>)");
    UIEventListener::Get(*root.Find("Button"))->onClick = [this] { events += "button "; };
    root.Find("Second")->Get<UIPassEvent>()->action = [this] { events += "action "; };
    events.clear();
    Press("Second");
    // Second lies on top of First and the button. Its action runs before the press is passed on,
    // which has to get through First as well.
    EXPECT_EQ(events, "action button ");
}
