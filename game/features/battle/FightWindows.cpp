#include "game/features/battle/FightWindows.h"

#include "game/fight/maps/MapSceneSys.h"

bool IsMapChanging() { return !MapSceneSys::Instance()->HasEnterMap(); }

void RunClosingAction(std::function<void()>& action) {
    const std::function<void()> once = std::exchange(action, nullptr);
    if (once && !IsMapChanging()) once();
}
