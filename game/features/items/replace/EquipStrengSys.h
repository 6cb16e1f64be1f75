#pragma once
// The list of all attributes.
#include "game/core/framework/GameSys.h"

class EquipStrengSys : public GameOverlapSys<EquipStrengSys> {};
