/*
 * Declares a system entered through one static call that takes maps.
 */
#pragma once
// Compounding map items.
#include "game/core/framework/GameSys.h"
#include "game/player/items/ItemBase.h"

class ItemCompoundSys : public GameSys<ItemCompoundSys> {
public:
    static void OpenPanel(const List<ItemBase>& maps);
};
