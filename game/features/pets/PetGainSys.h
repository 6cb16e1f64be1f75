#pragma once
// A pet just gained.
#include "game/core/framework/GameSys.h"

class PetGainSys : public GameOverlapSys<PetGainSys> {};
