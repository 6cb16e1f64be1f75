#pragma once
// The red-packet rain.
#include "game/core/framework/GameSys.h"

class ActivityRedRainSys : public GameSys<ActivityRedRainSys> {};
