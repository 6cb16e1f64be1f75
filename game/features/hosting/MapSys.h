#pragma once
// The world map.
#include "game/core/framework/GameSys.h"

class MapSys : public GameOverlapSys<MapSys> {
public:
    static void OpenSys() {}  // PENDING(hosting)
};
