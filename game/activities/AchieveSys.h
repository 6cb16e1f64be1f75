#pragma once
// Achievements and daily tasks.
#include "game/framework/GameSys.h"

class AchieveSys : public GameOverlapSys<AchieveSys> {};
