#pragma once
// Rewards for recharging.
#include "game/core/framework/GameSys.h"

class ActivityRechargeSys : public GameOverlapSys<ActivityRechargeSys> {
public:
    static bool RedPoint() { return false; }  // PENDING(shop)
};
