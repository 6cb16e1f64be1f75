/*
 * Gives titles a GameOverlapSys of their own, adding nothing to it.
 */
#pragma once
// Titles.
#include "game/framework/GameSys.h"

class TitleSys : public GameOverlapSys<TitleSys> {};
