#pragma once
// The God area mode.
#include "game/core/framework/GameSys.h"

class GodAreaSys : public GameSys<GodAreaSys> {};
