#pragma once
// Buying one offer.
#include "game/core/framework/GameSys.h"

class ShopTipSys : public GameOverlapSys<ShopTipSys> {};
