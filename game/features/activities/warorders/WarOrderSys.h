#pragma once
// War orders.
#include "game/core/framework/GameSys.h"

class WarOrderSys : public GameOverlapSys<WarOrderSys> {
public:
    static void OpenSys() {}                  // PENDING(welfare)
    static bool RedPoint() { return false; }  // PENDING(welfare)
};
