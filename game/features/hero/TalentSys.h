#pragma once
// The talent tree.
#include "game/core/framework/GameSys.h"

class TalentSys : public GameOverlapSys<TalentSys> {};
