#pragma once
// Creating and choosing a hero.
#include "game/framework/GameSys.h"

class CreateRoleSys : public GameSys<CreateRoleSys> {};
