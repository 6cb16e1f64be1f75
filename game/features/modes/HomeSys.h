#pragma once
// The home page: area modes and the tower.
#include "game/core/framework/GameSys.h"

class HomeSys : public GameSys<HomeSys> {
public:
    static void OpenHome() {}  // PENDING(modes)
};
