/*
 * Presents an item in one form, whether it comes from a stored record, a role's slot, a table row
 * or just an id with a count. The constructors gather what they are given, and InitDataTab then
 * looks up the table rows that fit the item's type. The getters prefer the stored record, which
 * they read afresh on each call, and fall back on the values given at construction or on the
 * table. Missing data never stops a getter: it answers with a neutral value such as 0, -1 or an
 * empty text. Questions about where a piece is kept or shared go to the player's live data.
 */
#include "game/player/items/ItemBase.h"

#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "twins/heroes.h"

namespace {
constexpr int mostCorruptions = 3;
const std::string noText;
}  // namespace

ItemBase::ItemBase(const Rec<SGItemOneCS>& data) { InitItemBase(data); }

ItemBase::ItemBase(const Rec<SGRoleSlotDataCS>& data) : slotCS(data) {
    // Set before the piece is looked at, since the enhancement belongs to the slot and holds for
    // an empty one too.
    localEnhanceLv = EnhanceLv();
    if (data) InitItemBase(data->one);
}

ItemBase::ItemBase(const Rec<ResItemData>& data) : ItemID(data ? data->id : 0), itemTab(data) { InitDataTab(data); }

// For items without a stored record, such as reward lines. The quality counts only for equipment,
// and 0 leaves it to the table.
ItemBase::ItemBase(std::uint32_t id, std::int64_t num, std::uint32_t quality)
    : ItemID(id), itemTab(GetRecordById<ResItemData>(id)), localNum(num), equipQuality(quality) {
    InitDataTab(itemTab);
}

List<ItemBase> ItemBase::FromRewards(const List<SGReward>& lines) { return {lines.begin(), lines.end()}; }

void ItemBase::InitItemBase(const Rec<SGItemOneCS>& one) {
    if (!one) return;
    ItemID = one->id;
    localNum = one->num;
    oneCS = one;
    localEnhanceLv = EnhanceLv();
    itemTab = GetRecordById<ResItemData>(ItemID);
    InitDataTab(itemTab);
}

// Accepts null, which clears the detail rows and the package. At most one of the three detail rows
// is set, so callers must expect null in the others.
void ItemBase::InitDataTab(const Rec<ResItemData>& itemData) {
    const ItemType type = itemData ? itemData->type : ItemType::E_None;
    equipTab = type == ItemType::E_Equip ? GetRecordById<ResEquipData>(itemData->id) : nullptr;
    gemTab = type == ItemType::E_Gem ? GetRecordById<ResGemData>(itemData->id) : nullptr;
    skillStoneTab = type == ItemType::E_Skill ? GetRecordById<ResSkillStoneData>(itemData->id) : nullptr;
    // Cleared before the early return, so an item without a package does not keep the choices of
    // an earlier one.
    selectPackage.clear();
    if (!itemData || itemData->tab.package_id == 0) return;
    if (auto package = GetRecordById<ResDropData>(itemData->tab.package_id))
        for (const SGDropItem& entry : package->drop) selectPackage.Add({entry.id, entry.maxNum});
}

const std::string& ItemBase::ItemName() const { return itemTab ? itemTab->name() : noText; }
const std::string& ItemBase::ItemDesc() const { return itemTab ? itemTab->desc() : noText; }
// Without a row this answers E_All, not the E_None that InitDataTab uses internally.
ItemType ItemBase::Type() const { return itemTab ? itemTab->type : ItemType::E_All; }
ItemType ItemBase::SubType() const { return itemTab ? itemTab->sub_type : ItemType::E_All; }
int ItemBase::PutLevel() const { return itemTab ? itemTab->tab.put_level : 0; }
int ItemBase::BossLevel() const { return itemTab ? itemTab->tab.boss_equip : 0; }
int ItemBase::EquipStage() const { return itemTab ? itemTab->tab.equip_stage : 0; }
std::uint32_t ItemBase::ItemStage() const { return itemTab ? itemTab->tab.stage : 0; }
ItemSlot ItemBase::Slot() const { return equipTab ? equipTab->slot : ItemSlot::E_Null; }
EquipType ItemBase::EquipType() const { return equipTab ? equipTab->equipType : EquipType::E_Nil; }
SGAttrEnum ItemBase::EquipAttrType() const { return equipTab ? equipTab->attrType : SGAttrEnum::E_none; }

// True if no stored piece stands behind the item; a record with id 0 counts as an empty place.
bool ItemBase::IsLocalData() const { return !oneCS || oneCS->id == 0; }
int ItemBase::ItemGuid() const { return oneCS ? oneCS->guid : 0; }
int ItemBase::ItemIndex() const { return oneCS ? oneCS->index : -1; }
std::int64_t ItemBase::ItemNum() const { return oneCS ? oneCS->num : localNum; }

// For equipment the record's quality comes first, then the one given at construction, then the
// table's. With 0 in the record, 4 from the constructor and 2 in the table, the answer is 4. Other
// items always take the table's.
std::uint32_t ItemBase::ItemQuality() const {
    if (!itemTab) return std::uint32_t(ItemQualityEnum::E_QualityWhite);
    if (itemTab->type != ItemType::E_Equip) return itemTab->quality;
    if (oneCS && oneCS->quality != 0) return oneCS->quality;
    return equipQuality != 0 ? equipQuality : itemTab->quality;
}

std::uint32_t ItemBase::ItemLevel() const {
    if (!itemTab) return 0;
    // Only equipment with a record has a level of its own; all else shows the table's.
    return itemTab->type == ItemType::E_Equip && oneCS ? oneCS->equip_level : itemTab->tab.level;
}

int ItemBase::EquipHole() const { return oneCS ? oneCS->equip_hole : 0; }
int ItemBase::EquipCombat() const { return oneCS ? oneCS->combat : 1; }
bool ItemBase::IsLock() const { return oneCS && oneCS->islock; }

const List<std::uint32_t>& ItemBase::Lock_Attr() const {
    // Static, because the method returns a reference that must outlive the call.
    static const List<std::uint32_t> none;
    return oneCS ? oneCS->lock_attr : none;
}

const List<Rec<SGKeyValue>>& ItemBase::Wash_Attr() const {
    static const List<Rec<SGKeyValue>> none;
    return oneCS ? oneCS->wash_attr : none;
}

int ItemBase::WoerNum() const { return oneCS ? oneCS->isRot_wash_num : 0; }
bool ItemBase::IsWoer() const { return oneCS && (oneCS->isRot || WoerNum() > 0); }
// Needs both the isRot mark and a count of at least 3, whereas IsWoer is content with either the
// mark or a count above 0.
bool ItemBase::IsWoerOK() const { return oneCS && oneCS->isRot && WoerNum() >= mostCorruptions; }

int ItemBase::RoleIndex() const { return slotCS ? slotCS->index : -1; }
std::uint32_t ItemBase::EnhanceLv() const {
    return slotCS ? PlayerState::Current().GetRoleSlotEnhanceLv(slotCS->slot) : 0;
}
// Looks the guid up in the warehouse on each call, so the answer stays right after the piece has
// moved.
bool ItemBase::IsWareHouseEquip() const { return oneCS && Net().GetInWareHouse(ItemGuid()); }
bool ItemBase::IsSuitSharedData() const {
    return slotCS && !IsLocalData() && Net().CheckEquipIsSharedByGUID(ItemGuid(), RoleIndex());
}
