#pragma once
// Achievements and daily tasks.
#include "game/core/framework/GameSys.h"

class AchieveSys : public GameOverlapSys<AchieveSys> {
public:
    static void OpenAchieveSys() {}           // PENDING(welfare)
    static bool RedPoint() { return false; }  // PENDING(welfare)
};
