/*
 * Keeps coroutines of components suspended and resumes them when their waits are over. A waiting
 * routine lies in the list of its wait's phase; Routines::Run asks the waits of one phase and
 * resumes those that are done, and a routine that ends hands its waiters to the same loop. Each
 * routine has a shared state, known to its component, its handles and its partners in waiting,
 * while the coroutine's own memory is freed separately by FreeEnded. That must run while no
 * routine is executing, since only a suspended coroutine may be destroyed.
 */
#include "engine/scene/Routine.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Updates.h"

struct Routine::State {
    std::coroutine_handle<> handle;  // empty once its memory is freed
    Component* owner = nullptr;      // empty once it ended
    std::shared_ptr<Wait> wait;
    std::int64_t waitingSince = 0;
    // This and `outers` own each other in a circle, which Stop or final_suspend has to break.
    std::shared_ptr<State> inner;                // the routine it waits for
    std::vector<std::shared_ptr<State>> outers;  // those that wait for it
    bool ended = false, failed = false;
};
using State = std::shared_ptr<Routine::State>;

namespace {
struct RoutineState {
    std::vector<State> waiting[3];
    std::vector<State> toFree;  // ended ones; their memory may still be in use by the call that ended them
    std::vector<State> toResume;
    std::int64_t fixedSteps = 0;
};
RoutineState& All() {
    static RoutineState* state = new RoutineState;
    return *state;
}

// Fixed steps have a count of their own, since one frame may hold several of them or none.
std::int64_t Moment(Wait::Phase phase) {
    return phase == Wait::Phase::FixedStep ? All().fixedSteps : Clock::FrameCount();
}
}  // namespace

void Routines::Begin(Component& owner, const State& state) {
    state->owner = &owner;
    owner.routines.push_back(state);
}

void Routines::Leave(Routine::State& state) {
    state.ended = true;
    Component* owner = std::exchange(state.owner, nullptr);
    std::erase_if(owner->routines, [&](const State& each) { return each.get() == &state; });
}

// Taken by value, because Leave removes the entry in the owner's list that the caller may have
// passed. Leave also marks the routine as ended before the calls below reach its partners, so
// their way back to this one returns at once. Its entry in a waiting list stays until Run drops
// it.
void Routines::Stop(State state) {
    if (!state || state->ended) return;
    state->failed = true;
    Leave(*state);
    if (std::shared_ptr<Wait> wait = std::move(state->wait)) Guard("wait", [&] { wait->Stopped(); });
    Stop(std::move(state->inner));
    for (State& outer : std::exchange(state->outers, {})) Stop(std::move(outer));
    All().toFree.push_back(std::move(state));
}

// Ends because Leave sets `ended` and removes the routine from this list together. One Stop may
// remove several entries, so no iterator is kept.
void Routines::StopAllOf(Component& owner) {
    while (!owner.routines.empty()) Stop(owner.routines.front());
}

void Routine::Stop() { Routines::Stop(state); }
bool Routine::IsRunning() const { return state && !state->ended; }

void Routines::BeginFixedStep() { ++All().fixedSteps; }

void Routines::FreeEnded() {
    // Locals of a routine may end others as they are destroyed.
    while (!All().toFree.empty()) {
        std::vector<State> ended = std::move(All().toFree);
        All().toFree.clear();
        // The handle is emptied before the destruction, so that no memory is freed twice.
        for (const State& state : ended)
            if (std::coroutine_handle<> handle = std::exchange(state->handle, {})) handle.destroy();
    }
}

void Routines::Run(Wait::Phase phase) {
    std::vector<State>& waiting = All().waiting[int(phase)];
    const std::int64_t now = Moment(phase);
    // The count is taken beforehand: routines resumed here may append new waits, which have to
    // stay for a later run. As that can move the vector's memory, entries are reached by index and
    // copied. A routine that began to wait in frame 7 has 7 >= 7 and is passed over, then asked in
    // frame 8.
    for (std::size_t i = 0, count = waiting.size(); i < count; ++i) {
        State state = waiting[i];
        // Drawing is over once a frame: whoever waits for that since an earlier hook of this frame has his turn.
        if (!state->ended && state->waitingSince >= now && phase != Wait::Phase::EndOfFrame) continue;
        if (!state->ended) {
            bool over = false;
            std::shared_ptr<Wait> wait = state->wait;  // the condition may end its own routine
            if (!Guard("wait", [&] { over = wait->IsOver(); })) Routines::Stop(state);
            if (!over && !state->ended) continue;
        }
        // Emptied instead of erased, which keeps the indices valid until the loop is done.
        waiting[i] = nullptr;
        if (state->ended) continue;
        // A wait that is over must not hear Stopped when the routine is ended later.
        state->wait = nullptr;
        // A routine that ends lets the one that waits for it go on at once.
        All().toResume.push_back(std::move(state));
        // If A waits for B and B ends in resume(), final_suspend puts A on this list and A goes on
        // in the next turn. Long chains thus need no deeper stack.
        while (!All().toResume.empty()) {
            State next = std::move(All().toResume.back());
            All().toResume.pop_back();
            if (!next->ended) next->handle.resume();
        }
    }
    std::erase(waiting, nullptr);
    FreeEnded();
}

