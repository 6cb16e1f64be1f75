#pragma once
// Always on: the rules of the running map and the head bars.
#include "game/core/framework/GameSys.h"

class BattleBarSys : public GameSys<BattleBarSys> {};
