#pragma once
// The Ancient Tree mode.
#include "game/core/framework/GameSys.h"

class AncientTreeSys : public GameSys<AncientTreeSys> {};
