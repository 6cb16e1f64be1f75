#pragma once
// Boosts for watching a video.
#include "game/framework/GameSys.h"

class AdBuffSys : public GameOverlapSys<AdBuffSys> {};
