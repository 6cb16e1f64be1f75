#pragma once
// The list of all attributes.
#include "game/framework/GameSys.h"

class EquipStrengSys : public GameOverlapSys<EquipStrengSys> {};
