#pragma once
// What lies in the bag and the warehouse, as lists of items. BagSys offers all of it under its own name.
//
// Every answer is read from the authority's records when it is asked for, so it is never behind them and a change of
// the bag costs nothing here. A record whose item has no row stays in the save and is in no list.
#include "game/player/items/ItemBase.h"

class BagLists {
public:
    using Items = List<ItemBase>;

    // With `hasnull` in the bag's order and filled up with empty cells, as a tab shows them; without, the last comes
    // first. E_Item also holds whatever has no tab of its own.
    static Items GetListByType(ItemType type, bool hasnull = false);
    static Items GetListBySubType(ItemType type, ItemType subtype, bool hasnull = false);
    static Items GetMaterials(const List<std::uint32_t>& materials, bool hasnull = false);  // `hasnull`: unfiltered
    static Items GetEquipByID(std::uint32_t itemID);
    static Items GetWareHouseListByType(ItemType type, ItemSlot slot, bool hasnull);  // E_Null is every slot

    // Map items, the highest id first.
    static Items GetMapsByQuality(int quality, int level);  // three or more levels below `level`
    static Items GetAllMaps(int level);                     // two or more

    static int GetItemNum(std::uint32_t itemID);  // goods and equipment of the bag
    static int GetWareHouseItemNum(std::uint32_t itemID);
    static int GetEquipNum();
    static int GetWareHouseNum();
    static bool IsContainItemPackage();
    static bool IsBagEquipFull();
    static bool IsWareHouseFull();

    // The strongest first; then what can be worn at `needLv`, the higher level, the better quality, the higher id.
    static void SortBagList(Items& items, std::uint32_t needLv);
};
