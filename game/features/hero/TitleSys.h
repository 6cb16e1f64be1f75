#pragma once
// Titles.
#include "game/core/framework/GameSys.h"

class TitleSys : public GameOverlapSys<TitleSys> {
public:
    static void OpenSys() {}  // PENDING(hero)
};
