#pragma once
// Items just gained.
#include "game/framework/GameSys.h"

class ItemShowSys : public GameOverlapSys<ItemShowSys> {};
