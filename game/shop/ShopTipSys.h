#pragma once
// Buying one offer.
#include "game/framework/GameSys.h"

class ShopTipSys : public GameOverlapSys<ShopTipSys> {};
