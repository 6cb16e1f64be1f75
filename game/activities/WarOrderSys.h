/*
 * Leaves all behaviour to GameOverlapSys, which receives this class.
 */
#pragma once
// War orders.
#include "game/framework/GameSys.h"

class WarOrderSys : public GameOverlapSys<WarOrderSys> {};
