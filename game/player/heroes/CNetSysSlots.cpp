// The equipment slots of the suits: wearing, sharing, strengthening and gems. Several suits may wear one piece; each
// holds a copy with the same guid, and the piece is then in no bag.
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Costs.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/items/Wearing.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;

namespace {
namespace text {
constexpr int levelTooLow = 100008, noRoomForOld = 100102, strengthened = 100179;
}
constexpr std::uint32_t wearSound = 11300114;
constexpr std::uint32_t slotBreakFunctions = 3000;  // plus the number of the break-through

// An empty slot still holds a record, with id 0, so the id is tested before the guid. The slot
// itself is returned and not a copy, so a change made through it reaches the suit.
Rec<SGRoleSlotDataCS> SlotWearing(const SGRolePlayerOneCS& suit, int guid) {
    for (const auto& slot : suit.slot_lst)
        if (slot->one->id != 0 && slot->one->guid == guid) return slot;
    return {};
}

// The copy of the piece that a suit other than `index` wears.
Rec<SGItemOneCS> WornByAnother(const CNetSys& net, int guid, int index) {
    // The first match is enough, because UpdateRoleSlotByGuid passes changes of the current suit's
    // piece on to the other copies.
    for (const auto& suit : net.GetAllRolePlayers())
        if (const auto slot = suit->index != index ? SlotWearing(*suit, guid) : nullptr) return slot->one;
    return {};
}

// A piece of the bag or the warehouse: the old piece takes its place there, unless another suit keeps that.
void WearStored(CNetSys& net, SGRoleSlotDataCS& slot, const Rec<SGItemOneCS>& stored) {
    // With an empty slot, or an old piece that another suit still wears, nothing may go back to
    // storage, or a worn piece would also lie in a bag. The slot then takes a copy and the stored
    // record is removed. Otherwise the two pieces change places, which needs no free room.
    if (slot.one->id == 0 || net.CheckEquipIsSharedByGUID(slot.one->guid, slot.index)) {
        slot.one = SGItemOneCS::CloneItemOne(stored);
        return net.RemoveBagOne(stored->guid, true);
    }
    // WornChanged saves and announces the suits and the bag but not the warehouse, so an exchange
    // with the warehouse is reported here.
    if (net.GetInWareHouse(stored->guid)) {
        net.LocalSaveWareHouseData();
        Announce(E_UpdateWareHouseItem);
    }
    SGItemOneCS::SwapItems(slot.one, stored);
}

// A piece of another suit. False when the old piece must go back to the bag and finds no room.
bool WearShared(CNetSys& net, SGRoleSlotDataCS& slot, const Rec<SGItemOneCS>& shared) {
    // Read before the slot is overwritten below, since afterwards the slot holds a piece in either
    // case.
    const bool replaces = slot.one->id != 0;
    // If another suit wears the old piece, that suit's copy keeps it and it must not enter the
    // bag. Otherwise this slot has the last copy, so it goes to the bag before the slot is
    // overwritten. Room is checked first, so a refusal leaves slot and bag as they were.
    if (replaces && !net.CheckEquipIsSharedByGUID(slot.one->guid, slot.index)) {
        if (net.GetLastBagEquipCapacity() <= 0) {
            MessageTipSys::ShowMessage(text::noRoomForOld);
            return false;
        }
        net.AddBagEquip(slot.one, false);
    }
    slot.one = SGItemOneCS::CloneItemOne(shared);
    if (replaces) slot.one->EmptySockets();
    return true;
}

// Goes by the guid, since the view may be older than the piece's last move.
bool Wear(CNetSys& net, const ItemBase& view) {
    if (view.IsNullData() || view.IsLocalData()) return false;
    const int guid = view.ItemGuid();
    const auto stored = net.GetStoredEquip(guid);
    // Storage is asked first, and the other suits only when the guid is not there. Whether
    // `stored` is set also decides further down which of the two ways of wearing is used.
    const ItemBase piece(stored ? stored : WornByAnother(net, guid, net.rolePlayerCS->index));
    const auto slot = net.GetCurrentRoleSlotData(int(piece.Slot()));
    // A piece that the slot already holds is turned down here, so it is neither moved nor has its
    // skills reset.
    if (!slot || slot->one->guid == guid) return false;
    if (!MayWear(piece)) {
        MessageTipSys::ShowMessage(text::levelTooLow);
        return false;
    }
    if (stored)
        WearStored(net, *slot, stored);
    else if (!WearShared(net, *slot, piece.oneCS))
        return false;
    // Comes last because the skill list has to fit the piece that the slot holds now.
    slot->ResetSkillLst(false, 0);
    return true;
}

// Wearing moves pieces between suits and bag, so both are saved together. Callers run this once
// after the last piece, not once for each.
void WornChanged(CNetSys& net) {
    net.LocalSaveRolePlayerCS();
    net.LocalSaveBagData();
    Announce(E_UpdateBagItem, E_UpdateHero);
}

// The number of the break-through that a slot needs to leave this level, or 0.
std::uint32_t BreakThroughAt(std::uint32_t level) {
    // With a step of 10, level 20 gives 2 and level 25 gives 0. Level 0 also gives 0, since 0 / 10
    // is 0, so a new slot needs no break-through. A step of 0 turns break-throughs off and avoids
    // a division by zero.
    const auto step = std::uint32_t(Config(ConfigId::levelsBetweenBreaks));
    return step != 0 && level % step == 0 ? level / step : 0;
}
}  // namespace

