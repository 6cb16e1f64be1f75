/*
 * Checks the calls that components get as trees are shown, hidden, changed and destroyed, and with
 * them lookup, placement, timed calls and the stepping of frames. Recorder writes each hook into
 * the shared text steps, so a test compares the order and number of calls in one string, and its
 * react function lets a test interfere at a chosen moment. Tests drive time themselves, through
 * RunFrame and RunSeconds or by moving now and calling RunPassedTime.
 */
#include "engine/scene/Node.h"

#include <thread>

#include "tests/engine/Harness.h"

namespace {
std::string steps;  // what the components did, in order

class Recorder : public Component {
public:
    std::function<void(const char*)> react;
    void Note(const char* what) {
        steps += GetNode().GetName() + what + " ";
        // Comes last, because react may destroy this component; nothing of it is touched
        // afterwards.
        if (react) react(what);
    }
    void Created() override { Note(".created"); }
    void Enabled() override { Note(".enabled"); }
    void Started() override { Note(".started"); }
    void Frame() override { Note(".frame"); }
    void Disabled() override { Note(".disabled"); }
    void Destroyed() override { Note(".destroyed"); }
    Routine Step() {
        co_await NextFrame();
        Note(".step");
        // A second wait leaves the routine alive after its note, so a change made there meets a
        // routine that still has something to end.
        co_await NextFrame();
    }
};
// Not a component itself. In Widget it lies behind the Component part, so a lookup by this class
// must adjust the pointer; reading 7 from number shows that it did.
class Named {
public:
    virtual ~Named() = default;
    int number = 7;
};
class Widget : public Component, public Named {};
class Button : public Widget {};

class NodeTest : public EngineTest {
protected:
    NodeTest() { steps.clear(); }
    Recorder* Add(const char* name, Node* parent = nullptr) { return Node::Create(name, parent)->Add<Recorder>(); }
};
}  // namespace

TEST_F(NodeTest, HooksFollowTheNode) {
    Node* root = Node::Create("root");
    root->Show(false);
    Recorder* a = Add("a", root);
    Add("b", &a->GetNode());
    // Below a hidden root nothing is called yet, not even Created.
    EXPECT_EQ(steps, "");
    root->Show(true);
    EXPECT_EQ(steps, "a.created a.enabled b.created b.enabled ");
    steps.clear();
    RunFrame();
    EXPECT_EQ(steps, "a.started b.started a.frame b.frame ");
    steps.clear();
    a->SetEnabled(false);
    RunFrame();
    EXPECT_EQ(steps, "a.disabled b.frame ");
    steps.clear();
    root->Show(false);
    RunFrame();
    root->Show(true);
    // The component a was switched off by itself, so showing the root wakes b alone. Created and
    // Started do not come a second time.
    EXPECT_EQ(steps, "b.disabled b.enabled ");
    steps.clear();
    Ref<Node> handle = root;
    root->Destroy();
    EXPECT_FALSE(handle);
    // No a.disabled here: it had that call when it was switched off.
    EXPECT_EQ(steps, "b.disabled a.destroyed b.destroyed ");
}

// Whatever a hook, timed call or routine does to its own tree, the rest goes on and nothing is called that is gone.
TEST_F(NodeTest, CallsMayChangeTheirOwnTree) {
    // Eight moments times eight changes give 64 trees. The timer and the step are no hooks; they
    // reach react through Note like the others.
    const char* hooks[] = {".created", ".enabled", ".started", ".frame", ".timer", ".step", ".disabled", ".destroyed"};
    std::function<void(Recorder&)> changes[] = {
        [](Recorder& self) { self.GetNode().GetParent()->Destroy(); },
        [](Recorder& self) { self.GetNode().Destroy(); },
        [](Recorder& self) { self.Destroy(); },
        [](Recorder& self) { self.GetNode().GetParent()->Show(false); },
        [](Recorder& self) { self.GetNode().SetParent(nullptr); },
        [](Recorder& self) { self.GetNode().GetParent()->DestroyChildren(); },
        [](Recorder& self) { self.GetNode().Add<Recorder>(); },
        [](Recorder& self) { self.GetNode().Copy(self.GetNode().GetParent()); },
    };
    for (const char* hook : hooks)
        for (auto& change : changes) {
            Node* root = Node::Create("root");
            root->Show(false);
            Recorder* first = Add("first", root);
            Recorder* middle = Add("middle", root);
            Recorder* last = Add("last", root);
            Ref<Node> top = root;
            Ref<Node> others[] = {first->GetNode(), last->GetNode()};
            // The flag lets the change happen once in a tree, though a hook such as Frame comes
            // again.
            middle->react = [&, done = false](const char* what) mutable {
                if (std::string(what) == hook && !std::exchange(done, true)) change(*middle);
            };
            Ref<Recorder> self = middle;
            root->Show(true);
            if (self) self->After(0, [=] { self->Note(".timer"); });
            // The change may already have removed or hidden the component, and a routine on a
            // hidden node is refused with a warning.
            if (self && self->GetNode().IsActive()) self->Step();
            RunFrames(2);
            if (top) top->Show(false);
            RunFrame();
            // The rule that must hold after any of the changes: a surviving node is active exactly
            // when it is shown and its parent, if it has one, is active.
            for (Ref<Node>& other : others)
                if (other)
                    EXPECT_EQ(other->IsActive(),
                              other->IsShown() && (!other->GetParent() || other->GetParent()->IsActive()));
            for (int round = 0; round < 2; ++round)  // a hook of the end may have saved one
                for (Node* each : Scenes::GetRoots()) each->Destroy();
            RunFrame();
            EXPECT_TRUE(Scenes::GetRoots().empty());
        }
}

