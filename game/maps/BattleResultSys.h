#pragma once
// The result of a map.
#include "game/framework/GameSys.h"

class BattleResultSys : public GameOverlapSys<BattleResultSys> {};
