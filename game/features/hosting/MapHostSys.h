#pragma once
// The hosting page: maps that run by themselves.
#include "game/core/framework/GameSys.h"

class MapHostSys : public GameSys<MapHostSys> {};
