#pragma once
// Base of the pages that hide a change of the game: the loading page between maps and the black fade. Whoever wants a
// change gives it up to three steps; the page runs them while nothing can be pressed.
//
//     MaskTransfer::OnShow2([this] { CleanMap(); }, [this] { return LoadMap(); });
#include "game/core/resources/PageSys.h"

struct TransitionSteps {
    std::function<void()> unloadResCallback;  // first: what goes
    std::function<Routine()> delegateFun;     // the change itself
    std::function<void()> finishCallback;     // when it is done
};

template <class Self, class View>
class TransitionSys : public OverlapPageSys<Self, View> {
public:
    // Self::OnShow3 takes all three steps.
    static auto OnShow2(std::function<void()> first, std::function<Routine()> load) {
        return Self::OnShow3(std::move(first), std::move(load), nullptr);
    }
    static auto OnShow(std::function<Routine()> load) { return Self::OnShow3(nullptr, std::move(load), nullptr); }

protected:
    using Transition = TransitionSys;
    void SysEnter() override {
        OverlapPageSys<Self, View>::SysEnter();
        Pointers::SetEnabled(false);
    }
    void SysLeave() override {
        OverlapPageSys<Self, View>::SysLeave();
        if (UIManager::Instance()) UIManager::Instance()->UnloadUI(View::pagePath);
        Pointers::SetEnabled(true);
    }
    // Each step is forgotten before it runs: it may ask for the next change.
    static void Run(std::function<void()>& step) {
        if (auto once = std::exchange(step, nullptr)) once();
    }

    inline static TransitionSteps steps;
};
