/*
 * An empty class; its behaviour comes from GameOverlapSys, instantiated with itself.
 */
#pragma once
// Composing gems.
#include "game/framework/GameSys.h"

class GemCompSys : public GameOverlapSys<GemCompSys> {};
