#pragma once
// Covers the game while a video loads.
#include "game/core/framework/GameSys.h"

class AdMaskSys : public GameOverlapSys<AdMaskSys> {};
