/*
 * Plays a user's fingers and keys on small pages and checks what the widgets report and where
 * their nodes end up. A test opens a page from a template, hangs a counter or a log on callbacks,
 * then sends input through the harness helpers or pushes raw events to Window. Pushed events are
 * dealt with when frames run, so results are read after that. Where no widget reports what a test
 * wants to know, a Recorder on the node notes the pointer events that reach it. The last tests
 * turn to tweens and their curves.
 */
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"
#include "tests/engine/Harness.h"

namespace {
// Notes the kinds of events it gets.
class Recorder : public Component, public PointerTarget {
public:
    // Takes answers from this set. It starts empty, so a new Recorder takes no events until a test
    // fills it.
    std::set<PointerEvent::Kind> wanted;
    // Keeps order and repeats, so a test can compare the whole course of events.
    std::vector<PointerEvent::Kind> got;
    std::set<int> fingers;
    bool Takes(PointerEvent::Kind kind) const override { return wanted.contains(kind); }
    void OnPointer(const PointerEvent& event) override {
        got.push_back(event.kind);
        fingers.insert(event.finger);
    }
};
using Kinds = std::vector<PointerEvent::Kind>;
}  // namespace

class WidgetsTest : public PageTest {};

TEST_F(WidgetsTest, AClickNeedsPressAndReleaseOnTheSameNode) {
    Open(R"(<Node fill="0">
        <Button name="A" size="200 80" at="0 100"><Image name="Icon" size="40 40"/></Button>
        <Button name="B" size="200 80" at="0 -100"/>
    </Node>)");
    int clicks = 0;
    Get<Button>("A").onClick.Add([&] { ++clicks; });
    Press("A");
    EXPECT_EQ(clicks, 1);
    Press("A/Icon");
    EXPECT_EQ(clicks, 2) << "a picture on the button belongs to it";
    // The finger goes down on A and comes up over B, which must not count as a click on A.
    Hold("A");
    Release(MiddleOf("B"));
    EXPECT_EQ(clicks, 2);
    Get<Button>("A").SetUsable(false);
    Press("A");
    EXPECT_EQ(clicks, 2);
    // A button that cannot be used does not shrink, and the earlier presses have left no scale
    // behind.
    EXPECT_EQ(At("A").GetLocalScale(), Vec3(1));
}

TEST_F(WidgetsTest, AButtonIsPressedUpToItsEdge) {
    Open(R"(<Node fill="0"><Button name="A" size="200 100"/></Node>)");
    int clicks = 0;
    Get<Button>("A").onClick.Add([&] { ++clicks; });
    // Half the width is 100, so this point lies 2 units inside the right edge. The canvas scale
    // turns page units into those of the window. Shrunk to 0.95, say, the button would reach only
    // to 95, yet the release at the same point must still click.
    const Vec2 edge = MiddleOf("A") + Vec2(98, 0) * Canvas::GetScale();
    Window::Push({.kind = InputEvent::Kind::Press, .position = edge});
    RunFrame();
    EXPECT_LT(At("A").GetLocalScale().x, 1) << "it has shrunk away from under the finger";
    Release(edge);
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, ADoubleTapNeverPressesWhatItsFirstTapUncovered) {
    Open(R"(<Node fill="0">
        <Button name="Below" size="300 300"/><Button name="Beside" size="100 100" at="300 0"/><Button name="Cover" size="200 200"/>
    </Node>)");
    std::string clicks;
    Get<Button>("Below").onClick.Add([&] { clicks += "below "; });
    Get<Button>("Beside").onClick.Add([&] { clicks += "beside "; });
    Get<Button>("Cover").onClick.Add([&] {
        clicks += "cover ";
        // The second tap hides the cover, so the third lands at the same place on Below, which has
        // just come into view.
        if (clicks == "cover cover ") At("Cover").Show(false);
    });
    const Vec2 middle = MiddleOf("Cover");
    for (int tap = 0; tap < 3; ++tap) {
        Window::Push({.kind = InputEvent::Kind::Press, .position = middle});
        Release(middle);
    }
    // The first two taps show that quick taps are not dropped as such. Only the third, on what was
    // uncovered, is swallowed.
    EXPECT_EQ(clicks, "cover cover ") << "what stays takes every tap";
    // Beside was never covered, so a tap there counts at once, without waiting.
    Press("Beside");
    EXPECT_EQ(std::exchange(clicks, ""), "cover cover beside ");
    // After this pause a tap on Below is taken as meant for it.
    RunSeconds(0.3);
    Press("Below");
    EXPECT_EQ(clicks, "below ");
}

