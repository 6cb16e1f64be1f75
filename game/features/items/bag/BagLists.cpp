/*
 * Builds the item lists of the bag and the warehouse from the records in Net(), and counts and
 * sorts them. RecordsOf reads a store, InBagOrder picks the records of one tab, Padded adds empty
 * cells up to the size of the grid, and Where filters the result. With hasnull, GetListByType
 * gives the grid in bag order; without it, the items alone with the last record first. The counts
 * read the records directly and build no list.
 */
#include "game/features/items/bag/BagLists.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Counts.h"
#include "game/core/types/Lists.h"
#include "game/features/hosting/MapNumbers.h"
#include "game/player/CNetSys.h"

namespace {
using Items = BagLists::Items;
using Records = CNetSys::Items;

// The cells that a tab shows at least. Equipment has its capacity.
constexpr std::pair<ItemType, int> leastCells[] = {{ItemType::E_Skill, 108},
                                                   {ItemType::E_Gem, 168},
                                                   {ItemType::E_Item, 160},
                                                   {ItemType::E_ItemPackage, 160},
                                                   {ItemType::E_Map, 150}};

template <class Store>
const Records& RecordsOf(const Store& store) {
    // Stands in for a store that is not there; it is static because a reference to it is returned.
    static const Records none;
    return store ? store->array : none;
}

int LeastCells(ItemType kind) {
    const auto found = std::ranges::find(leastCells, kind, &std::pair<ItemType, int>::first);
    // The 0 also means that the type has no tab of its own, which KindOfGoods and InBagOrder rely
    // on.
    return found == std::end(leastCells) ? 0 : found->second;
}

// The tab of a record of the goods; E_All is none.
ItemType KindOfGoods(const Rec<SGItemOneCS>& record) {
    const Rec<ResItemData> row = AppHelper::GetItemData(record->id);
    if (!row) return ItemType::E_All;
    // Goods of a type without a row in leastCells go to the E_Item tab, so adding a row there
    // moves that type out of it.
    return LeastCells(row->type) > 0 ? row->type : ItemType::E_Item;
}

Items Pieces(const Records& records) {
    Items items;
    items.reserve(records.size());
    for (const Rec<SGItemOneCS>& record : records)
        if (ItemBase item(record); !item.IsNullData()) items.Add(std::move(item));
    return items;
}

Items InBagOrder(ItemType kind) {
    if (kind == ItemType::E_Equip) return Pieces(RecordsOf(Net().bagEquipCS));
    Items items;
    // This turns E_All away too, so goods without a table row appear in no list.
    if (LeastCells(kind) == 0) return items;
    for (const Rec<SGItemOneCS>& record : RecordsOf(Net().bagItemCS))
        if (KindOfGoods(record) == kind) items.emplace_back(record);
    return items;
}

Items Padded(Items items, int cells) {
    // Grows but never cuts: 100 gems become 168 cells, while 170 stay 170.
    if (items.Count() < cells) items.resize(std::size_t(cells));
    return items;
}

template <class Test>
Items Where(Items items, Test keeps) {
    // The test says what stays, so it is negated for erase_if; the order of the rest is kept.
    std::erase_if(items, std::not_fn(keeps));
    return items;
}

int CountIn(const Records& records, std::uint32_t id) {
    int sum = 0;
    for (const Rec<SGItemOneCS>& record : records)
        if (record->id == id) AddUpTo(sum, ItemBase(record).ItemNum());
    return sum;
}

Items MapsUpTo(std::int64_t level) {
    Items maps = Where(InBagOrder(ItemType::E_Map), [level](const ItemBase& map) {
        // Summed in 64 bits, so that a high level cannot overflow.
        return std::int64_t(map.ItemLevel()) + MapNumbers::levelsAboveItem <= level;
    });
    // Highest id first. The id is widened to a signed type before the minus, which would wrap on
    // an unsigned one.
    SortByKey(maps, [](const ItemBase& map) { return -std::int64_t(map.ItemID); });
    return maps;
}
}  // namespace

