#pragma once
// Choosing a skin.
#include "game/framework/GameSys.h"

class ChooseRoleSkinSys : public GameSys<ChooseRoleSkinSys> {};
