#pragma once
// Hosting of the area modes.
#include "game/core/framework/GameSys.h"

class HomeHostWinSys : public GameSys<HomeHostWinSys> {
public:
    static bool HomeAutoReborn() { return false; }  // PENDING(modes)
};
