#pragma once
// An offer of the fort shop.
#include "game/core/framework/GameSys.h"

class FortTipSys : public GameOverlapSys<FortTipSys> {};
