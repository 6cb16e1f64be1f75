#pragma once
// Replacing a worn piece.
#include "game/core/framework/GameSys.h"
#include "game/player/items/ItemBase.h"

class EquipReplaceSys : public GameOverlapSys<EquipReplaceSys> {
public:
    // PENDING(items): the page
    static void OpenEquipReplace(int type, ItemSlot slot, const List<ItemBase>& datas = {}) {}
};
