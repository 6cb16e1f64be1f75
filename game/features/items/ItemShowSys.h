#pragma once
// Items just gained.
#include "game/core/framework/GameSys.h"

class ItemShowSys : public GameOverlapSys<ItemShowSys> {};
