/*
 * Gives equipment rebuilding its own GameSys, adding nothing to it.
 */
#pragma once
// Rebuilding equipment.
#include "game/framework/GameSys.h"

class EquipRebuildSys : public GameSys<EquipRebuildSys> {};
