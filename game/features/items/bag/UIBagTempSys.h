#pragma once
// Drops that found no room in the bag.
#include "game/core/framework/GameSys.h"

class UIBagTempSys : public GameOverlapSys<UIBagTempSys> {};
