#pragma once
// The bag and the warehouse.
#include "game/core/framework/GameSys.h"

class BagSys : public GameSys<BagSys> {};
