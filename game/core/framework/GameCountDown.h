#pragma once
// One-shot count-downs in game time, which stands still while the game is paused. The root ends the due ones in each
// fixed step of a running game.
#include <functional>
#include <vector>

#include "engine/scene/Describe.h"
#include "game/core/framework/Singleton.h"

class GameCountDown : public TUSingleton<GameCountDown> {
public:
    static void Describe(Class<GameCountDown>& c) { c.base<Component>(); }
    // Told true when the time is over, false when it was interrupted.
    using Callback = std::function<void(bool over)>;
    void AddTimer(float duration, bool canBeInterrupt, Callback callback);
    // The same, but nobody is told once the owner is gone.
    void AddTimer(float duration, bool canBeInterrupt, Ref<Object> owner, Callback callback);
    void Interrupt();  // ends those that allow it
    void UpdateImp();

private:
    struct GameCountDownItem {
        double due;
        bool canBeInterrupt, owned;
        Ref<Object> owner;
        Callback callback;
    };
    template <class Test>
    void End(bool over, Test test);
    std::vector<GameCountDownItem> updateList;
};
