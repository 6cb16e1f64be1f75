#pragma once
// The hero is dead.
#include "game/core/framework/GameSys.h"

class DeadSys : public GameOverlapSys<DeadSys> {};
