#pragma once
// Always on: the joystick.
#include "game/core/framework/GameSys.h"

class InputSys : public GameOverlapSys<InputSys> {};
