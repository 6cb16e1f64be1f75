#pragma once
// One entry of the monster book.
#include "game/core/framework/GameSys.h"

class UIMonsterBookInfoSys : public GameOverlapSys<UIMonsterBookInfoSys> {};
