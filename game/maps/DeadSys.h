#pragma once
// The hero is dead.
#include "game/framework/GameSys.h"

class DeadSys : public GameOverlapSys<DeadSys> {};
