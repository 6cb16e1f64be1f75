/*
 * Gets its whole behaviour from GameOverlapSys, instantiated with this class.
 */
#pragma once
// The settings.
#include "game/framework/GameSys.h"

class SettingSys : public GameOverlapSys<SettingSys> {};
