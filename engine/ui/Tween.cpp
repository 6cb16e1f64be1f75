/*
 * Moves values from where they are to a goal, a step in each frame. Starting a tween puts a shared
 * state into a list, and the returned handle changes that same state, so chained settings still
 * count and the handle may be dropped. Update steps the running states: once the delay is over,
 * `begin` reads the start value and yields the setter, Show turns the time into a share of the
 * way, and Finish makes the closing call. Ended tweens leave the list unless they are named.
 */
#include "engine/ui/Tween.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

DESCRIBED_ENUM(EaseKind, {{"Linear", 0},
                          {"InSine", 1},
                          {"OutSine", 2},
                          {"InOutSine", 3},
                          {"InQuad", 4},
                          {"OutQuad", 5},
                          {"InOutQuad", 6},
                          {"InCubic", 7},
                          {"OutCubic", 8},
                          {"InOutCubic", 9},
                          {"InBack", 10},
                          {"OutBack", 11},
                          {"InOutBack", 12},
                          {"OutElastic", 13},
                          {"OutBounce", 14},
                          {"InCirc", 15},
                          {"OutCirc", 16},
                          {"InOutCirc", 17}});
DESCRIBED_ENUM(LoopKind, {{"Restart", 0}, {"Yoyo", 1}, {"Incremental", 2}});

struct Tween::State {
    Ref<Object> target, owner;
    std::string id;
    std::function<Setter()> begin;
    Setter set;  // there once the delay is over
    std::function<void()> then;
    double seconds = 0, delay = 0, time = 0;
    int loops = 1;
    EaseKind ease = EaseKind::OutQuad;
    LoopKind loopKind = LoopKind::Restart;
    // `owned` tells an owner that has been destroyed from one that was never given; the reference
    // is empty in both cases.
    bool running = true, owned = false;

    void Show(double passed);
    void Finish();
    bool Step(double by);
};

namespace {
using Tweens = std::vector<std::shared_ptr<Tween::State>>;
Tweens tweens;  // running ones, and named ones that may start again
// Hooks Update into the frame before the program's main part runs; the comma only gives the
// constant a value to hold.
[[maybe_unused]] const bool known = (FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, &Tween::Update), true);

// Dips below 0 before it rises: -0.088 at 0.5, and exactly 1 at 1. Turned around, it overshoots
// the goal by as much.
float Back(float share) { return share * share * (2.70158f * share - 1.70158f); }

// Four pieces of one parabola, each moved so that it meets its neighbour at 1. `top` is the lowest
// point of an arc: the second touches 0.75 at its middle and is back at 0.75 + 7.5625 * (0.5 /
// 2.75)² = 1 at its ends.
float Bounce(float share) {
    constexpr float steep = 7.5625f, part = 1 / 2.75f;
    auto arc = [](float x, float top) { return steep * x * x + top; };
    if (share < part) return arc(share, 0);
    if (share < 2 * part) return arc(share - 1.5f * part, 0.75f);
    if (share < 2.5f * part) return arc(share - 2.25f * part, 0.9375f);
    return arc(share - 2.625f * part, 0.984375f);
}

// A curve that starts slowly, turned around or mirrored at its middle.
template <class F>
float Shape(F in, int way, float x) {
    if (way == 0) return in(x);
    if (way == 1) return 1 - in(1 - x);
    // Both halves meet at 0.5. With a square, 0.25 gives 0.125 and 0.75 gives 0.875.
    return x < 0.5f ? in(2 * x) / 2 : 1 - in(2 - 2 * x) / 2;
}
}  // namespace

float Tween::Curve(EaseKind kind, float x) {
    // Relies on the order of EaseKind: after Linear come groups of In, Out and InOut. InOutCubic
    // is 9, so its number is 8, which is group 2 and way 2. A kind put in between would shift
    // those after it.
    const int number = int(kind) - 1, way = number % 3;
    if (kind == EaseKind::Linear) return x;
    if (kind == EaseKind::OutBounce) return Bounce(x);
    // The ends are cut out because the formula gives about 1.0005 at 1, and the value would stop
    // just beside its goal.
    if (kind == EaseKind::OutElastic)
        return x <= 0 || x >= 1 ? x : std::pow(2.f, -10 * x) * std::sin((x * 10 - 0.75f) * 2.0943951f) + 1;
    // The two single kinds before InCirc break the row of threes, so the way is counted from
    // InCirc here. The maximum keeps the root real if rounding takes t slightly above 1.
    if (kind >= EaseKind::InCirc)
        return Shape([](float t) { return 1 - std::sqrt(std::max(1 - t * t, 0.f)); }, int(kind) - int(EaseKind::InCirc),
                     x);
    switch (number / 3) {
        case 0:
            return Shape([](float t) { return 1 - std::cos(t * 1.5707964f); }, way, x);
        case 1:
            return Shape([](float t) { return t * t; }, way, x);
        case 2:
            return Shape([](float t) { return t * t * t; }, way, x);
        default:
            return Shape(Back, way, x);
    }
}

