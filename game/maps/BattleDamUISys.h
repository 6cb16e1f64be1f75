/*
 * Adds no members; GameOverlapSys, parameterised with this class, supplies them.
 */
#pragma once
// Damage statistics.
#include "game/framework/GameSys.h"

class BattleDamUISys : public GameOverlapSys<BattleDamUISys> {};