// The result is a reference, so the case without a suit needs a list that outlives the call; a
// temporary one would leave the caller with a dangling reference.
const List<Rec<SGRoleSlotDataCS>>& CNetSys::GetCurrentRoleSlotListData() const {
    static const List<Rec<SGRoleSlotDataCS>> none;
    const auto suit = GetRolePlayer();
    return suit ? suit->slot_lst : none;
}

Rec<SGRoleSlotDataCS> CNetSys::GetSlotWearing(int guid) const {
    const auto suit = GetRolePlayer();
    return suit ? SlotWearing(*suit, guid) : nullptr;
}

// `index` is the suit to leave out, so true means that some suit besides that one wears the piece.
bool CNetSys::CheckEquipIsSharedByGUID(int guid, int index) const { return bool(WornByAnother(*this, guid, index)); }

List<ItemBase> CNetSys::GetOtherRolePlayerEquips(int slot) const {
    List<ItemBase> others;
    const auto own = GetCurrentSlotEquip(slot);
    // Guids not to be offered: 0 and the piece that the current suit wears in this slot. The loop
    // also visits the current suit, and this entry filters it out. Each piece found is added, so
    // if the current suit wears guid 5 and two others wear guid 7, guid 7 is listed once.
    List<int> listed{0, own && own->id != 0 ? own->guid : 0};
    for (const auto& suit : GetAllRolePlayers()) {
        const auto theirs = RecordWith(suit->slot_lst, &SGRoleSlotDataCS::slot, slot);
        if (!theirs || theirs->one->id == 0 || listed.Contains(theirs->one->guid)) continue;
        listed.Add(theirs->one->guid);
        others.emplace_back(theirs->Clone(rolePlayerCS->index, false, false));
    }
    return others;
}

// Without `refresh` the piece is still put on, but sound, saving and messages are left to the
// caller.
void CNetSys::PutOnEquip(const ItemBase& item, bool refresh) {
    if (!Wear(*this, item) || !refresh) return;
    AudioMgr::PlaySound(wearSound);
    WornChanged(*this);
}

// A piece that can't be worn is skipped and the rest still go on. Saving and messages follow once
// after the loop, even if no piece was changed.
void CNetSys::PutOnEquipAll(const List<ItemBase>& equips) {
    for (const ItemBase& item : equips) Wear(*this, item);
    if (!equips.empty()) WornChanged(*this);
}

// Sets the lock on the current suit's copy first and then passes it on to the other suits, as
// UpdateRoleSlotByGuid reads from the current suit. Their skills are not reset for this.
void CNetSys::LockCurrentRoleEquip(const ItemBase& data, bool locked) {
    const auto slot = GetSlotWearing(data.ItemGuid());
    if (!slot) return;
    slot->one->islock = locked;
    UpdateRoleSlotByGuid(slot->one->guid, false);
    LocalSaveRolePlayerCS();
    Announce(E_UpdateHero);
}

// A guid that is not among the bag's equipment is passed on to the warehouse. Worn pieces go
// through LockCurrentRoleEquip.
void CNetSys::LockBagEquip(const ItemBase& data, bool locked) {
    const auto piece = GetEquipByGUID(data.ItemGuid());
    if (!piece) return LockWareHouseEquip(data.ItemGuid(), locked);
    piece->islock = locked;
    LocalSaveBagEquipData();
    Announce(E_UpdateBagItem);
}

// Copies the state of the current suit's piece to every other suit that wears the same guid, so
// call it after changing that piece. If the current suit doesn't wear it, there is no source and
// nothing happens.
void CNetSys::UpdateRoleSlotByGuid(int guid, bool resetSkills) {
    const auto current = GetRolePlayer();
    const auto changed = GetSlotWearing(guid);
    if (!changed) return;
    const std::size_t sockets = changed->one->SocketCount();
    for (const auto& suit : GetAllRolePlayers()) {
        const auto slot = suit != current ? SlotWearing(*suit, guid) : nullptr;
        if (!slot) continue;
        // Compared before the resize, after which the sizes would be equal. If a copy has 2
        // sockets and the source 3, the copy gains a 0 and its skills are reset even when the
        // caller did not ask for it.
        const bool resized = slot->one->use_skill.size() != sockets;
        slot->one->use_skill.resize(sockets, 0);
        slot->UpdateOneData(changed, resetSkills || resized);
    }
}

