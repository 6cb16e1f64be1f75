/*
 * Declares a type that adds nothing of its own to GameSys.
 */
#pragma once
// Rebuilding equipment.
#include "game/core/framework/GameSys.h"

class EquipRebuildSys : public GameSys<EquipRebuildSys> {};
