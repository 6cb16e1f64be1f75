#pragma once
// The activity hub.
#include "game/core/framework/GameSys.h"

class PartySys : public GameOverlapSys<PartySys> {
public:
    static bool RedHotNode() { return false; }  // PENDING(welfare)
    static bool RedNewNode() { return false; }  // PENDING(welfare)
};
