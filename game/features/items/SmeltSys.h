/*
 * Declares a type for smelting that adds nothing to GameSys.
 */
#pragma once
// Smelting equipment.
#include "game/core/framework/GameSys.h"

class SmeltSys : public GameSys<SmeltSys> {};
