/*
 * Builds on GameSys, not GameOverlapSys, and adds no members.
 */
#pragma once
// Welfare rewards.
#include "game/framework/GameSys.h"

class WelfareSys : public GameSys<WelfareSys> {};
