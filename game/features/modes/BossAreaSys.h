#pragma once
// The boss area mode.
#include "game/core/framework/GameSys.h"

class BossAreaSys : public GameSys<BossAreaSys> {};
