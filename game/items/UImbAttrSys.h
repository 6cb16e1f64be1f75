#pragma once
// The attributes that the monster book gives.
#include "game/framework/GameSys.h"

class UImbAttrSys : public GameOverlapSys<UImbAttrSys> {};
