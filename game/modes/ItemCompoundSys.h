#pragma once
// Compounding items and map items.
#include "game/framework/GameSys.h"

class ItemCompoundSys : public GameSys<ItemCompoundSys> {};
