#pragma once
// The talent tree.
#include "game/framework/GameSys.h"

class TalentSys : public GameOverlapSys<TalentSys> {};
