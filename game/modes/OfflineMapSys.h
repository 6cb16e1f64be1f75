#pragma once
// The maps that can run while the game is closed.
#include "game/framework/GameSys.h"

class OfflineMapSys : public GameOverlapSys<OfflineMapSys> {};
