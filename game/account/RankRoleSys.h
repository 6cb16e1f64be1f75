#pragma once
// A ranked player's hero.
#include "game/framework/GameSys.h"

class RankRoleSys : public GameOverlapSys<RankRoleSys> {};
