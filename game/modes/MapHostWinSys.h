#pragma once
// Hosting, seen from inside a map.
#include "game/framework/GameSys.h"

class MapHostWinSys : public GameSys<MapHostWinSys> {};
