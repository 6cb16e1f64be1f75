/*
 * Checks when routines go on, what ends them and when their memory is freed. Actor's routines
 * write words into the shared text steps, and a Trace among a routine's locals adds its own word
 * as the routine's frame is destroyed, so one string shows both progress and cleanup. The tests
 * start a routine, let frames or seconds pass, and compare the text. A word such as \"never\"
 * stands behind a wait that must not be passed.
 */
#include "engine/scene/Routine.h"

#include "engine/scene/Node.h"
#include "tests/engine/Harness.h"

namespace {
std::string steps;
struct Trace {  // tells when the memory of a routine is freed
    const char* name;
    ~Trace() { steps += std::string("~") + name + " "; }
};

class Actor : public Component {
public:
    bool ready = false;
    Routine inner;
    Ref<Node> victim;

    Routine Walk() {
        // Written during the call itself: a routine runs at once up to its first wait.
        steps += "begin ";
        co_await NextFrame();
        steps += "frame ";
        co_await Seconds(0.5);
        steps += "half ";
        co_await Until([this] { return ready; });
        steps += "ready ";
        co_await EndOfFrame();
        steps += "drawn ";
        co_await NextFixedStep();
        steps += "fixed ";
    }
    Routine Pause(std::string name, double seconds) {
        Trace trace{name == "inner" ? "inner" : "other"};
        co_await Seconds(seconds);
        steps += name + " ";
    }
    Routine Nest() {
        Trace trace{"outer"};
        // This one has ended before it is awaited, and the outer must not wait for it forever.
        co_await Empty();
        inner = Pause("inner", 0.5);
        co_await inner;
        steps += "outer ";
    }
    Routine Empty() { co_return; }
    Routine Fail() {
        co_await NextFrame();
        throw Error("no path");
    }
    Routine AwaitFail() {
        co_await Fail();
        steps += "never ";
    }
    // Does something to whoever runs it, then goes on to its next wait and beyond.
    Routine Do(std::function<void()> change) {
        Trace trace{"self"};
        co_await NextFrame();
        change();
        steps += "still ";
        co_await NextFrame();
        steps += "never ";
    }
    // Makes its change during the call, before the caller has a handle to the routine.
    Routine DoAtOnce(std::function<void()> change) {
        Trace trace{"self"};
        change();
        steps += "still ";
        co_await NextFrame();
        steps += "never ";
    }
};

class RoutineTest : public EngineTest {
protected:
    RoutineTest() { steps.clear(); }
    Actor* actor = Node::Create("actor")->Add<Actor>();
};
}  // namespace

TEST_F(RoutineTest, WaitsEndInTheirOwnMoment) {
    Routine walk = actor->Walk();
    EXPECT_EQ(steps, "begin ");
    RunFrame();
    EXPECT_EQ(steps, "begin frame ");
    RunSeconds(0.4);
    EXPECT_EQ(steps, "begin frame ");
    RunSeconds(0.1);
    EXPECT_EQ(steps, "begin frame half ");
    // Of the waits, Seconds alone needs game time; the condition, the end of the frame and the
    // fixed step still come while it stands.
    Clock::SetScale(0);
    actor->ready = true;
    RunFrame();
    // The condition is met and the end of the frame reached within the same frame.
    EXPECT_EQ(steps, "begin frame half ready drawn ");
    RunFrame();
    EXPECT_EQ(steps, "begin frame half ready drawn fixed ");
    EXPECT_FALSE(walk.IsRunning());
}

TEST_F(RoutineTest, NestedOnesGoTogether) {
    struct Case {
        const char* name;
        std::function<void(Routine&)> change;
        std::string expected;
    } cases[] = {
        {"nothing", [](Routine&) {}, "inner ~inner outer ~outer "},
        {"the outer stops", [](Routine& outer) { outer.Stop(); }, "~inner ~outer "},
        {"the inner stops", [&](Routine&) { actor->inner.Stop(); }, "~outer ~inner "},
        {"its owner stops all", [&](Routine&) { actor->StopRoutines(); }, "~inner ~outer "},
        {"its node is hidden", [&](Routine&) { actor->GetNode().Show(false); }, "~inner ~outer "},
    };
    for (Case& c : cases) {
        steps.clear();
        Routine outer = actor->Nest();
        RunFrame();
        EXPECT_TRUE(outer.IsRunning());
        c.change(outer);
        RunSeconds(1);
        std::string got = steps;
        EXPECT_FALSE(outer.IsRunning()) << c.name;
        // Sizes are compared and not the texts, so the two routines may be freed in either order
        // while a missing or doubled word is noticed.
        EXPECT_EQ(got.size(), c.expected.size()) << c.name << ": " << got;
        // The blank in front tells the step \"outer\" from the \"~outer\" of the Trace.
        EXPECT_EQ(got.find("outer ") != got.npos && got.find(" outer ") != got.npos,
                  c.expected.find(" outer ") != got.npos);
        // Undoes the case that hides the node; a routine would not start there.
        actor->GetNode().Show(true);
    }
}

TEST_F(RoutineTest, AnErrorEndsItAndWhatWaitsForIt) {
    Routine waiting = actor->AwaitFail();
    RunFrames(3);
    EXPECT_TRUE(TookException("no path"));
    EXPECT_FALSE(waiting.IsRunning());
    EXPECT_EQ(steps, "");
}

// Whatever a routine does to itself, it goes on to its next wait and no further, and its memory is freed once.
TEST_F(RoutineTest, MayEndItself) {
    using Change = std::function<void(Actor&, Routine&)>;
    Change changes[] = {
        [](Actor&, Routine& self) { self.Stop(); },
        [](Actor& actor, Routine&) { actor.StopRoutines(); },
        [](Actor& actor, Routine&) { actor.Destroy(); },
        [](Actor& actor, Routine&) { actor.GetNode().Destroy(); },
        [](Actor& actor, Routine&) { actor.GetNode().Show(false); },
    };
    for (Change& change : changes) {
        for (bool atOnce : {false, true}) {
            steps.clear();
            Actor* mine = Node::Create("mine")->Add<Actor>();
            Routine self;
            // Holds the handle by reference: Do makes its change a frame later, when the handle
            // has been assigned, while DoAtOnce finds it still empty.
            auto act = [&] { change(*mine, self); };
            self = atOnce ? mine->DoAtOnce(act) : mine->Do(act);
            bool stoppedByHandle = &change == &changes[0];
            if (atOnce && stoppedByHandle) self.Stop();  // its handle was not there yet
            RunFrames(3);
            // One \"~self\" means freed once, and the missing \"never\" means that the next wait
            // was not passed.
            EXPECT_EQ(steps, "still ~self ");
        }
    }
}

TEST_F(RoutineTest, DoesNotStartOnAHiddenNode) {
    actor->GetNode().Show(false);
    // Not even the part before the first wait runs, so steps stays empty; the handle that comes
    // back is simply not running.
    EXPECT_FALSE(actor->Walk().IsRunning());
    EXPECT_TRUE(TookLine(LogKind::Warning, "hidden"));
    EXPECT_EQ(steps, "");
}
