#pragma once
// The Skarnow area mode.
#include "game/framework/GameSys.h"

class SkarnowAreaSys : public GameSys<SkarnowAreaSys> {};
