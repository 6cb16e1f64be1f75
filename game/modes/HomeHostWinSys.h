#pragma once
// Hosting of the area modes.
#include "game/framework/GameSys.h"

class HomeHostWinSys : public GameSys<HomeHostWinSys> {};
