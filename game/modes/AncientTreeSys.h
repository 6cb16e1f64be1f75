#pragma once
// The Ancient Tree mode.
#include "game/framework/GameSys.h"

class AncientTreeSys : public GameSys<AncientTreeSys> {};
