#pragma once
// Bases of page systems and overlays: the class itself is the parameter, its one system is `Instance()`.
#include "game/core/framework/CGameSystem.h"

template <class Self>
class GameSys : public CGameSystem {
public:
    // Empty before the root has created it.
    static Ref<Self> Instance() { return instance; }

protected:
    void SysAwake() override {
        if (!instance) instance = static_cast<Self*>(this);
    }

private:
    inline static Ref<Self> instance;
};

template <class Self>
class GameOverlapSys : public GameSys<Self> {
public:
    int order = -1;  // a sorting order imposed on the page until it is left; -1 is its own
    void SetSortingOrder(int value) { order = value; }

protected:
    void SysLeave() override { order = -1; }
    int sortingOrder = -1;  // the page's own, remembered when it is first made
};
