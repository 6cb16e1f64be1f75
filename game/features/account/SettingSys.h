/*
 * Declares a system whose whole behaviour comes from GameOverlapSys.
 */
#pragma once
// The settings.
#include "game/core/framework/GameSys.h"

class SettingSys : public GameOverlapSys<SettingSys> {};
