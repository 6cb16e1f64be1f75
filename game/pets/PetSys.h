#pragma once
// The pet page and the rules of pets.
#include "game/framework/GameSys.h"

class PetSys : public GameSys<PetSys> {};
