/*
 * One list holds an entry for each waiting owner, and Update runs those whose time has passed. The
 * owner pointer is only compared, not followed.
 */
#include "game/core/resources/IdleTimer.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"

namespace {
struct Idle {
    const void* owner;
    double due;
    std::function<void()> end;
};
std::vector<Idle>& All() {
    // Not freed, so the list still exists for callers that run during exit.
    static auto* all = new std::vector<Idle>;
    return *all;
}
}  // namespace

void IdleTimer::Start(const void* owner, double seconds, std::function<void()> end) {
    Stop(owner);
    All().push_back({owner, Clock::Game() + seconds, std::move(end)});
}

void IdleTimer::Stop(const void* owner) {
    std::erase_if(All(), [&](const Idle& idle) { return idle.owner == owner; });
}

// One end may start, stop or end others, so the search begins anew after each.
void IdleTimer::Update() {
    auto isDue = [](const Idle& idle) { return idle.due < Clock::Game(); };
    for (;;) {
        auto due = std::find_if(All().begin(), All().end(), isDue);
        if (due == All().end()) return;
        // Moved out and erased before the call, because the end may change the list and invalidate
        // the iterator.
        std::function<void()> end = std::move(due->end);
        All().erase(due);
        Guard("end of something idle", end);
    }
}
