#pragma once
// The Dremwick area mode.
#include "game/framework/GameSys.h"

class DremwickAreaSys : public GameSys<DremwickAreaSys> {};
