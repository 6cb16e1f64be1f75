#pragma once
// A ranked player's hero.
#include "game/core/framework/GameSys.h"

struct SGRankRoleOneCS;

class RankRoleSys : public GameOverlapSys<RankRoleSys> {
public:
    static void OpenSys(Rec<SGRankRoleOneCS> data = {}) {}  // PENDING(account)
};
