#pragma once
// The guide for new players.
#include "game/framework/GameSys.h"

class GuideSys : public GameOverlapSys<GuideSys> {};
