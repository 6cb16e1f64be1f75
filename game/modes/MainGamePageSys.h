#pragma once
// The main page with its navigation bar.
#include "game/framework/GameSys.h"

class MainGamePageSys : public GameSys<MainGamePageSys> {};
