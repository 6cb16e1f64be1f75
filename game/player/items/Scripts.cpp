// What scripts see of money and items.
#include "engine/scene/LeftOut.h"
#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "twins/heroes.h"

namespace {
// A script's list is a copy. When it is that of a bag or the warehouse, the work is done on the stored one.
template <class Work>
CNetSys::Items InPlace(CNetSys::Items copy, Work work) {
    // The three stored lists are compared with the copy by content, before the work changes
    // anything. A list that the script has altered, say by dropping an entry, matches none of
    // them, so the work then touches only the copy and the stored lists stay as they are. The
    // const of net does not reach through its records, which is why their arrays can still be
    // changed here.
    const CNetSys& net = Net();
    CNetSys::Items* list = &copy;
    // The loop does not stop at a match, so the last equal list wins. With the item bag and the
    // warehouse both empty, an empty copy ends up standing for the warehouse.
    for (CNetSys::Items* stored : {&net.bagItemCS->array, &net.bagEquipCS->array, &net.warehouseCS->array})
        if (*stored == copy) list = stored;
    work(*list);
    // Returned by value, so the script again holds a copy and must use this answer to see the new
    // order or counts.
    return *list;
}

// Takes the CNetSys first so that it can be registered as a method. Only the item bag is searched,
// not the equipment bag or the warehouse, and a guid that is not found there counts as 0.
int CountOfStack(CNetSys& net, int guid) {
    const Rec<SGItemOneCS> stack = CNetSys::GetItemOneCSByGuid(net.bagItemCS->array, guid);
    return stack ? stack->num : 0;
}

// These answer the list as it is afterwards.
CNetSys::Items Reduced(CNetSys::Items list, std::uint32_t id, std::int64_t count) {
    // The work runs before InPlace returns, so id and count can be captured by reference.
    return InPlace(list, [&](CNetSys::Items& items) { CNetSys::ReduceBagMed(items, id, count); });
}
// SortBagList needs nothing but the list and is handed over as it is; the sort below needs a
// lambda to carry its order.
CNetSys::Items Sorted(CNetSys::Items list) { return InPlace(list, CNetSys::SortBagList); }
CNetSys::Items SortedBy(CNetSys::Items list, WareHouseOrderEnum order) {
    return InPlace(list, [&](CNetSys::Items& items) { CNetSys::SortWareHouseList(items, order); });
}

// One wrapper for both kinds of cost lines. The registration names the list type, which selects
// the matching ReduceItems, and nothing is returned to the script.
template <class Lines>
void Take(CNetSys& net, Lines cost, OnByDefault refresh) {
    net.ReduceItems(cost, refresh);
}
}  // namespace

