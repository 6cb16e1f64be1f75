#pragma once
// Always on: keeps the computed attributes of the current hero.
#include "game/core/framework/GameSys.h"

class RoleSys : public GameSys<RoleSys> {};
