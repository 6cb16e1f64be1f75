/*
 * Is a distinct GameOverlapSys type without members of its own.
 */
#pragma once
// Story dialogue.
#include "game/framework/GameSys.h"

class StorySys : public GameOverlapSys<StorySys> {};
