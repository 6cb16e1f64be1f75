#pragma once
// One entry of the monster book.
#include "game/framework/GameSys.h"

class UIMonsterBookInfoSys : public GameOverlapSys<UIMonsterBookInfoSys> {};