TEST_F(WidgetsTest, WhatAWindowUncoveredCanBeDraggedAtOnceButASecondTapThatWandersDoesNothing) {
    Open(R"(<Node fill="0">
        <ScrollView name="List" size="300 600" content="Rows"><Node name="Rows" anchor="top wide" size="0 3000">
            <Button name="Row" fill="0"/>
        </Node></ScrollView>
        <Slider name="Count" size="300 60" at="0 -400"/>
        <Button name="Window" size="300 1000"/>
    </Node>)");
    int presses = 0;
    Get<Button>("List/Rows/Row").onClick.Add([&] { ++presses; });
    Get<Button>("Window").onClick.Add([&] { At("Window").Show(false); });
    // Taps the window away and starts a drag at the same point with no pause between, so the drag
    // begins as a second tap would. The window is shown again first, because the round before has
    // hidden it.
    const auto dragsRightAfter = [&](const char* path, Vec2 way) {
        At("Window").Show(true);
        const Vec2 point = MiddleOf(path);
        Window::Push({.kind = InputEvent::Kind::Press, .position = point});
        Release(point);
        Drag(path, way);
    };
    const auto scrolled = [&] { return At("List/Rows").GetRect()->GetAnchoredPosition().y; };
    // Moves of 15 units are still a tap that wandered, so neither the list nor the slider may
    // follow.
    dragsRightAfter("List", {0, 15});
    dragsRightAfter("Count", {15, 0});
    EXPECT_EQ(scrolled(), 0);
    EXPECT_EQ(Get<Slider>("Count").GetValue(), 0);
    // 200 units are plainly a drag, and the list follows although it was uncovered a moment ago.
    dragsRightAfter("List", {0, 200});
    EXPECT_GT(scrolled(), 100);
    // Row fills the content and lies under the finger in the list drags, yet none of them may end
    // as a click on it.
    EXPECT_EQ(presses, 0);
}

TEST_F(WidgetsTest, AButtonPressedWhileItSwingsInKeepsItsFullSize) {
    Open(R"(<Node fill="0"><Button name="A" size="200 100"/></Node>)");
    At("A").SetLocalScale(0.2f);
    Tween::Scale(At("A"), Vec3(1), 0.3);
    RunFrames(3);
    // Three frames into the swing the scale is still on its way from 0.2 to 1. A button that took
    // the scale at the press for its resting size would stay too small after the release.
    Hold("A");
    RunSeconds(0.5);
    Release(MiddleOf("A"));
    EXPECT_EQ(At("A").GetLocalScale(), Vec3(1));
}

TEST_F(WidgetsTest, FingersComeAndGoOnTheirOwn) {
    Open(
        R"(<Node fill="0"><Image name="A" size="100 100" at="-200 0"/><Image name="B" size="100 100" at="200 0"/></Node>)");
    Recorder* recorders[] = {At("A").Add<Recorder>(), At("B").Add<Recorder>()};
    // Only coming and going are recorded, so presses and releases do not clutter the lists
    // compared below.
    for (Recorder* recorder : recorders) recorder->wanted = {PointerEvent::Enter, PointerEvent::Exit};
    auto touch = [&](InputEvent::Kind kind, const char* path, int finger) {
        Window::Push({.kind = kind, .position = MiddleOf(path), .finger = finger, .isTouch = true});
        RunFrame();
    };
    touch(InputEvent::Kind::Press, "A", 0);
    touch(InputEvent::Kind::Press, "B", 1);
    // Lifting a finger ends its stay on B, so B gets an Exit although the finger did not slide
    // off.
    touch(InputEvent::Kind::Release, "B", 1);
    EXPECT_EQ(recorders[0]->got, (Kinds{PointerEvent::Enter})) << "the first finger is still there";
    EXPECT_EQ(recorders[1]->got, (Kinds{PointerEvent::Enter, PointerEvent::Exit}));
    // Finger 0 has been down on A all the while, and none of its events may turn up at B.
    EXPECT_EQ(recorders[1]->fingers, (std::set<int>{1}));
    touch(InputEvent::Kind::Release, "A", 0);
    EXPECT_EQ(recorders[0]->got, (Kinds{PointerEvent::Enter, PointerEvent::Exit}));
}

