#pragma once
// Choosing one of several rewards.
#include "game/core/framework/GameSys.h"

class ItemSelectSys : public GameOverlapSys<ItemSelectSys> {};
