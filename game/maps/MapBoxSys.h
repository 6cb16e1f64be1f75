#pragma once
// Boxes found on the map.
#include "game/framework/GameSys.h"

class MapBoxSys : public GameSys<MapBoxSys> {};
