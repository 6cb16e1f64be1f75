#pragma once
// Boxes found on the map.
#include "game/core/framework/GameSys.h"

class MapBoxSys : public GameSys<MapBoxSys> {};
