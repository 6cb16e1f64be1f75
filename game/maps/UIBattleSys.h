#pragma once
// The battle screen.
#include "game/framework/GameSys.h"

class UIBattleSys : public GameSys<UIBattleSys> {};
