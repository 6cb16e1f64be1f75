#pragma once
// The identity check.
#include "game/framework/GameSys.h"

class RealNameSys : public GameOverlapSys<RealNameSys> {};
