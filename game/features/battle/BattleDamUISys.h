#pragma once
// Damage statistics.
#include "game/core/framework/GameSys.h"

class BattleDamUISys : public GameOverlapSys<BattleDamUISys> {};
