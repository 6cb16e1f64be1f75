#pragma once
// The world map.
#include "game/framework/GameSys.h"

class MapSys : public GameOverlapSys<MapSys> {};
