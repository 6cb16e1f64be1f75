#pragma once
// The travelling merchant.
#include "game/framework/GameSys.h"

class DealSys : public GameSys<DealSys> {};