TEST_F(WidgetsTest, TheTopmostIsHitAndEventsClimbToWhoTakesThem) {
    Open(R"(<Node fill="0">
        <Button name="Behind" size="300 300"/>
        <Node name="Group" size="300 300"><Text name="Caption" fill="0" text="over"/><Image name="Cover" size="100 100"/></Node>
    </Node>)");
    int clicks = 0;
    Get<Button>("Behind").onClick.Add([&] { ++clicks; });
    auto* recorder = At("Group").Add<Recorder>();
    recorder->wanted = {PointerEvent::Click};
    // The image takes no clicks itself, so the click climbs to the Recorder on its parent. Behind
    // lies under both and must not hear of it, which the count at the end confirms.
    Press("Group/Cover");
    EXPECT_EQ(recorder->got, (Kinds{PointerEvent::Click}));
    recorder->Destroy();
    RunFrame();
    At("Group/Cover").Show(false);
    // Outlasts the time in which a second tap on something just uncovered is swallowed.
    RunSeconds(0.3);
    // Caption still fills the group above Behind, so this press has to pass through a text and a
    // node without a target.
    Press("Behind");
    EXPECT_EQ(clicks, 1) << "texts and plain nodes let the pointer through";
}

// A cell without a drag callback hands drags to its list; the click it might have been is off then.
TEST_F(WidgetsTest, DragsPassToTheListUnlessTheCellWantsThem) {
    Open(R"(<Node fill="0"><ScrollView name="List" size="300 300" content="Content">
        <Node name="Content" anchor="top wide" size="0 1000"><Button name="Cell" anchor="top" size="300 100"/></Node>
    </ScrollView></Node>)");
    int clicks = 0;
    Get<Button>("List/Content/Cell").onClick.Add([&] { ++clicks; });
    // The finger starts on the cell, but the button does not take drags, so they climb to the
    // list. The release over the same cell must then not click.
    Drag("List/Content/Cell", {0, 60});
    EXPECT_EQ(clicks, 0);
    EXPECT_NEAR(At("List/Content").GetRect()->GetAnchoredPosition().y, 55, 8);

    // The first drag may have left the list gliding and has moved its content. Both are undone, or
    // the last check could not expect 0.
    Get<ScrollView>("List").Stop();
    Get<ScrollView>("List").SetPlace({0, 1});
    auto* recorder = At("List/Content/Cell").Add<Recorder>();
    // Now something on the cell takes the drag, so it never climbs as far as the list.
    recorder->wanted = {PointerEvent::Drag};
    Drag("List/Content/Cell", {0, 60});
    EXPECT_FALSE(recorder->got.empty());
    EXPECT_EQ(At("List/Content").GetRect()->GetAnchoredPosition().y, 0);
}

TEST_F(WidgetsTest, AListFollowsOneFingerAtATime) {
    Open(
        R"(<Node fill="0"><ScrollView name="List" size="300 600" content="Content"><Node name="Content" anchor="top wide" size="0 3000"/></ScrollView></Node>)");
    const Rect& content = *At("List/Content").GetRect();
    const Vec2 middle = MiddleOf("List");
    auto touch = [&](InputEvent::Kind kind, int finger, float y) {
        Window::Push({.kind = kind, .position = middle + Vec2(0, y), .finger = finger, .isTouch = true});
        RunFrame();
    };
    touch(InputEvent::Kind::Press, 0, -200);
    touch(InputEvent::Kind::Move, 0, -150);
    // The second finger takes the list over while the first is still down.
    touch(InputEvent::Kind::Press, 1, 200);
    touch(InputEvent::Kind::Move, 1, 220);
    // Read after both fingers have moved, so whatever is lost at the start of a drag does not
    // enter the sums below.
    const float before = content.GetAnchoredPosition().y;
    touch(InputEvent::Kind::Move, 0, -149);
    EXPECT_EQ(content.GetAnchoredPosition().y, before) << "it follows the one that came last";
    touch(InputEvent::Kind::Move, 1, 230);
    // Finger 1 went from 220 to 230, so the content moves by the same 10.
    EXPECT_NEAR(content.GetAnchoredPosition().y, before + 10, 1);
    // Lifting the finger that no longer leads must not end the drag of the other, whose next 10
    // units bring the sum to 20.
    touch(InputEvent::Kind::Release, 0, -149);
    touch(InputEvent::Kind::Move, 1, 240);
    EXPECT_NEAR(content.GetAnchoredPosition().y, before + 20, 1);
    touch(InputEvent::Kind::Release, 1, 240);
}

