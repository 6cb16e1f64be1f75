#pragma once
// Composing gems.
#include "game/core/framework/GameSys.h"

class GemCompSys : public GameOverlapSys<GemCompSys> {
public:
    // PENDING(crafting): the page
    static void OpenGemComp() {}
};
