#pragma once
// The popup that explains any item.
#include "game/framework/GameSys.h"

class ItemTipSys : public GameOverlapSys<ItemTipSys> {};
