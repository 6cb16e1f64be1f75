#pragma once
// Creating and choosing a hero.
#include "game/core/framework/GameSys.h"

class CreateRoleSys : public GameSys<CreateRoleSys> {
public:
    static void OpenCreateRolePanel() {}  // PENDING(hero)
};
