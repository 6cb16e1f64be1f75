#pragma once
// Replacing a worn piece.
#include "game/framework/GameSys.h"

class EquipReplaceSys : public GameOverlapSys<EquipReplaceSys> {};