TEST_F(NodeTest, ErrorEndsOnlyItsOwnCall) {
    Add("a")->react = [](const char* what) {
        if (std::string(what) == ".frame") throw Error("broken");
    };
    Add("b");
    RunFrame();
    EXPECT_TRUE(TookException("Recorder::Frame: broken"));
    // The throwing component was added first, so b.frame shows that the round of calls went on
    // after the error.
    EXPECT_NE(steps.find("b.frame"), steps.npos);
}

TEST_F(NodeTest, ComponentsAreFoundByClassAndInterface) {
    Node* root = Node::Create("root");
    Node* hidden = Node::Create("hidden", root);
    hidden->Show(false);
    Widget* widget = hidden->Add<Widget>();
    Button* button = Node::Create("button", root)->Add<Button>();
    // By default the search enters hidden nodes and meets the widget first. With false it passes
    // them over and gives the button.
    EXPECT_EQ(root->GetBelow<Named>(), widget);
    EXPECT_EQ(root->GetBelow<Named>(false)->number, 7);
    EXPECT_EQ(root->GetBelow<Named>(false), button);
    EXPECT_EQ(root->GetAllBelow<Widget>(), (std::vector<Widget*>{widget, button}));
    EXPECT_EQ(hidden->Get<Button>(), nullptr);
    button->Destroy();
    EXPECT_EQ(root->GetBelow<Button>(), nullptr);
    EXPECT_EQ(button->GetNode().Get<Named>(), nullptr);
}

TEST_F(NodeTest, PathsTakeExactNames) {
    Node* root = Node::Create("root");
    Node* first = Node::Create("Title [old] ", root);
    Node* second = Node::Create("Title [old] ", root);
    Node* text = Node::Create("Text", second);
    text->Show(false);
    EXPECT_EQ(root->Find("Title [old] "), first);
    // Both namesakes match the first part, but only the second has a Text. The search must go on
    // to it instead of giving up at the first.
    EXPECT_EQ(root->Find("Title [old] /Text"), text);
    EXPECT_EQ(root->Find("Title [old]/Text"), nullptr);
    EXPECT_EQ(Scenes::Find("root/Title [old] /Text"), text);
}

TEST_F(NodeTest, PlacesFollowTheirParents) {
    auto near = [](Vec3 a, Vec3 b) { return glm::length(a - b) < 1e-3f; };
    Node* parent = Node::Create("parent");
    Node* child = Node::Create("child", parent);
    child->SetLocalPosition({0, 0, 2});
    parent->SetLocalEuler({0, 90, 0});
    parent->SetPosition({1, 0, 0});
    EXPECT_TRUE(near(child->GetPosition(), {3, 0, 0}));  // left-handed: a quarter turn leads forward to the right
    EXPECT_TRUE(near(child->GetForward(), {1, 0, 0}));
    std::uint32_t version = child->GetPlaceVersion();
    // The child's place is the parent's 1 plus its own 2 times the scale: 1 + 2 * 2 = 5. Its
    // version changes too, though nothing was set on the child itself.
    parent->SetLocalScale(2);
    EXPECT_NE(child->GetPlaceVersion(), version);
    EXPECT_TRUE(near(child->GetPosition(), {5, 0, 0}));
    // Leaving the parent keeps the place in the world, so the scale of 2 moves into the child's
    // own.
    child->SetParent(nullptr);
    EXPECT_TRUE(near(child->GetPosition(), {5, 0, 0}));
    EXPECT_TRUE(near(child->GetLocalScale(), Vec3(2)));
    child->SetForward({0, 1, 1});
    // Looking up by 45 degrees is a turn of -45 about x, which is given as 315.
    EXPECT_TRUE(near(child->GetEuler(), {315, 0, 0}));
    // At 90 degrees about x the other two turns share one axis and many pairs describe the same
    // pose; the answer must still be the one with 0 for the last.
    for (Vec3 angles : {Vec3(10, 20, 30), Vec3(350, 200, 100), Vec3(90, 40, 0)}) {
        child->SetLocalEuler(angles);
        EXPECT_TRUE(near(child->GetLocalEuler(), angles)) << angles.x;
    }
    // A scale of zero has no inverse, so the place relative to this parent cannot be found by
    // dividing.
    parent->SetLocalScale(0);
    child->SetParent(parent);
    EXPECT_FALSE(std::isnan(child->GetPosition().x));
}