TEST_F(WidgetsTest, ARowInsideAColumnLeavesUprightDragsToIt) {
    Open(
        R"(<Node fill="0"><ScrollView name="Column" size="300 300" content="Content"><Node name="Content" anchor="top wide" size="0 1000">
        <ScrollView name="Row" anchor="top" size="300 100" content="Cells" horizontal="1" vertical="0"><Node name="Cells" anchor="left tall" size="900 0"/></ScrollView>
    </Node></ScrollView></Node>)");
    const Rect& column = *At("Column/Content").GetRect();
    const Rect& row = *At("Column/Content/Row/Cells").GetRect();
    // Mostly sideways, so the row takes the whole drag and the 5 units upward do not reach the
    // column.
    Drag("Column/Content/Row", {-80, 5});
    EXPECT_LT(row.GetAnchoredPosition().x, -40);
    EXPECT_EQ(column.GetAnchoredPosition().y, 0);
    // Mostly upright, so the row, which scrolls only sideways, leaves the drag to the column
    // although it began on the row.
    Drag("Column/Content/Row", {5, 80});
    EXPECT_GT(column.GetAnchoredPosition().y, 40);
}

TEST_F(WidgetsTest, AListGlidesOnAndComesBackFromBeyondItsEnds) {
    Open(R"(<Node fill="0"><ScrollView name="List" size="300 300" content="Content">
        <Node name="Content" anchor="top wide" size="0 1000"/>
    </ScrollView></Node>)");
    Rect& content = *At("List/Content").GetRect();
    Drag("List", {0, 100});
    const float released = content.GetAnchoredPosition().y;
    // No finger is down now, so the further 20 units can only come from the speed at the release.
    RunSeconds(0.5);
    EXPECT_GT(content.GetAnchoredPosition().y, released + 20);
    Drag("List", {0, -140});
    RunSeconds(0.2);
    // With false the finger stays down, so the content can be looked at while it is held beyond
    // its start. It cannot spring back before the Release below.
    Drag("List", {0, -140}, false);
    EXPECT_LT(content.GetAnchoredPosition().y, -20);
    EXPECT_GT(content.GetAnchoredPosition().y, -140) << "beyond the end it follows less than the finger";
    Release(MiddleOf("List"));
    RunSeconds(2);
    // The content must come to rest exactly at its start, not just near it.
    EXPECT_EQ(content.GetAnchoredPosition().y, 0);
    Get<ScrollView>("List").SetPlace({0, 0});
    // 1000 units of content in a view of 300 leave 700 to scroll, and place 0 is the far end.
    EXPECT_EQ(content.GetAnchoredPosition().y, 700);
}

TEST_F(WidgetsTest, AListThatWasJustFilledCanBeShownFromItsEnd) {
    Open(
        R"(<Node fill="0"><ScrollView name="List" size="300 300" content="Content"><Node name="Content" anchor="top wide">
        <VerticalGroup/><SizeFitter/><Node name="Line" size="300 100"/></Node></ScrollView></Node>)");
    // Nine copies and the original make ten lines of 100, so 1000 units of content once it is laid
    // out, and 700 to scroll.
    for (int i = 0; i < 9; ++i) At("List/Content/Line").Copy(&At("List/Content"));
    // Asked for before a frame has run, when the new lines may not have been measured yet. The
    // place must still fit the full height afterwards.
    Get<ScrollView>("List").SetPlace({0, 0});
    RunFrame();
    EXPECT_EQ(At("List/Content").GetRect()->GetAnchoredPosition().y, 700);
}

