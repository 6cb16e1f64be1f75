#pragma once
// Always on: the joystick.
#include "game/framework/GameSys.h"

class InputSys : public GameOverlapSys<InputSys> {};
