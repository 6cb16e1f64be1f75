#pragma once
// One offer of the forge's daily stock, as pages show it and hand it back to the authority.
#include <cstdint>

#include "engine/base/Rec.h"
#include "game/player/items/ItemBase.h"

template <class T>
class Class;
struct ResItemData;

struct ItemFortData {
    static void Describe(Class<ItemFortData>& c);
    explicit ItemFortData(std::uint32_t itemId);

    ItemBase itemData;         // an empty item when there is no such row
    std::int64_t lastNum = 0;  // left today
    std::int64_t singlePrice = 0;
    Rec<ResItemData> coinData;  // what it is paid with
};
