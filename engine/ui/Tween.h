#pragma once
// Changes over time, on a clock that pauses and slow motion leave alone.
//
//     Tween::Move(panel, {0, 200}, 0.3).Ease(EaseKind::OutBack).Delay(0.1).Then(this, [this] { Ready(); });
//
// A tween ends without a sound when its target is destroyed.
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

class CanvasGroup;
class Graphic;
class Image;
class Node;
class Rect;

enum class EaseKind {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    OutElastic,
    OutBounce,
    InCirc,
    OutCirc,
    InOutCirc
};
enum class LoopKind { Restart, Yoyo, Incremental };

class Tween {
public:
    // Each starts from the present value, read when its delay is over.
    static Tween Move(Rect& rect, Vec2 anchoredPosition, double seconds);
    static Tween MoveY(Rect& rect, float anchoredY, double seconds);
    static Tween Resize(Rect& rect, Vec2 size, double seconds);
    static Tween MoveTo(Node& node, Vec3 position, double seconds);  // in the world
    static Tween Jump(Node& node, Vec3 position, float height, int jumps, double seconds);
    static Tween Rotate(Node& node, Vec3 localEuler, double seconds);  // through every full turn
    static Tween Scale(Node& node, Vec3 scale, double seconds);
    static Tween Fade(Graphic& graphic, float alpha, double seconds);
    static Tween Fade(CanvasGroup& group, float alpha, double seconds);
    static Tween Fill(Image& image, float share, double seconds);
    // Anything else, such as a sound's volume. Ends with the target.
    static Tween Value(Object& target, float from, float to, double seconds, std::function<void(float)> set);

    Tween& Ease(EaseKind kind);
    Tween& Delay(double seconds);
    Tween& Loops(int count, LoopKind kind = LoopKind::Restart);  // below 0 for ever; 0 and 1 are once
    Tween& Then(std::function<void()> call);                     // once, at its end
    Tween& Then(Ref<Object> owner, std::function<void()> call);
    Tween& Named(std::string id);

    bool IsRunning() const;
    void Stop(bool atEnd = false);  // where it stands, or at its end with the callback

    static void StopAll(Object& target, bool atEnd = false);
    // Runs a named tween of this target again from its first value, also after its end.
    static bool Restart(Object& target, std::string_view id);
    static void Update();  // part of each frame
    static float Curve(EaseKind kind, float share);

    struct State;

private:
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}
    // `begin` reads the present value and answers what sets the share of the way.
    using Setter = std::function<void(float share)>;
    static Tween Start(Object& target, double seconds, std::function<Setter()> begin);
    template <class T, class V, class Get, class Set>
    static Tween To(T& target, V goal, double seconds, Get get, Set set);
    std::shared_ptr<State> state;
};