TEST_F(WidgetsTest, WhatIsOutsideTheListCannotBePressed) {
    // The button hangs 320 units below the top of a view only 300 high, so its middle is cut off
    // from sight.
    Open(R"(<Node fill="0"><ScrollView name="List" size="300 300" content="Content">
        <Node name="Content" anchor="top wide" size="0 1000"><Button name="Below" anchor="top" at="0 -320" size="300 100"/></Node>
    </ScrollView></Node>)");
    EXPECT_TRUE(Pointers::HitsAt(MiddleOf("List/Content/Below")).empty());
}

TEST_F(WidgetsTest, OneToggleOfAGroupIsOnAndEventsComeOnlyWithChanges) {
    Open(R"(<Node name="Page" fill="0"><ToggleGroup/>
        <Toggle name="A" size="90 90" at="-100 0" group="." on="1" mark="MarkA"><Image name="MarkA" size="50 50"/></Toggle>
        <Toggle name="B" size="90 90" at="100 0" group="." mark="MarkB"><Image name="MarkB" size="50 50"/></Toggle>
    </Node>)");
    std::string events;
    // A capital stands for switched on and a small letter for switched off, so the string shows
    // who changed and in which order.
    Get<Toggle>("A").onValueChanged.Add([&](bool on) { events += on ? "A" : "a"; });
    Get<Toggle>("B").onValueChanged.Add([&](bool on) { events += on ? "B" : "b"; });
    EXPECT_TRUE(IsShown("A/MarkA"));
    EXPECT_FALSE(IsShown("B/MarkB"));
    Press("B");
    // The old toggle goes off before the new one goes on, so a listener never hears of two that
    // are on.
    EXPECT_EQ(events, "aB");
    EXPECT_FALSE(IsShown("A/MarkA"));
    // Pressing the toggle that is already on does not switch it off, as the group would be left
    // with none.
    Press("B");
    Get<Toggle>("B").SetOn(true);
    EXPECT_EQ(events, "aB") << "nothing changed";
    // Silence covers the whole group: B goes off as well, and its callback is not called either.
    Get<Toggle>("A").SetOnSilently(true);
    EXPECT_EQ(events, "aB");
    EXPECT_FALSE(Get<Toggle>("B").IsOn());
    EXPECT_EQ(At("").Get<ToggleGroup>()->GetActive(), &Get<Toggle>("A"));
    At("").Show(false);
    // The page is hidden here, and the group must still switch A off.
    Get<Toggle>("B").SetOn(true);
    EXPECT_FALSE(Get<Toggle>("A").IsOn()) << "pages are filled before they are shown";
    events.clear();
    // B is on, so its copy arrives switched on in the same group and B has to give way.
    EXPECT_TRUE(At("B").Copy(&At(""))->Get<Toggle>()->IsOn());
    EXPECT_EQ(events, "b") << "a copy takes over, and its original hears of it";
}

TEST_F(WidgetsTest, ASliderFollowsTheFinger) {
    Open(
        R"(<Node fill="0"><Slider name="S" size="220 40" min="1" max="11" whole="1" value="4" handle="Knob"><Image name="Knob" size="20 40"/></Slider></Node>)");
    std::vector<float> values;
    Get<Slider>("S").onValueChanged.Add([&](float value) { values.push_back(value); });
    // The knob's 20 units leave 200 of the 220 for its middle, from -100 to 100. Value 4 lies 0.3
    // of the way from 1 to 11, which puts the knob at -40.
    EXPECT_NEAR(At("S/Knob").GetRect()->GetWorldArea().Center().x, -100 + 200 * 0.3f, 0.01f);
    Drag("S", {41, 0});
    ASSERT_FALSE(values.empty());
    // The press in the middle is halfway, which gives 1 + 5 = 6. At 41 it is 141 / 200 of the way,
    // so 8.05, rounded to 8.
    EXPECT_EQ(values.front(), 6);
    EXPECT_EQ(values.back(), 8);
    const std::size_t count = values.size();
    // The slider already stands at 8, so this reports nothing, and the next call changes the value
    // without a word.
    Get<Slider>("S").SetValue(8);
    Get<Slider>("S").SetValueSilently(2);
    EXPECT_EQ(values.size(), count);
    // The value is 2 after the silent change, so the new minimum lifts it to 5, and that is
    // reported.
    Get<Slider>("S").SetMin(5);
    EXPECT_EQ(values.back(), 5) << "the old value lies outside the new range";
}

