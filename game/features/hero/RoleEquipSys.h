#pragma once
// The hero with his equipment.
#include "game/core/framework/GameSys.h"

class RoleEquipSys : public GameSys<RoleEquipSys> {
public:
    static void ClearEquipRed(int slot) {}  // PENDING(hero)
};