Items BagLists::GetListByType(ItemType type, bool hasnull) {
    Items items = InBagOrder(type);
    if (hasnull)
        return Padded(std::move(items),
                      type == ItemType::E_Equip ? Net().GetTotalBagEquipCapacity() : LeastCells(type));
    std::ranges::reverse(items);
    return items;
}

Items BagLists::GetListBySubType(ItemType type, ItemType subtype, bool hasnull) {
    return Where(GetListByType(type, hasnull), [subtype](const ItemBase& item) { return item.SubType() == subtype; });
}

Items BagLists::GetMaterials(const List<std::uint32_t>& materials, bool hasnull) {
    return Where(GetListByType(ItemType::E_Item, hasnull),
                 [&](const ItemBase& item) { return hasnull || materials.Contains(item.ItemID); });
}

Items BagLists::GetEquipByID(std::uint32_t itemID) {
    // Asks for the grid because that keeps bag order, where the plain list would be reversed.
    return Where(GetListByType(ItemType::E_Equip, true),
                 [itemID](const ItemBase& item) { return item.ItemID == itemID; });
}

Items BagLists::GetWareHouseListByType(ItemType type, ItemSlot slot, bool hasnull) {
    if (type != ItemType::E_Equip) return {};
    return Where(
        Padded(Pieces(RecordsOf(Net().warehouseCS)), hasnull ? Net().GetTotalWareHouseCapacity() : 0),
        [slot](const ItemBase& item) { return slot == ItemSlot::E_Null || item.IsNullData() || item.Slot() == slot; });
}

Items BagLists::GetMapsByQuality(int quality, int level) {
    // Stricter than GetAllMaps: for level 50 this takes maps up to 49, while GetAllMaps includes
    // 50. The cast comes before the subtraction, so the lowest int cannot overflow.
    return Where(MapsUpTo(std::int64_t(level) - 1),
                 [quality](const ItemBase& map) { return int(map.ItemQuality()) == quality; });
}

Items BagLists::GetAllMaps(int level) { return MapsUpTo(level); }

int BagLists::GetItemNum(std::uint32_t itemID) {
    // Adds up the amounts in the stacks of the bag; the warehouse is counted apart.
    return CountIn(RecordsOf(Net().bagItemCS), itemID) + CountIn(RecordsOf(Net().bagEquipCS), itemID);
}

int BagLists::GetWareHouseItemNum(std::uint32_t itemID) { return CountIn(RecordsOf(Net().warehouseCS), itemID); }
// Counts records, whatever amount each holds.
int BagLists::GetEquipNum() { return RecordsOf(Net().bagEquipCS).Count(); }
int BagLists::GetWareHouseNum() { return RecordsOf(Net().warehouseCS).Count(); }

bool BagLists::IsContainItemPackage() {
    return std::ranges::any_of(RecordsOf(Net().bagItemCS),
                               [](const auto& record) { return KindOfGoods(record) == ItemType::E_ItemPackage; });
}

// A missing store is not full; without this test its 0 pieces would already fill a capacity of 0.
bool BagLists::IsBagEquipFull() { return Net().bagEquipCS && GetEquipNum() >= Net().GetTotalBagEquipCapacity(); }
bool BagLists::IsWareHouseFull() { return Net().warehouseCS && GetWareHouseNum() >= Net().GetTotalWareHouseCapacity(); }

void BagLists::SortBagList(Items& items, std::uint32_t needLv) {
    SortByKey(items, [needLv](const ItemBase& item) {
        // Keys sort upwards, so the minus puts high values first, and false comes before true. At
        // equal combat and needLv 40, put levels 38, 45 and 40 come out as 40, 38, 45: pieces
        // above needLv follow those within it. Quality and then id settle what is still equal.
        return std::tuple(-item.EquipCombat(), item.PutLevel() > std::int64_t(needLv), -item.PutLevel(),
                          -std::int64_t(item.ItemQuality()), -std::int64_t(item.ItemID));
    });
}