// ---- Waits

namespace {
class Condition : public Wait {
public:
    Condition(Phase when, std::function<bool()> condition) : condition(std::move(condition)) { phase = when; }
    // Without a condition it is over when first asked, which Run does no earlier than its phase
    // comes round.
    bool IsOver() override { return !condition || condition(); }

private:
    std::function<bool()> condition;
};
}  // namespace

std::unique_ptr<Wait> NextFrame() { return std::make_unique<Condition>(Wait::Phase::Frame, nullptr); }
std::unique_ptr<Wait> EndOfFrame() { return std::make_unique<Condition>(Wait::Phase::EndOfFrame, nullptr); }
std::unique_ptr<Wait> NextFixedStep() { return std::make_unique<Condition>(Wait::Phase::FixedStep, nullptr); }
std::unique_ptr<Wait> Until(std::function<bool()> condition) {
    return std::make_unique<Condition>(Wait::Phase::Frame, std::move(condition));
}
std::unique_ptr<Wait> Seconds(double gameSeconds) {
    // The end is fixed when the wait is made, not when it is awaited. The tolerance keeps a
    // rounding error of the clock from costing one more frame.
    return Until([end = Clock::Game() + gameSeconds - Clock::tolerance] { return Clock::Game() >= end; });
}
std::unique_ptr<Wait> RealSeconds(double seconds) {
    return Until([end = Clock::Real() + seconds - Clock::tolerance] { return Clock::Real() >= end; });
}

// ---- What the compiler calls

namespace detail {
RoutinePromise::RoutinePromise(Component& owner, std::coroutine_handle<> handle)
    : state(std::make_shared<Routine::State>()) {
    state->handle = handle;
    Routines::Begin(owner, state);
}

bool RoutinePromise::Start::await_ready() const noexcept { return promise.state->owner->GetNode().IsActive(); }

void RoutinePromise::Start::await_suspend(std::coroutine_handle<>) const noexcept {
    // Read before Stop, which clears the owner.
    Component& owner = *promise.state->owner;
    Log::Warning("{0}: a routine of {1} was not started, since its node is hidden", owner.GetNode().GetName(),
                 ReadableName(typeid(owner).name()));
    Routines::Stop(promise.state);
}

void RoutinePromise::unhandled_exception() {
    LogCurrentException("routine");
    // Ends the routines waiting for this one as well. final_suspend still follows and finds it
    // ended.
    Routines::Stop(state);
}

std::suspend_always RoutinePromise::final_suspend() noexcept {
    // Stop has done the rest already, and Leave would find no owner.
    if (state->ended) return {};
    Routines::Leave(*state);
    for (State& outer : std::exchange(state->outers, {})) {
        outer->inner = nullptr;
        All().toResume.push_back(std::move(outer));
    }
    All().toFree.push_back(state);
    return {};
}

void RoutinePromise::Pause::await_suspend(std::coroutine_handle<>) {
    // A routine that was ended while it ran, by itself or by hiding its node, suspends here
    // without entering a list, so nothing resumes it.
    if (promise.state->ended) return;
    promise.state->waitingSince = Moment(wait->phase);
    promise.state->wait = wait;
    All().waiting[int(wait->phase)].push_back(promise.state);
}

RoutinePromise::Nested RoutinePromise::await_transform(const Routine& other) {
    return {*this, Routines::StateOf(other)};
}

bool RoutinePromise::Nested::await_ready() const noexcept {
    // An ended routine must not pass, even if there is nothing to wait for. One whose inner
    // routine failed suspends too, and await_suspend then ends it.
    return !promise.state->ended && (!inner || (inner->ended && !inner->failed));
}

void RoutinePromise::Nested::await_suspend(std::coroutine_handle<>) {
    if (promise.state->ended) return;
    if (inner->ended) return Routines::Stop(promise.state);
    promise.state->inner = inner;
    inner->outers.push_back(promise.state);
}
}  // namespace detail