TEST_F(WidgetsTest, TypingEndsWithReturnOrWhenSomethingElseIsPressed) {
    Open(R"(<Node fill="0">
        <InputField name="Name" size="300 60" at="0 200" limit="4" label="Label" hint="Hint"><Text name="Label" fill="0"/><Text name="Hint" fill="0" text="name"/></InputField>
        <InputField name="Secret" size="300 60" content="Password" label="Shown"><Text name="Shown" fill="0"/></InputField>
        <Button name="Other" size="300 60" at="0 -200"/>
    </Node>)");
    std::vector<std::string> ends;
    for (const char* name : {"Name", "Secret"})
        Get<InputField>(name).onEndEdit.Add([&](std::string text) { ends.push_back(text); });
    // No field has been pressed yet, so these letters must go nowhere.
    Type("lost");
    Press("Name");
    EXPECT_FALSE(IsShown("Name/Hint"));
    Type("龙ab");
    // The caret moves in front of b, so Backspace removes the a and leaves 龙b. Then c and d go in
    // between and reach the limit of 4. The line break, e and f are dropped. The limit counts
    // characters, as 龙 alone takes three bytes in UTF-8.
    PressKey("Left");
    PressKey("Backspace");
    Type("cd\nef");
    EXPECT_EQ(Read("Name"), "龙cdb") << "four characters, no line break";
    EXPECT_TRUE(ends.empty());
    PressKey("Return");
    EXPECT_EQ(ends, (std::vector<std::string>{"龙cdb"}));
    // Return has ended the typing, so this x is lost, and pressing Secret does not report the end
    // of Name a second time.
    Type("x");
    Press("Secret");
    Type("pass");
    // The label shows a dot for each letter, while onEndEdit below hands over the real text.
    EXPECT_EQ(Read("Secret"), "••••");
    Press("Other");
    EXPECT_EQ(ends.back(), "pass");
    EXPECT_EQ(ends.size(), 2u);
}

TEST_F(WidgetsTest, ALineLongerThanItsFieldFollowsTheCaret) {
    Open(
        R"(<Node fill="0"><InputField name="Code" size="120 60" label="L"><Text name="L" fill="10"/></InputField></Node>)");
    const Text& label = Get<Text>("Code/L");
    Press("Code");
    Type("abcdefghijklmnopqrstuvwxyz");
    // The label is given only a stretch of the line that fits, here the one with the caret behind
    // z. Home then has to bring the stretch that begins with a.
    EXPECT_TRUE(label.IsComplete() && label.GetText().ends_with("z")) << label.GetText();
    PressKey("Home");
    EXPECT_TRUE(label.IsComplete() && label.GetText().starts_with("a")) << label.GetText();
    PressKey("End");
    // 23 of the 26 letters go, and the three left fit, so label and field hold the same text
    // again.
    for (int i = 0; i < 23; ++i) PressKey("Backspace");
    EXPECT_EQ(label.GetText(), "abc");
    EXPECT_EQ(Get<InputField>("Code").GetText(), "abc");
}

TEST_F(WidgetsTest, SwitchedOffNothingTakesInputAndNoButtonStaysDown) {
    Open(R"(<Node fill="0"><Button name="A" size="200 80"/></Node>)");
    int clicks = 0;
    Get<Button>("A").onClick.Add([&] { ++clicks; });
    const Vec2 point = MiddleOf("A");
    Hold("A");
    EXPECT_LT(At("A").GetLocalScale().x, 1);
    EXPECT_TRUE(Pointers::IsOverPage());
    // The button must come back up within this call, as no frame runs before the check.
    Pointers::SetEnabled(false);
    EXPECT_EQ(At("A").GetLocalScale().x, 1);
    // The press began while input was on, but its release comes while it is off, so it must not
    // click later either.
    Release(point);
    Window::Push({.kind = InputEvent::Kind::Press, .position = point});
    RunFrame();
    EXPECT_EQ(Pointers::GetTouches().size(), 1u) << "the world behind may still ask";
    // Lifted before input is switched on again, so that no half-finished press is carried over.
    Release(point);
    Pointers::SetEnabled(true);
    EXPECT_EQ(clicks, 0);
    Press("A");
    EXPECT_EQ(clicks, 1);
}

