#pragma once
// The main city.
#include "game/framework/GameSys.h"

class MainCitySys : public GameSys<MainCitySys> {};
