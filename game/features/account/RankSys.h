#pragma once
// The rank lists.
#include "game/core/framework/GameSys.h"

class RankSys : public GameSys<RankSys> {
public:
    static void OpenSys() {}  // PENDING(account)
};
