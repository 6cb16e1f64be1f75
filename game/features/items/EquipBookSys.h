/*
 * Offers a red-dot update that does nothing and a red-dot query that answers false.
 */
#pragma once
// The equipment book.
#include "game/core/framework/GameSys.h"

class EquipBookSys : public GameSys<EquipBookSys> {
public:
    static void UpdateEquipBookRedNode() {}           // PENDING(items)
    static bool EquipBookRedNode() { return false; }  // PENDING(items)
};