TEST_F(NodeTest, TimedCallsRunOnGameTime) {
    Recorder* a = Add("a");
    std::string calls;
    a->After(1, [&] { calls += "one "; });
    a->After(0.5, [&] {
        calls += "half ";
        // A delay of 0 asked for from inside a timed call waits for the next frame, and so cannot
        // keep one frame busy forever.
        a->After(0, [&] { calls += "next "; });
    });
    RunSeconds(0.5);
    EXPECT_EQ(calls, "half ");
    RunFrame();
    EXPECT_EQ(calls, "half next ");
    // Five seconds pass with game time standing still, so the call due at 1 does not come. It
    // comes later although the node is hidden by then.
    Clock::SetScale(0);
    RunSeconds(5);
    Clock::SetScale(1);
    a->GetNode().Show(false);
    RunSeconds(0.5);
    EXPECT_EQ(calls, "half next one ");
    a->After(1, [&] { calls += "cancelled "; });
    // Cancelled before it is due, together with the call above it.
    a->After(1, [&] { a->CancelTimers(); });
    a->CancelTimers();
    // Both calls fall due together; the first destroys the node, and the second must then be
    // dropped.
    a->After(1, [&] { a->GetNode().Destroy(); });
    a->After(1, [&] { calls += "gone "; });
    RunSeconds(2);
    EXPECT_EQ(calls, "half next one ");
}

TEST_F(NodeTest, OtherThreadsPostToTheNextFrame) {
    Add("a");
    steps.clear();
    std::thread([] { FrameLoop::Post([] { steps += "posted "; }); }).join();
    RunFrame();
    EXPECT_EQ(steps, "posted a.started a.frame ");
}

TEST_F(NodeTest, SleepOfTheDeviceIsNotPlayed) {
    FrameLoop::RunPassedTime();
    now += 0.02;
    FrameLoop::RunPassedTime();
    EXPECT_NEAR(Clock::Game(), 0.02, 1e-9);
    now += 0.1;
    FrameLoop::RunPassedTime();
    EXPECT_NEAR(Clock::Game(), 0.12, 1e-9);
    // Game time stood at 0.12, so eight hours may add less than 0.38 seconds.
    now += 8 * 3600;
    FrameLoop::RunPassedTime();
    EXPECT_LT(Clock::Game(), 0.5);
}

TEST_F(NodeTest, HoweverSlowItIsDrawnTheGameRunsSixtyFramesASecondAndOnlyTheLastOfEachGoIsDrawn) {
    class Counter : public Component {
    public:
        int frames = 0, lastOfAGo = 0;
        void Frame() override {
            ++frames;
            lastOfAGo += FrameLoop::IsWorthDrawing();
        }
    };
    // At 10 pictures a second each go has to run 60 / 10 = 6 frames, of which one is worth
    // drawing. The second ends with 60 frames and 10 drawn.
    for (const int pictures : {60, 30, 12, 10}) {
        SCOPED_TRACE(pictures);
        // Uses up the time passed so far before the counter exists, so that it counts its own
        // second alone.
        FrameLoop::RunPassedTime();
        Counter& counter = *Node::Create("counter")->Add<Counter>();
        for (int picture = 0; picture < pictures; ++picture) {
            now += 1.0 / pictures;
            FrameLoop::RunPassedTime();
        }
        EXPECT_EQ(counter.frames, 60);
        EXPECT_EQ(counter.lastOfAGo, pictures);
    }
}

TEST_F(NodeTest, AStallCatchesUpFiveFixedSteps) {
    class Counter : public Component {
    public:
        int steps = 0;
        void FixedStep() override { ++steps; }
    };
    Counter* counter = Node::Create("a")->Add<Counter>();
    RunFrame(2);
    EXPECT_EQ(counter->steps, 5);
    // Fixed steps go on while game time stands: 5 + 60 = 65. The rest of the two-second stall is
    // dropped, or more would follow here.
    Clock::SetScale(0);
    RunSeconds(1);
    EXPECT_NEAR(counter->steps, 65, 1);
}
