#pragma once
// One row of a smelting list: an owned material or map, how many of it are chosen, and what these yield and cost.
#include "game/player/items/ItemBase.h"

class ItemSmeltData {
public:
    ItemSmeltData() = default;
    ItemSmeltData(std::uint32_t id, std::int64_t count);
    static void Describe(Class<ItemSmeltData>& c);

    bool IsNull() const { return itemData.IsNullData(); }
    void setSelectedNum(std::int64_t count);  // nothing on an empty row

    ItemBase itemData;
    std::int64_t totalNum = 0;  // owned when the row was built
    std::int64_t selectedNum = 0;
    int goalItem = 0;
    std::int64_t goalTotalNum = 0, goalCostCoin = 0;  // of the chosen count
    std::int64_t goalRate = 0;                        // yield of one
};
