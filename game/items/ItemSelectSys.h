#pragma once
// Choosing one of several rewards.
#include "game/framework/GameSys.h"

class ItemSelectSys : public GameOverlapSys<ItemSelectSys> {};
