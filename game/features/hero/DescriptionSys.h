#pragma once
// What a curse does.
#include "game/core/framework/GameSys.h"

class DescriptionSys : public GameOverlapSys<DescriptionSys> {
public:
    static void OpenCurse(std::uint32_t mapId) {}  // PENDING(hero)
};
