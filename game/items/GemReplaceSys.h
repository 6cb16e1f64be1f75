#pragma once
// Changing the gem of a socket.
#include "game/framework/GameSys.h"

class GemReplaceSys : public GameOverlapSys<GemReplaceSys> {};
