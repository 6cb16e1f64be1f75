#pragma once
// Achievements and daily tasks.
#include "game/core/framework/GameSys.h"

class AchieveSys : public GameOverlapSys<AchieveSys> {};
