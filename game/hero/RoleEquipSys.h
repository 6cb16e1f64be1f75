#pragma once
// The hero with his equipment.
#include "game/framework/GameSys.h"

class RoleEquipSys : public GameSys<RoleEquipSys> {};
