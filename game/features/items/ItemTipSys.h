#pragma once
// The popup that explains any item.
#include "game/core/framework/GameSys.h"

class ItemTipSys : public GameOverlapSys<ItemTipSys> {};
