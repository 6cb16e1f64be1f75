/*
 * Builds a forge offer from an item id: the item's row gives the limit, price and currency, the
 * player's daily stock the pieces left.
 */
#include "game/player/shop/ItemFortData.h"

#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"

ItemFortData::ItemFortData(std::uint32_t itemId) {
    const Rec<ResItemData> row = AppHelper::GetItemData(itemId);
    if (!row) return;
    itemData = ItemBase(itemId, std::int64_t(row->tab.day_fort_max));
    singlePrice = row->tab.fort_num;
    coinData = AppHelper::GetItemData(row->tab.smelt_id);
    const CNetSys& net = Net();
    // Other types keep lastNum at 0.
    if (row->type == ItemType::E_Item) lastNum = net.GetItemFortNum(itemId, itemData.EquipStage());
    if (row->type == ItemType::E_Map) lastNum = net.GetMapFortNum(itemId, itemData.EquipStage());
}
