#pragma once
// Replacing a worn piece.
#include "game/core/framework/GameSys.h"

class EquipReplaceSys : public GameOverlapSys<EquipReplaceSys> {};
