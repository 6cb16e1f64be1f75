#pragma once
// The main page with its navigation bar.
#include "game/core/framework/GameSys.h"

class MainGamePageSys : public GameSys<MainGamePageSys> {};
