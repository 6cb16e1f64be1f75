#pragma once
// The travelling merchant.
#include "game/core/framework/GameSys.h"

class DealSys : public GameSys<DealSys> {
public:
    static void OpenDealWin() {}  // PENDING(shop)
};
