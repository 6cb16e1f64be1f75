#pragma once
// The bag and the warehouse.
#include "game/framework/GameSys.h"

class BagSys : public GameSys<BagSys> {};
