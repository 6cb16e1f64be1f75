#pragma once
// The God area mode.
#include "game/framework/GameSys.h"

class GodAreaSys : public GameSys<GodAreaSys> {};
