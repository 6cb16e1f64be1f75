#pragma once
// Welfare rewards.
#include "game/core/framework/GameSys.h"

class WelfareSys : public GameSys<WelfareSys> {
public:
    static bool RedPoint() { return false; }  // PENDING(welfare)
};
