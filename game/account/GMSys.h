#pragma once
// The developer page.
#include "game/framework/GameSys.h"

class GMSys : public GameOverlapSys<GMSys> {};
