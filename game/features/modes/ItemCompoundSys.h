#pragma once
// Compounding items and map items.
#include "game/core/framework/GameSys.h"

class ItemCompoundSys : public GameSys<ItemCompoundSys> {};