void Tween::State::Show(double passed) {
    const double rounds = seconds > 0 ? passed / seconds : double(std::max(loops, 1));
    double round = std::floor(rounds), share = rounds - round;
    // The end belongs to the last round, not to the start of another. With 3 loops of 2 seconds, 5
    // seconds are round 2 at 0.5, and 6 seconds are round 2 at 1 instead of round 3 at 0.
    if (loops >= 0 && rounds >= std::max(loops, 1)) {
        round = std::max(loops, 1) - 1;
        share = 1;
    }
    // Odd rounds run back, so a yoyo of two loops ends where it began.
    if (loopKind == LoopKind::Yoyo && std::fmod(round, 2) >= 1) share = 1 - share;
    float at = Curve(ease, float(share));
    // Each round starts where the one before ended: round 2 runs from 2 to 3 times the way.
    if (loopKind == LoopKind::Incremental) at += float(round);
    if (set) set(at);
}

// The state is at rest and the call taken out before it is made, so the call may restart this very
// tween and still is not made a second time by itself.
void Tween::State::Finish() {
    running = false;
    const auto call = std::exchange(then, nullptr);
    if (call && (!owned || owner)) call();
}

// Answers whether it goes on.
bool Tween::State::Step(double by) {
    if (!target) return running = false;
    time += by;
    if (time < delay) return true;
    // Read only once: after a Restart the tween runs from the same first value, not from wherever
    // the target is then.
    if (!set && begin) set = begin();
    Show(time - delay);
    if (loops >= 0 && time - delay >= seconds * std::max(loops, 1)) Finish();
    // Not simply false after Finish, since the closing call may have set the tween running again.
    return running;
}

// Callbacks may start and stop tweens, so those that were there are walked in a list of their own.
void Tween::Update() {
    // The copy also keeps each state alive while it is stepped. A tween started by a callback gets
    // its first step in the next Update, and one stopped by a callback is skipped if its turn has
    // not come.
    const Tweens now = tweens;
    for (const auto& tween : now)
        if (tween->running) Guard("tween", [&] { tween->Step(Clock::UnscaledDelta()); });
    std::erase_if(tweens, [](const auto& tween) { return !tween->target || (!tween->running && tween->id.empty()); });
}

Tween Tween::Start(Object& target, double seconds, std::function<Setter()> begin) {
    auto state = std::make_shared<State>();
    state->target = target;
    state->seconds = seconds;
    state->begin = std::move(begin);
    tweens.push_back(state);
    return Tween(state);
}

Tween& Tween::Ease(EaseKind kind) {
    state->ease = kind;
    return *this;
}
Tween& Tween::Delay(double seconds) {
    state->delay = seconds;
    return *this;
}
Tween& Tween::Loops(int count, LoopKind kind) {
    state->loops = count;
    state->loopKind = kind;
    return *this;
}
Tween& Tween::Then(std::function<void()> call) {
    state->then = std::move(call);
    return *this;
}
// If the owner is gone by the end, the call is left out, but the tween itself still runs its
// course.
Tween& Tween::Then(Ref<Object> owner, std::function<void()> call) {
    state->owner = owner;
    state->owned = true;
    return Then(std::move(call));
}
Tween& Tween::Named(std::string id) {
    state->id = std::move(id);
    return *this;
}

bool Tween::IsRunning() const { return state->running && state->target; }

void Tween::Stop(bool atEnd) {
    if (!IsRunning()) return;
    state->running = false;
    if (!atEnd) return;
    // During the delay there is no setter yet, so it is fetched now; otherwise the target would
    // not jump to the end.
    if (!state->set && state->begin) state->set = state->begin();
    state->Show(state->seconds * std::max(state->loops, 1));
    state->Finish();
}

