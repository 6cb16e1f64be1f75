#pragma once
// The pet page and the rules of pets.
#include "game/core/framework/GameSys.h"

class PetSys : public GameSys<PetSys> {};
