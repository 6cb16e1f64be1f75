#pragma once
// A ranked player's hero.
#include "game/core/framework/GameSys.h"

class RankRoleSys : public GameOverlapSys<RankRoleSys> {};
