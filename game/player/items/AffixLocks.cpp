/*
 * Keeps the locks of a piece in step with its affixes and within its limit. Toggle first lets
 * DropIdle remove locks whose affix is gone, so that they take up no place, then tests the limit,
 * changes the list and saves. Save chooses the store by where the piece lies: warehouse, bag or
 * worn.
 */
#include "game/player/items/AffixLocks.h"

#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Lists.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"

namespace {
constexpr int limitText = 10044;

void Save(const ItemBase& piece) {
    if (piece.IsWareHouseEquip()) return Net().LocalSaveWareHouseData();
    if (!piece.IsWearEquip()) return Net().LocalSaveBagEquipData();
    // For a worn piece the slot is updated first and the suits are saved after it.
    Net().UpdateRoleSlotByGuid(piece.ItemGuid(), false);
    Net().LocalSaveRolePlayerCS();
}
}  // namespace

int AffixLocks::GetLimit(const ItemBase& piece) {
    // Half of the affixes that the quality gives, rounded down: 5 allow 2 locks.
    return GameItemHelper::GetAffixNumByQuality(int(piece.ItemQuality())) / 2;
}

bool AffixLocks::HasAffix(const ItemBase& piece, std::uint32_t affix) {
    return bool(RecordWith(piece.Wash_Attr(), &SGKeyValue::id, affix));
}

AffixLocks::Stones AffixLocks::CountStones(const ItemBase& piece) {
    Stones stones;
    // Locks without a table row, without groups or without their affix on the piece cost no stone.
    for (const std::uint32_t id : piece.Lock_Attr())
        if (const auto affix = AppHelper::GetEquipAffixData(id);
            affix && !affix->buffGroup.empty() && HasAffix(piece, id))
            ++(affix->buffGroup.size() > 1 ? stones.several : stones.single);
    return stones;
}

bool AffixLocks::Toggle(const ItemBase& piece, std::uint32_t affix) {
    DropIdle(piece);
    List<std::uint32_t>& locks = piece.oneCS->lock_attr;
    // Tested only when a lock would be added, so one can be taken off at the limit too.
    if (!locks.Contains(affix) && locks.Count() >= GetLimit(piece)) {
        MessageTipSys::ShowMessage(limitText, {GetLimit(piece)});
        return false;
    }
    if (!locks.Remove(affix)) locks.Add(affix);
    Save(piece);
    return true;
}

void AffixLocks::DropIdle(const ItemBase& piece) {
    // Saves only when a lock was really removed.
    if (std::erase_if(piece.oneCS->lock_attr, [&](std::uint32_t affix) { return !HasAffix(piece, affix); }))
        Save(piece);
}
