#pragma once
// What a map item holds, and entering it.
#include "game/framework/GameSys.h"

class MapInfoSys : public GameSys<MapInfoSys> {};
