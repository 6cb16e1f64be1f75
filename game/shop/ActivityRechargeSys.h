#pragma once
// Rewards for recharging.
#include "game/framework/GameSys.h"

class ActivityRechargeSys : public GameOverlapSys<ActivityRechargeSys> {};