void Tween::StopAll(Object& target, bool atEnd) {
    Tweens own;  // what their ends start is not stopped
    std::ranges::copy_if(tweens, std::back_inserter(own), [&](const auto& tween) { return tween->target == &target; });
    for (const auto& tween : own) Tween(tween).Stop(atEnd);
}

bool Tween::Restart(Object& target, std::string_view id) {
    for (const auto& tween : tweens) {
        if (tween->target != &target || tween->id != id) continue;
        // The delay runs again as well, though a tween that has already begun shows its first
        // value at once. The closing call is not renewed once it has been made. False means that
        // no such tween is kept and a new one is needed.
        tween->time = 0;
        tween->running = true;
        if (tween->set) tween->Show(0);
        return true;
    }
    return false;
}

// From the present value of a property to the goal.
template <class T, class V, class Get, class Set>
Tween Tween::To(T& target, V goal, double seconds, Get get, Set set) {
    // The bare reference to the target holds because Step checks that the target is still there
    // before it calls either function. `start` is read when the inner function is made, after the
    // delay. The share may leave 0 to 1: from 10 to 30, a share of 1.1 sets 32.
    return Start(target, seconds, [=, &target]() -> Setter {
        return [=, &target, start = V(std::invoke(get, target))](float share) {
            std::invoke(set, target, V(start + (goal - start) * share));
        };
    });
}

Tween Tween::Move(Rect& rect, Vec2 goal, double seconds) {
    return To(rect, goal, seconds, &Rect::GetAnchoredPosition, &Rect::SetAnchoredPosition);
}
Tween Tween::MoveY(Rect& rect, float goal, double seconds) {
    return To(
        rect, goal, seconds, [](const Rect& r) { return r.GetAnchoredPosition().y; },
        [](Rect& r, float y) {
            // x is read afresh each time, so something else may move the rectangle sideways
            // meanwhile.
            r.SetAnchoredPosition({r.GetAnchoredPosition().x, y});
        });
}
Tween Tween::Resize(Rect& rect, Vec2 goal, double seconds) {
    return To(rect, goal, seconds, &Rect::GetSize, &Rect::SetSize);
}
Tween Tween::MoveTo(Node& node, Vec3 goal, double seconds) {
    return To(node, goal, seconds, &Node::GetPosition, &Node::SetPosition);
}
Tween Tween::Jump(Node& node, Vec3 goal, float height, int jumps, double seconds) {
    return Start(node, seconds, [=, &node]() -> Setter {
        return [=, &node, start = node.GetPosition()](float share) {
            // Each jump is a parabola with its peak at the middle: with two jumps, a share of 0.25
            // is half of the first, at 4 * 0.5 * 0.5 = the full height. At share 1 the arc is back
            // at 0, so it lands on the goal.
            const float part = share * float(std::max(jumps, 1)), at = part - std::floor(part);
            node.SetPosition(start + (goal - start) * share + Vec3(0, 4 * height * at * (1 - at), 0));
        };
    });
}
Tween Tween::Rotate(Node& node, Vec3 goal, double seconds) {
    return To(node, goal, seconds, &Node::GetLocalEuler, &Node::SetLocalEuler);
}
Tween Tween::Scale(Node& node, Vec3 goal, double seconds) {
    return To(node, goal, seconds, &Node::GetLocalScale, [](Node& n, Vec3 scale) { n.SetLocalScale(scale); });
}
Tween Tween::Fade(Graphic& graphic, float goal, double seconds) {
    return To(graphic, goal, seconds, &Graphic::GetAlpha, &Graphic::SetAlpha);
}
Tween Tween::Fade(CanvasGroup& group, float goal, double seconds) {
    return To(group, goal, seconds, &CanvasGroup::alpha, [](CanvasGroup& g, float alpha) { g.alpha = alpha; });
}
Tween Tween::Fill(Image& image, float goal, double seconds) {
    return To(image, goal, seconds, &Image::GetFill, &Image::SetFill);
}
// Nothing is read from the target; it only decides how long the tween lives.
Tween Tween::Value(Object& target, float from, float to, double seconds, std::function<void(float)> set) {
    return Start(target, seconds, [=]() -> Setter { return [=](float share) { set(Lerp(from, to, share)); }; });
}
