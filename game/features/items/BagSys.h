#pragma once
// The bag and the warehouse.
#include "game/core/framework/GameSys.h"

class BagSys : public GameSys<BagSys> {
public:
    static bool IsBagEquipFull() { return false; }        // PENDING(items)
    static bool IsContainItemPackage() { return false; }  // PENDING(items)
};
