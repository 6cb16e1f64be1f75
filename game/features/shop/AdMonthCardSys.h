#pragma once
// A video or a month card.
#include "game/core/framework/GameSys.h"

class AdMonthCardSys : public GameOverlapSys<AdMonthCardSys> {};
