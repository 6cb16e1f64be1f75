#pragma once
// The festival event.
#include "game/framework/GameSys.h"

class FestivalSys : public GameOverlapSys<FestivalSys> {};
