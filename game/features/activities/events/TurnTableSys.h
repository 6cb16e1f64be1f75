#pragma once
// The lucky wheel.
#include "game/core/framework/GameSys.h"

class TurnTableSys : public GameSys<TurnTableSys> {};
