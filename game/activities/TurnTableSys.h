#pragma once
// The lucky wheel.
#include "game/framework/GameSys.h"

class TurnTableSys : public GameSys<TurnTableSys> {};
