#pragma once
// The activity hub.
#include "game/framework/GameSys.h"

class PartySys : public GameOverlapSys<PartySys> {};
