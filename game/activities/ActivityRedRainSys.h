#pragma once
// The red-packet rain.
#include "game/framework/GameSys.h"

class ActivityRedRainSys : public GameSys<ActivityRedRainSys> {};