// Binds the money and item side of CNetSys to the names that scripts call. The compiler checks the
// member pointers but not the strings, so after a rename in C++ the script name stays as it was
// until it is changed here too.
void CNetSys::DescribeItems(Class<CNetSys>& c) {
    // These go through the wrappers above because, bound directly, they would work on the script's
    // copy and leave the stored list alone.
    c.function("ReduceBagMed", &Reduced).function("SortBagList", &Sorted).function("SortWareHouseList", &SortedBy);
    // AddItems and ReduceItems accept two kinds of lines. Scripts choose by name: the Lines names
    // take SGKeyValue records, the plain names further down take SGReward values.
    c.method("AddItemLines", Overload<const List<Rec<SGKeyValue>>&, bool>(&CNetSys::AddItems))
        .method("ReduceItemLines", &Take<List<Rec<SGKeyValue>>>);
    // A default argument in C++ is not part of a member pointer's type, so these bindings see the
    // full parameter list of each method.
    c.method("InitOk", &CNetSys::InitOk)
        .method("GetCoin", &CNetSys::GetCoin)
        .method("GetDiamond", &CNetSys::GetDiamond)
        .method("GetExp", &CNetSys::GetExp)
        .method("GetExpMax", &CNetSys::GetExpMax)
        .method("AddMoney", &CNetSys::AddMoney)
        .method("ReduceMoney", &CNetSys::ReduceMoney)
        .method("SetExp", [](CNetSys& net, std::uint64_t exp, OnByDefault board) { net.SetExp(exp, board); })
        .method("GetShortItem", &CNetSys::GetShortItem)
        .method("Pay", &CNetSys::Pay);
    // The lambda spells out the five values a script passes and hands the result back, whereas the
    // ones for SetExp and ReduceItemOne return nothing.
    c.method("AddItemOne", [](CNetSys& net, std::uint32_t id, std::int64_t count, std::uint32_t quality,
                              OnByDefault board, bool tip) { return net.AddItemOne(id, count, quality, board, tip); })
        .method("AddItems", Overload<const List<SGReward>&, bool>(&CNetSys::AddItems))
        .method("AddItemsReturn", &CNetSys::AddItemsReturn)
        .method("HasRoomFor", &CNetSys::HasRoomFor)
        .method("CheckRoomFor", &CNetSys::CheckRoomFor)
        .method("AddItemMed", &CNetSys::AddItemMed)
        .method("AddNewEquipMed", &CNetSys::AddNewEquipMed)
        .method("CheckBagGuid", &CNetSys::CheckBagGuid)
        .method("CheckItemDayNum", &CNetSys::CheckItemDayNum)
        .method("AddItemDayNum", &CNetSys::AddItemDayNum)
        .method("GetItemNum", &CNetSys::GetItemNum)
        .method("GetNum", &CNetSys::GetNum)
        .method("GetEquipNumByID", &CNetSys::GetEquipNumByID)
        .method("GetItemNumByGUID", &CountOfStack)
        .method("GetEquipByGUID", &CNetSys::GetEquipByGUID)
        .function("GetItemOneCSByGuid", &CNetSys::GetItemOneCSByGuid)
        .function("GetLastItemOneCSByGuid", &CNetSys::GetLastItemOneCSByGuid)
        .function("GetItemOneCSById", &CNetSys::GetItemOneCSById)
        .function("GetLastItemOneCSById", &CNetSys::GetLastItemOneCSById)
        .method("ReduceItemOne", [](CNetSys& net, std::uint32_t id, std::int64_t count,
                                    OnByDefault refresh) { net.ReduceItemOne(id, count, refresh); })
        .method("ReduceItems", &Take<List<SGReward>>)
        .method("RemoveBagOne", &CNetSys::RemoveBagOne)
        .method("AddBagEquip", &CNetSys::AddBagEquip)
        .method("ReduceBagEquip", &CNetSys::ReduceBagEquip)
        .method("GetAllEquips", &CNetSys::GetAllEquips);
    // Entries under function get no CNetSys to work on, those under method do. GetItemOneCSByGuid
    // above is of the first sort, as CountOfStack shows by calling it without an object. Moving an
    // entry from one to the other changes how scripts have to call it.
    c.method("GetLastBagEquipCapacity", &CNetSys::GetLastBagEquipCapacity)
        .method("GetTotalBagEquipCapacity", &CNetSys::GetTotalBagEquipCapacity)
        .method("GetAddedBagEquipCapacity", &CNetSys::GetAddedBagEquipCapacity)
        .method("HasMaxBagCount", &CNetSys::HasMaxBagCount)
        .method("AddNewBagEquipBlock", &CNetSys::AddNewBagEquipBlock)
        .method("GetLastWareHouseCapacity", &CNetSys::GetLastWareHouseCapacity)
        .method("GetTotalWareHouseCapacity", &CNetSys::GetTotalWareHouseCapacity)
        .method("GetAddedWareHouseCapacity", &CNetSys::GetAddedWareHouseCapacity)
        .method("HasMaxWareHouseCount", &CNetSys::HasMaxWareHouseCount)
        .method("AddNewWareHouseBlock", &CNetSys::AddNewWareHouseBlock)
        .method("PutInWareHouse", &CNetSys::PutInWareHouse)
        .method("TakeOutWareHouseOne", &CNetSys::TakeOutWareHouseOne)
        .method("LockWareHouseEquip", &CNetSys::LockWareHouseEquip)
        .method("GetInWareHouse", &CNetSys::GetInWareHouse)
        .method("SortWareHouse", &CNetSys::SortWareHouse)
        .method("SortBag", &CNetSys::SortBag)
        .method("ClearBag", &CNetSys::ClearBag)
        .method("ShowBagItems", &CNetSys::ShowBagItems)
        .method("AddFakeItems", &CNetSys::AddFakeItems)
        .method("GetEquipItemData", &CNetSys::GetEquipItemData)
        .method("PutInEquipBook", &CNetSys::PutInEquipBook)
        .method("PutOutEquipBook", &CNetSys::PutOutEquipBook)
        .method("TakeRewardEquipBook", &CNetSys::TakeRewardEquipBook)
        .function("SetEquipFixedAffix_new", &CNetSys::SetEquipFixedAffix_new)
        .function("SetEquipBaseAffix_new", &CNetSys::SetEquipBaseAffix_new)
        .function("SetEquipWashAffix_new", &CNetSys::SetEquipWashAffix_new)
        .function("SetEquipRandomAttr", &CNetSys::SetEquipRandomAttr)
        .function("SetEquipRandomAffix", &CNetSys::SetEquipRandomAffix)
        .function("GetAffixRate", &CNetSys::GetAffixRate)
        .function("CheckEquipAffixOne", &CNetSys::CheckEquipAffixOne);
    // A bare member pointer is enough only while the method has a single overload. Once a second
    // one is added, the entry here becomes ambiguous and needs Overload with the parameter types,
    // as AddItems has.
    c.method("RerollOldEquip", &CNetSys::RerollOldEquip)
        .method("ReCollectOldEquip", &CNetSys::ReCollectOldEquip)
        .method("EquipChaosKeep", &CNetSys::EquipChaosKeep)
        .method("EquipTouch", &CNetSys::EquipTouch)
        .method("EquipRot", &CNetSys::EquipRot)
        .method("EquioRot_Back", &CNetSys::EquioRot_Back)
        .method("EquipWaveAttr", &CNetSys::EquipWaveAttr)
        .method("EquipHoleReset", &CNetSys::EquipHoleReset)
        .method("EquipHoleColorReset", &CNetSys::EquipHoleColorReset)
        .method("GoOnChangeColor", &CNetSys::GoOnChangeColor)
        .method("ChangeEquipMainSkill", &CNetSys::ChangeEquipMainSkill)
        .method("SmeltItems", &CNetSys::SmeltItems)
        .method("ItemDecomp", &CNetSys::ItemDecomp)
        .method("UseItemBox", &CNetSys::UseItemBox)
        .method("MaterialCompSome", &CNetSys::MaterialCompSome)
        .method("ItemsCompSome", &CNetSys::ItemsCompSome)
        .method("GemCompSome", &CNetSys::GemCompSome)
        .method("GemCompOne", &CNetSys::GemCompOne)
        .method("GemCompAll", &CNetSys::GemCompAll);
}

