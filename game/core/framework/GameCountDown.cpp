#include "game/core/framework/GameCountDown.h"

#include "engine/base/Log.h"

DESCRIBED(GameCountDown);

void GameCountDown::AddTimer(float duration, bool canBeInterrupt, Callback callback) {
    updateList.push_back({Clock::Game() + duration, canBeInterrupt, false, {}, std::move(callback)});
}
void GameCountDown::AddTimer(float duration, bool canBeInterrupt, Ref<Object> owner, Callback callback) {
    updateList.push_back({Clock::Game() + duration, canBeInterrupt, true, owner, std::move(callback)});
}

void GameCountDown::Interrupt() {
    End(false, [](const GameCountDownItem& item) { return item.canBeInterrupt; });
}
void GameCountDown::UpdateImp() {
    if (updateList.empty()) return;
    // Fixed steps add up to the frame's time only within rounding.
    End(true, [now = Clock::Game() + 1e-6](const GameCountDownItem& item) { return item.due <= now; });
}

// Newest first. A callback may add count-downs, which wait for the next time, or interrupt others.
template <class Test>
void GameCountDown::End(bool over, Test test) {
    for (std::size_t i = updateList.size(); i-- > 0;) {
        if (i >= updateList.size() || !test(updateList[i])) continue;
        const GameCountDownItem item = std::move(updateList[i]);
        updateList.erase(updateList.begin() + std::ptrdiff_t(i));
        if (item.callback && (!item.owned || item.owner)) Guard("count-down", [&] { item.callback(over); });
    }
}
