#pragma once
// The shop.
#include "game/framework/GameSys.h"

class ShopSys : public GameSys<ShopSys> {};
