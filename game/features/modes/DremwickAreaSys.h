#pragma once
// The Dremwick area mode.
#include "game/core/framework/GameSys.h"

class DremwickAreaSys : public GameSys<DremwickAreaSys> {};
