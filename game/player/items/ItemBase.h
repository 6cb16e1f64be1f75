#pragma once
// One item as pages and rules see it: an owned stack or piece, a worn piece, a plain line of a reward or cost, or an
// empty cell. A small value that is copied freely; its record is the authority's and is read live, never changed here.
//
//     ItemBase stone(AppHelper::chaos_stone_1, 5), piece(net.bagEquipCS->array[0]);
#include <concepts>
#include <string>

#include "game/core/types/SGAttrInfo.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

template <class T>
class Class;
struct ResEquipData;
struct ResGemData;
struct ResItemData;
struct ResSkillStoneData;
struct SGItemOneCS;
struct SGRoleSlotDataCS;

class ItemBase {
public:
    ItemBase() = default;
    explicit ItemBase(const Rec<SGItemOneCS>& data);
    explicit ItemBase(const Rec<SGRoleSlotDataCS>& data);
    explicit ItemBase(const Rec<ResItemData>& data);
    explicit ItemBase(const SGReward& line) : ItemBase(line.id, line.count, line.quality) {}
    ItemBase(std::uint32_t id, std::int64_t num, std::uint32_t quality = 0);
    template <std::floating_point Number>
    ItemBase(std::uint32_t id, Number num, std::uint32_t quality = 0) : ItemBase(id, std::int64_t(num), quality) {}
    static List<ItemBase> FromRewards(const List<SGReward>& lines);
    static void Describe(Class<ItemBase>& c);

    void InitItemBase(const Rec<SGItemOneCS>& one);  // keeps the slot
    void InitDataTab(const Rec<ResItemData>& itemData);
    void CleanItemBase() { *this = ItemBase(); }
    void RebuildData(const Rec<SGItemOneCS>& data) { *this = ItemBase(data); }
    void RebuildData(const Rec<SGRoleSlotDataCS>& data) { *this = ItemBase(data); }
    void RebuildData(std::uint32_t id, std::int64_t num, std::uint32_t quality) { *this = ItemBase(id, num, quality); }
    ItemBase Clone() const { return *this; }
    SGReward ToReward() const { return {ItemID, ItemNum(), equipQuality}; }

    std::uint32_t ItemID = 0;
    Rec<SGItemOneCS> oneCS;        // of an owned item; wearing exchanges contents, so only the guid names a piece
    Rec<SGRoleSlotDataCS> slotCS;  // of a worn piece
    Rec<ResItemData> itemTab;      // none: an empty item
    Rec<ResEquipData> equipTab;
    Rec<ResGemData> gemTab;
    Rec<ResSkillStoneData> skillStoneTab;
    List<SGReward> selectPackage;      // the entries of its package, each with its greatest count
    std::int64_t localNum = 0;         // the count of an item without a record
    std::uint32_t localEnhanceLv = 0;  // EnhanceLv when the item was built
    std::uint32_t equipQuality = 0;    // of equipment without a quality in its record; 0: the row's

    // From the rows.
    bool IsNullData() const { return !itemTab; }
    const std::string& ItemName() const;
    const std::string& ItemDesc() const;
    ItemType Type() const;  // E_All without a row
    ItemType SubType() const;
    int PutLevel() const;   // the player level that wearing it needs
    int BossLevel() const;  // grade 1 to 5 of boss equipment, else 0
    int EquipStage() const;
    std::uint32_t ItemStage() const;  // of a gem
    ItemSlot Slot() const;
    Res_Table::EquipType EquipType() const;
    SGAttrEnum EquipAttrType() const;

    // From the record, where there is one.
    bool IsLocalData() const;  // the player does not own it
    int ItemGuid() const;
    int ItemIndex() const;  // -1 without a record
    std::int64_t ItemNum() const;
    std::uint32_t ItemQuality() const;
    std::uint32_t ItemLevel() const;
    int EquipHole() const;
    int EquipCombat() const;  // 1 without a record
    bool IsLock() const;
    const List<std::uint32_t>& Lock_Attr() const;
    const List<Rec<SGKeyValue>>& Wash_Attr() const;
    int WoerNum() const;    // how often it was corrupted
    bool IsWoer() const;    // at least once
    bool IsWoerOK() const;  // as often as it can be

    // Where it is. The last three search the authority's lists.
    bool IsWearEquip() const { return bool(slotCS); }
    int RoleIndex() const;  // the suit that wears it, else -1
    std::uint32_t EnhanceLv() const;
    bool IsWareHouseEquip() const;
    bool IsSuitSharedData() const;  // another suit wears it too
};
