#pragma once
// Rebuilding equipment.
#include "game/core/framework/GameSys.h"
#include "game/player/items/ItemBase.h"

class EquipRebuildSys : public GameSys<EquipRebuildSys> {
public:
    // PENDING(crafting): the page
    static void OpenEquipRebuild(const ItemBase& piece, std::function<void()> callback) {}
};
