#pragma once
// Rewards of hours, at once.
#include "game/core/framework/GameSys.h"

class FastRewardSys : public GameSys<FastRewardSys> {
public:
    static void OpenSys() {}  // PENDING(activities)
};
