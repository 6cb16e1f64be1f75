#pragma once
// The event for new players.
#include "game/core/framework/GameSys.h"

class NewbieSys : public GameOverlapSys<NewbieSys> {
public:
    static bool RedPoint() { return false; }  // PENDING(activities)
};
