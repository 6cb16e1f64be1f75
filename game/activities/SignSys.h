#pragma once
// The monthly sign-in.
#include "game/framework/GameSys.h"

class SignSys : public GameOverlapSys<SignSys> {};
