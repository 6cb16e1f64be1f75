/*
 * Works out what smelting a chosen count of one item yields and costs, from the rates in its table
 * row.
 */
#include "game/player/items/ItemSmeltData.h"

#include "game/core/tables/Items.h"
#include "game/core/types/Counts.h"

ItemSmeltData::ItemSmeltData(std::uint32_t id, std::int64_t count) : itemData(id, count) {
    if (IsNull()) return;
    totalNum = count;
    goalItem = itemData.itemTab->tab.smelt_id;
    goalRate = itemData.itemTab->tab.smelt_value;
}

void ItemSmeltData::setSelectedNum(std::int64_t count) {
    if (IsNull()) return;
    // A negative choice counts as 0. With goalRate 4, choosing 3 makes goalTotalNum 12.
    selectedNum = std::max<std::int64_t>(count, 0);
    goalTotalNum = Times(selectedNum, goalRate);
    goalCostCoin = Times(selectedNum, itemData.itemTab->tab.smelt_coin);
}
