#pragma once
// Recharge tiers and privileges.
#include "game/core/framework/GameSys.h"

class RechargeSys : public GameOverlapSys<RechargeSys> {
public:
    static bool RedPoint() { return false; }  // PENDING(shop)
};