// Gives scripts a view of an item without a way to rebuild it: the fields and getters are all
// read-only, and RebuildData, CleanItemBase and the Init methods are not registered. A script that
// wants another item makes a new one. The table rows are not registered either; their values are
// reached through getters such as ItemName and PutLevel.
void ItemBase::Describe(Class<ItemBase>& c) {
    // Only the constructor from id, count and quality goes by the class itself. Those from a
    // record and from a worn slot get names of their own, and the + turns each lambda into a plain
    // function pointer.
    c.constructor<std::uint32_t, std::int64_t, std::uint32_t>()
        .function(
            "OfRecord", +[](Rec<SGItemOneCS> record) { return ItemBase(record); })
        .function(
            "OfSlot", +[](Rec<SGRoleSlotDataCS> slot) { return ItemBase(slot); })
        .readOnly("ItemID", &ItemBase::ItemID)
        .readOnly("oneCS", &ItemBase::oneCS)
        .readOnly("slotCS", &ItemBase::slotCS)
        .readOnly("selectPackage", &ItemBase::selectPackage)
        .readOnly("localNum", &ItemBase::localNum)
        .readOnly("IsNullData", &ItemBase::IsNullData)
        .readOnly("ItemName", &ItemBase::ItemName)
        .readOnly("ItemDesc", &ItemBase::ItemDesc)
        .readOnly("Type", &ItemBase::Type)
        .readOnly("SubType", &ItemBase::SubType)
        .readOnly("PutLevel", &ItemBase::PutLevel)
        .readOnly("BossLevel", &ItemBase::BossLevel)
        .readOnly("EquipStage", &ItemBase::EquipStage)
        .readOnly("ItemStage", &ItemBase::ItemStage)
        .readOnly("Slot", &ItemBase::Slot)
        .readOnly("EquipType", &ItemBase::EquipType)
        .readOnly("EquipAttrType", &ItemBase::EquipAttrType)
        .readOnly("IsLocalData", &ItemBase::IsLocalData)
        .readOnly("ItemGuid", &ItemBase::ItemGuid)
        .readOnly("ItemIndex", &ItemBase::ItemIndex)
        .readOnly("ItemNum", &ItemBase::ItemNum)
        .readOnly("ItemQuality", &ItemBase::ItemQuality)
        .readOnly("ItemLevel", &ItemBase::ItemLevel)
        .readOnly("EquipHole", &ItemBase::EquipHole)
        .readOnly("EquipCombat", &ItemBase::EquipCombat)
        .readOnly("IsLock", &ItemBase::IsLock)
        .readOnly("Lock_Attr", &ItemBase::Lock_Attr)
        .readOnly("Wash_Attr", &ItemBase::Wash_Attr)
        .readOnly("WoerNum", &ItemBase::WoerNum)
        .readOnly("IsWoer", &ItemBase::IsWoer)
        .readOnly("IsWoerOK", &ItemBase::IsWoerOK)
        .readOnly("IsWearEquip", &ItemBase::IsWearEquip)
        .readOnly("RoleIndex", &ItemBase::RoleIndex)
        .readOnly("EnhanceLv", &ItemBase::EnhanceLv)
        .readOnly("IsWareHouseEquip", &ItemBase::IsWareHouseEquip)
        .readOnly("IsSuitSharedData", &ItemBase::IsSuitSharedData);
}
DESCRIBED(ItemBase);

