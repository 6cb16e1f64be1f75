#pragma once
// The current map: how the hero arrives, loading and entering.
#include "game/framework/GameSys.h"

class MapSceneSys : public GameSys<MapSceneSys> {};
