#pragma once
// The endless tower.
#include "game/core/framework/GameSys.h"

class EndLessAreaSys : public GameSys<EndLessAreaSys> {
public:
    static void OpenEndlessArea() {}  // PENDING(modes)
};
