#pragma once
// The main city.
#include "game/core/framework/GameSys.h"

class MainCitySys : public GameSys<MainCitySys> {};
