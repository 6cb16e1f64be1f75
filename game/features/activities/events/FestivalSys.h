#pragma once
// The festival event.
#include "game/core/framework/GameSys.h"

class FestivalSys : public GameOverlapSys<FestivalSys> {
public:
    static bool RedPoint() { return false; }  // PENDING(activities)
};
