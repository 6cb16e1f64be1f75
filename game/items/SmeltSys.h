/*
 * An empty class that inherits everything from GameSys, not GameOverlapSys.
 */
#pragma once
// Smelting equipment.
#include "game/framework/GameSys.h"

class SmeltSys : public GameSys<SmeltSys> {};
