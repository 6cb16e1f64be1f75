#pragma once
// The boss area mode.
#include "game/framework/GameSys.h"

class BossAreaSys : public GameSys<BossAreaSys> {};
