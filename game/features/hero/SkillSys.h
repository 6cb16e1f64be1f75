#pragma once
// The skill page.
#include "game/core/framework/GameSys.h"

class SkillSys : public GameSys<SkillSys> {
public:
    static void OpenSys(int equipSlot) {}         // PENDING(hero)
    static void UpdateRedNode() {}                // PENDING(hero)
    static bool SkillRedNode() { return false; }  // PENDING(hero)
};
