#pragma once
// The bag and the warehouse.
#include "game/core/framework/GameSys.h"
#include "game/features/items/bag/BagLists.h"

class BagSys : public GameSys<BagSys>, public BagLists {};
