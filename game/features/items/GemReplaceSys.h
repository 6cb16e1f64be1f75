#pragma once
// Changing the gem of a socket.
#include "game/core/framework/GameSys.h"

class GemReplaceSys : public GameOverlapSys<GemReplaceSys> {};
