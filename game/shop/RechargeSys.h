#pragma once
// Recharge tiers and privileges.
#include "game/framework/GameSys.h"

class RechargeSys : public GameOverlapSys<RechargeSys> {};
