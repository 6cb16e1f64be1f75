#pragma once
// The developer page.
#include "game/core/framework/GameSys.h"

class GMSys : public GameOverlapSys<GMSys> {};
