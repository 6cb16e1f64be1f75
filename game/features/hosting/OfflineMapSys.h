#pragma once
// The maps that can run while the game is closed.
#include "game/core/framework/GameSys.h"

class OfflineMapSys : public GameOverlapSys<OfflineMapSys> {};
