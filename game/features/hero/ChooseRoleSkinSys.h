#pragma once
// Choosing a skin.
#include "game/core/framework/GameSys.h"

class ChooseRoleSkinSys : public GameSys<ChooseRoleSkinSys> {
public:
    static void OpenSys() {}  // PENDING(hero)
};
