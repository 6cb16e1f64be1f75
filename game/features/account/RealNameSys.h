#pragma once
// The identity check.
#include "game/core/framework/GameSys.h"

class RealNameSys : public GameOverlapSys<RealNameSys> {};
