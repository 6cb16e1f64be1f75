#pragma once
// What a map item holds, and entering it.
#include "game/core/framework/GameSys.h"

class MapInfoSys : public GameSys<MapInfoSys> {};
