#pragma once
// Hosting, seen from inside a map.
#include "game/core/framework/GameSys.h"

class MapHostWinSys : public GameSys<MapHostWinSys> {};
