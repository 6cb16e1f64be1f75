#pragma once
// The popup that explains any item.
#include "game/core/resources/PageSys.h"
#include "game/features/items/TipFlags.h"
#include "game/player/items/ItemBase.h"

class ItemTipSys : public GameOverlapSys<ItemTipSys> {
public:
    // Nothing for an empty item. `onLeave` runs when the tip closes.
    static void OpenItemTip(const ItemBase& item, TipFlags flags = TipFlags::Reward(),
                            std::function<void()> onLeave = nullptr);
};
