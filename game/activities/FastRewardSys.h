#pragma once
// Rewards of hours, at once.
#include "game/framework/GameSys.h"

class FastRewardSys : public GameSys<FastRewardSys> {};
