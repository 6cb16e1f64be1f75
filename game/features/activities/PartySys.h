#pragma once
// The activity hub.
#include "game/core/framework/GameSys.h"

class PartySys : public GameOverlapSys<PartySys> {};
