/*
 * Tells whether the fight is in view and whether the map is changing, and runs closing actions by
 * that second answer.
 */
#include "game/features/battle/FightWindows.h"

#include "game/core/framework/CGameRoot.h"
#include "game/features/hosting/Hosting.h"
#include "game/fight/maps/MapSceneSys.h"

bool IsFightWatched() {
    return CGameRoot::GetState() == SystemEnum::Battle && !CGameRoot::IsOverSysOn() && !Hosting::IsOn();
}

bool IsMapChanging() { return !MapSceneSys::Instance()->HasEnterMap(); }

void RunClosingAction(std::function<void()>& action) {
    // Emptied before the check, so an action dropped during a map change can't run later.
    const std::function<void()> once = std::exchange(action, nullptr);
    if (once && !IsMapChanging()) once();
}
