#pragma once
// What was earned while the game was closed.
#include "game/core/framework/GameSys.h"

class OfflineRewardSys : public GameOverlapSys<OfflineRewardSys> {};
