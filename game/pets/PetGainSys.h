#pragma once
// A pet just gained.
#include "game/framework/GameSys.h"

class PetGainSys : public GameOverlapSys<PetGainSys> {};
