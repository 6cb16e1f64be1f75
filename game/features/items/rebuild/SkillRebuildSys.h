#pragma once
// Changing the main skill of a piece of equipment.
#include "game/core/framework/GameSys.h"
#include "game/player/items/ItemBase.h"

class SkillRebuildSys : public GameSys<SkillRebuildSys> {
public:
    static void OpenSkillRebuild(const ItemBase& piece, std::function<void()> callback = nullptr) {}  // PENDING(items)
};
