#pragma once
// The skill book.
#include "game/core/framework/GameSys.h"

class SkillBookSys : public GameSys<SkillBookSys> {
public:
    static void UpdateSkillBookRedNode() {}           // PENDING(items)
    static bool SkillBookRedNode() { return false; }  // PENDING(items)
};
