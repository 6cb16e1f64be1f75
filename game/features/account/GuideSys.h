#pragma once
// The guide for new players.
#include "game/core/framework/GameSys.h"

class GuideSys : public GameOverlapSys<GuideSys> {};
