#pragma once
// The shop.
#include "game/core/framework/GameSys.h"

class ShopSys : public GameSys<ShopSys> {};
