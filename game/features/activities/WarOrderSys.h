/*
 * Declares the war order system, which adds nothing to its base.
 */
#pragma once
// War orders.
#include "game/core/framework/GameSys.h"

class WarOrderSys : public GameOverlapSys<WarOrderSys> {};
