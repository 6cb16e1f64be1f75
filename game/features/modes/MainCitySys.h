#pragma once
// The main city.
#include "game/core/framework/GameSys.h"

class MainCitySys : public GameSys<MainCitySys> {
public:
    static void OpenMainCity() {}  // PENDING(modes)
};
