#pragma once
// Story dialogue.
#include "game/core/framework/GameSys.h"

class StorySys : public GameOverlapSys<StorySys> {};
