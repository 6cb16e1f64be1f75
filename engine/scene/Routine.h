#pragma once
// Routines: member functions of a component that wait and go on in later frames.
//
//     Routine LoadingSys::Load(std::string scene) {
//         co_await Scenes::LoadSlowly(scene);            // anything shared that has IsDone()
//         co_await Seconds(0.5);
//         co_await Until([this] { return ready; });
//         co_await FillPage();                           // another routine
//     }
//
// Calling one starts it; it runs at once up to its first wait. Its component owns it: hiding or destroying the
// component's node ends it with everything it waits for, and what waits for it. An error ends it in the same way and is
// logged. On a hidden node none starts.
// Arguments are values or scene objects, never references, views or pointers to plain data, which could die at the
// first wait: the compiler refuses them.
#include <coroutine>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>

#include "engine/base/Object.h"

class Component;

class Routine {
public:
    struct State;
    Routine() = default;
    explicit Routine(std::shared_ptr<State> state) : state(std::move(state)) {}
    void Stop();  // a stopped routine never resumes, nor does what it waits for
    bool IsRunning() const;

private:
    friend class Routines;
    std::shared_ptr<State> state;
};

// What a routine can wait for. `IsOver` is asked at the moment named by `phase`, first in the next frame.
class Wait {
public:
    enum class Phase { Frame, EndOfFrame, FixedStep };
    virtual ~Wait() = default;
    virtual bool IsOver() = 0;
    virtual void Stopped() {}  // the waiting routine was ended
    Phase phase = Phase::Frame;
};

std::unique_ptr<Wait> NextFrame();
std::unique_ptr<Wait> Seconds(double gameSeconds);
std::unique_ptr<Wait> RealSeconds(double seconds);
std::unique_ptr<Wait> Until(std::function<bool()> condition);
std::unique_ptr<Wait> EndOfFrame();  // after drawing
std::unique_ptr<Wait> NextFixedStep();

namespace detail {
template <class T>
constexpr bool isRoutineArgument =
    !std::is_reference_v<T> && !std::is_same_v<T, std::string_view> &&
    (!std::is_pointer_v<T> || std::is_base_of_v<Object, std::remove_cv_t<std::remove_pointer_t<T>>>);

struct RoutinePromise {
    std::shared_ptr<Routine::State> state;

    RoutinePromise(Component& owner, std::coroutine_handle<> handle);
    Routine get_return_object() { return Routine(state); }
    void return_void() {}
    void unhandled_exception();

    struct Start {
        RoutinePromise& promise;
        bool await_ready() const noexcept;
        void await_suspend(std::coroutine_handle<>) const noexcept;
        void await_resume() const noexcept {}
    };
    Start initial_suspend() noexcept { return {*this}; }
    std::suspend_always final_suspend() noexcept;

    struct Pause {
        RoutinePromise& promise;
        std::shared_ptr<Wait> wait;
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const noexcept {}
    };
    Pause await_transform(std::unique_ptr<Wait> wait) { return {*this, std::move(wait)}; }
    template <class T>
    requires requires(T operation) { operation.IsDone(); }
    Pause await_transform(std::shared_ptr<T> operation) {
        return {*this, Until([operation] { return !operation || operation->IsDone(); })};
    }

    struct Nested {
        RoutinePromise& promise;
        std::shared_ptr<Routine::State> inner;
        bool await_ready() const noexcept;
        void await_suspend(std::coroutine_handle<>);
        void await_resume() const noexcept {}
    };
    Nested await_transform(const Routine& other);
};
}  // namespace detail

template <class Owner, class... Args>
requires std::is_base_of_v<Component, std::remove_cvref_t<Owner>>
struct std::coroutine_traits<Routine, Owner, Args...> {
    static_assert(
        (detail::isRoutineArgument<Args> && ...),
        "a routine takes values or scene objects: references, views and plain pointers die at its first wait");
    struct promise_type : detail::RoutinePromise {
        template <class... Given>
        explicit promise_type(Component& owner, Given&&...)
            : RoutinePromise(owner, std::coroutine_handle<promise_type>::from_promise(*this)) {}
    };
};
