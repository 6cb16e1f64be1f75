#pragma once
// The Skarnow area mode.
#include "game/core/framework/GameSys.h"

class SkarnowAreaSys : public GameSys<SkarnowAreaSys> {};
