#pragma once
// The hosting page: maps that run by themselves.
#include "game/core/framework/GameSys.h"

class MapHostSys : public GameSys<MapHostSys> {
public:
    static bool OfflineMapRed() { return false; }  // PENDING(hosting)
    static bool AutoReborn() { return false; }     // PENDING(hosting)
};
