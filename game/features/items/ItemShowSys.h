#pragma once
// Rewards that were just granted.
#include "game/core/resources/PageSys.h"
#include "game/player/items/ItemBase.h"

class ItemShowSys : public GameOverlapSys<ItemShowSys> {
public:
    static void OpenItemsShow(const List<ItemBase>& data);
};
