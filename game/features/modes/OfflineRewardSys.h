#pragma once
// What was earned while the game was closed.
#include "game/core/framework/GameSys.h"

class OfflineRewardSys : public GameOverlapSys<OfflineRewardSys> {
public:
    static void OpenOfflineSys(bool withMapList) {}  // PENDING(modes)
};
