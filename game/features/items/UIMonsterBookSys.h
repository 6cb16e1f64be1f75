#pragma once
// The monster book.
#include "game/core/framework/GameSys.h"

class UIMonsterBookSys : public GameSys<UIMonsterBookSys> {
public:
    static bool CheckRed() { return false; }  // PENDING(crafting)
};