void CNetSys::ResetCurrentSlotSkillLst(int equipSlot) {
    const auto slot = GetCurrentRoleSlotData(equipSlot);
    if (slot && slot->one->id != 0) slot->ResetSkillLst(false, 0);
}

// `slot` is a position counted from 0 here, while RoleSlotStreng and GetSlotStrengCost count slots
// from 1: slot 1 has its level at position 0.
void CNetSys::StrengthLevel(int slot, std::uint32_t level, bool save) {
    if (!Known(HasIndex(rolePlayerCS->slotLevel, slot), "slot at position", slot)) return;
    rolePlayerCS->slotLevel[std::size_t(slot)] = level;
    if (save) LocalSaveRolePlayerCS();
}

List<SGReward> CNetSys::GetSlotStrengCost(int slot, std::uint32_t level) const {
    const std::uint32_t now = GetRoleSlotEnhanceLv(slot), stone = GameItemHelper::GetFitEnhanceStone(slot);
    List<SGReward> cost;
    if (const auto row = AppHelper::GetExpData(now + level)) Append(cost, ToCost(row->slotup, stone));
    // Rows for break-throughs are found by their number and not by the level. With a step of 10,
    // leaving level 20 adds the `slotbreak` cost of row 2 to the `slotup` cost of the level aimed
    // at.
    if (const std::uint32_t number = BreakThroughAt(now))
        if (const auto row = AppHelper::GetExpData(number)) Append(cost, ToCost(row->slotbreak, stone));
    return cost;
}

// Returns a SlotResult or, when the cost can't be paid, what GetShortItem gives for it, so callers
// must tell the two apart. All checks come before Pay, and nothing is changed until it succeeds. A
// null slot counts as slot 0, which has no position and is refused.
int CNetSys::RoleSlotStreng(const Rec<SGRoleSlotDataCS>& slotData, std::uint32_t level, bool refresh) {
    const int slot = slotData ? slotData->slot : 0;
    if (!Known(HasIndex(rolePlayerCS->slotLevel, slot - 1), "slot", slot)) return SlotResult::Refused;
    const std::uint32_t now = GetRoleSlotEnhanceLv(slot), goal = now + level;
    if (now >= GetLevel()) return SlotResult::AtPlayerLevel;
    // `goal > now` turns down a step of 0 and also a sum that wraps round the unsigned range. A
    // level without a row in the table can't be reached.
    if (!Known(goal > now && AppHelper::GetExpData(goal), "next slot level", goal)) return SlotResult::Refused;
    const std::uint32_t breakThrough = BreakThroughAt(now);
    // Break-through 2 asks for function 3002. The check uses the level before the step, so the
    // lock holds a slot at the border.
    if (breakThrough != 0 && !GameItemHelper::CheckFuncUnlock(slotBreakFunctions + breakThrough)) {
        MessageTipSys::ShowMessage(GameItemHelper::GetFuncUnlockTip(slotBreakFunctions + breakThrough));
        return SlotResult::Locked;
    }
    // Must be worked out before StrengthLevel, because the cost starts from the slot's present
    // level.
    const List<SGReward> cost = GetSlotStrengCost(slot, level);
    if (!Pay(cost)) return int(GetShortItem(cost));
    if (breakThrough != 0) ReportProgress(AchieveEnum::E_EquipBreakNum);
    StrengthLevel(slot - 1, goal, refresh);
    ReportProgress(AchieveEnum::E_EquipEnhNum);
    MessageTipSys::ShowMessage(text::strengthened);
    if (refresh) Announce(E_UpdateHero);
    return SlotResult::Done;
}

void CNetSys::PutOnGem(int slot, int gemIndex, std::uint32_t putOngemId) {
    const auto data = Known(GetCurrentRoleSlotData(slot), "slot", slot);
    if (!data || !Known(HasIndex(data->gem_lst, gemIndex), "gem place", gemIndex)) return;
    const std::uint32_t old = data->gem_lst[std::size_t(gemIndex)];
    // Without this, putting in the gem that is already there would pay for it and hand it back.
    if (old == putOngemId) return;
    if (putOngemId != 0) {
        // Payment is the last check, so a refusal leaves the old gem in its place. Id 0 only takes
        // the old gem out and skips this block.
        if (!KnownRow<ResGemData>("gem", putOngemId) || !Pay({{putOngemId, 1}})) return;
        ReportProgress(AchieveEnum::E_GainGemNum);
    }
    data->gem_lst[std::size_t(gemIndex)] = putOngemId;
    AddItemOne(old, 1);
    LocalSaveRolePlayerCS();
    Announce(E_UpdateHero);
}