// setSelectedNum is the one entry that changes a row. The chosen count, the yield and the cost are
// read-only because they must move together: a script that could write selectedNum alone would
// leave goalTotalNum and goalCostCoin at the old choice.
void ItemSmeltData::Describe(Class<ItemSmeltData>& c) {
    c.constructor<std::uint32_t, std::int64_t>()
        .method("setSelectedNum", &ItemSmeltData::setSelectedNum)
        .readOnly("IsNull", &ItemSmeltData::IsNull)
        .readOnly("itemData", &ItemSmeltData::itemData)
        .readOnly("totalNum", &ItemSmeltData::totalNum)
        .readOnly("selectedNum", &ItemSmeltData::selectedNum)
        .readOnly("goalItem", &ItemSmeltData::goalItem)
        .readOnly("goalTotalNum", &ItemSmeltData::goalTotalNum)
        .readOnly("goalCostCoin", &ItemSmeltData::goalCostCoin)
        .readOnly("goalRate", &ItemSmeltData::goalRate);
}
DESCRIBED(ItemSmeltData);

// SGReward is registered by a lambda here instead of a Describe method. The comma expression calls
// Register and then yields true, so the flag exists only to run the call during static
// initialisation; nothing reads it.
[[maybe_unused]] static const bool describedReward =
    (Classes::Register("SGReward", typeid(SGReward),
                       [](ClassInfo& info) {
                           // Registered with field, unlike the readOnly members of the two classes
                           // above, since a reward line is plain data.
                           Class<SGReward>(info)
                               .constructor<std::uint32_t, std::int64_t, std::uint32_t>()
                               .field("id", &SGReward::id)
                               .field("count", &SGReward::count)
                               .field("quality", &SGReward::quality);
                       }),
     true);
// The names and numbers repeat the enum in ItemKinds.h by hand, so a value that is added or
// renumbered there has to be changed here as well.
DESCRIBED_ENUM(CoinType, {{"Gold", 1}, {"Diamond", 2}, {"Ad", 3}, {"Item", 4}});
// Kept in step with ItemKinds.h in the same way. These are the values that SortedBy receives as
// its order.
DESCRIBED_ENUM(WareHouseOrderEnum, {{"OrderByPart", 0},
                                    {"OrderByPowerUp", 1},
                                    {"OrderByPowerDown", 2},
                                    {"OrderByQualityUp", 3},
                                    {"OrderByQualityDown", 4},
                                    {"OrderByLevelUp", 5},
                                    {"OrderByLevelDown", 6}});
