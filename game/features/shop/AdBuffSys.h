#pragma once
// Boosts for watching a video.
#include "game/core/framework/GameSys.h"

class AdBuffSys : public GameOverlapSys<AdBuffSys> {};
