#pragma once
// The endless tower.
#include "game/framework/GameSys.h"

class EndLessAreaSys : public GameSys<EndLessAreaSys> {};
