#pragma once
// The rank lists.
#include "game/framework/GameSys.h"

class RankSys : public GameSys<RankSys> {};
