#pragma once
// The event for new players.
#include "game/framework/GameSys.h"

class NewbieSys : public GameOverlapSys<NewbieSys> {};
