#pragma once
// The result of a map.
#include "game/core/framework/GameSys.h"

class BattleResultSys : public GameOverlapSys<BattleResultSys> {};
