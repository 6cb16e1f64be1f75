#pragma once
// The attributes that the monster book gives.
#include "game/core/framework/GameSys.h"

class UImbAttrSys : public GameOverlapSys<UImbAttrSys> {};
