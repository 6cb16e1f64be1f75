#pragma once
// What was earned while the game was closed.
#include "game/framework/GameSys.h"

class OfflineRewardSys : public GameOverlapSys<OfflineRewardSys> {};