// Whatever a callback does to its own widget must be safe.
TEST_F(WidgetsTest, CallbacksMayDestroyHideAndMoveTheirOwnWidget) {
    // Each way removes or moves the button while its own click is still being handled: destroyed,
    // destroyed with its page, hidden, or put under another parent.
    for (int way = 0; way < 4; ++way) {
        Node& root = Open(
            R"(<Node fill="0"><Button name="A" size="200 80"><Text name="T" fill="0" text="x"/></Button><Node name="Other"/></Node>)");
        Node& a = At("A");
        a.Get<Button>()->onClick.Add([&, way] {
            if (way == 0) a.Destroy();
            if (way == 1) root.Destroy();
            if (way == 2) a.Show(false);
            if (way == 3) a.SetParent(&At("Other"));
        });
        // This tween is still to end when the page is played with. In way 3 its own end callback
        // destroys the page that holds its target.
        Tween::Scale(a, Vec3(2), 0.05).Then([&, way] {
            if (way == 3) root.Destroy();
        });
        Press("A");
        RunFrames(6);
        // Ways 1 and 3 have destroyed the page already.
        if (page) page->Destroy();
    }
    RunFrame();
    EXPECT_TRUE(Scenes::GetRoots().empty());
}

TEST_F(WidgetsTest, TweensRunOnRealTimeAndEndWithTheirTarget) {
    Open(R"(<Node fill="0"><Image name="A" size="10 10"/></Node>)");
    // Game time stands still from here on, so whatever moves below runs on real time.
    Clock::SetScale(0);
    Rect& rect = *At("A").GetRect();
    int ends = 0;
    // Half a second of waiting and half a second of moving: still at 0 after 0.5 s, at 50 after
    // 0.75 s, and at 100 after 1.05 s.
    Tween::Move(rect, {100, 0}, 0.5).Ease(EaseKind::Linear).Delay(0.5).Named("in").Then([&] { ++ends; });
    RunSeconds(0.5);
    EXPECT_LT(rect.GetAnchoredPosition().x, 5);
    RunSeconds(0.25);
    EXPECT_NEAR(rect.GetAnchoredPosition().x, 50, 5);
    RunSeconds(0.3);
    EXPECT_EQ(rect.GetAnchoredPosition().x, 100);
    EXPECT_EQ(ends, 1);
    // Finds the finished tween by its name and puts the target back to where it began.
    EXPECT_TRUE(Tween::Restart(rect, "in"));
    EXPECT_EQ(rect.GetAnchoredPosition().x, 0);
    // Stops the restarted move, which would otherwise run on beside the tweens below.
    Tween::StopAll(rect);
    // Two full turns in a second make 90 degrees in 0.125 s. Taken as the shortest way to 720
    // there would be no turn at all.
    Tween::Rotate(At("A"), {0, 0, 720}, 1).Ease(EaseKind::Linear);
    RunSeconds(0.125);
    EXPECT_NEAR(At("A").GetLocalEuler().z, 90, 15);
    // Two loops there and back take 0.2 s and end at the scale they started from.
    Tween::Scale(At("A"), Vec3(2), 0.1).Loops(2, LoopKind::Yoyo);
    RunSeconds(0.3);
    EXPECT_EQ(At("A").GetLocalScale().x, 1);
    Tween::Fade(Get<Image>("A"), 0, 0.1).Then([&] { ++ends; });
    // The target goes before the fade is over, so its end callback must not run and ends stays at
    // 1.
    At("A").Destroy();
    RunSeconds(0.2);
    EXPECT_EQ(ends, 1);
}

TEST(Ease, TheCircularOnesFollowAQuarterCircle) {
    // At 0.6 the circle gives sqrt(1 - 0.36) = 0.8, so the curve has risen by 0.2. OutCirc at 0.4
    // is the same curve mirrored, hence 0.8. InOutCirc squeezes the first into half the time and
    // height, so 0.3 gives 0.1.
    EXPECT_FLOAT_EQ(Tween::Curve(EaseKind::InCirc, 0.6f), 0.2f);
    EXPECT_FLOAT_EQ(Tween::Curve(EaseKind::OutCirc, 0.4f), 0.8f);
    EXPECT_FLOAT_EQ(Tween::Curve(EaseKind::InOutCirc, 0.3f), 0.1f);
    EXPECT_FLOAT_EQ(Tween::Curve(EaseKind::InOutCirc, 1), 1);
}
