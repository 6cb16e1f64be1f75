// Granting items, counting them and taking them back.
#include "engine/base/Random.h"
#include "game/core/framework/DebugX.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/NotifyNewEquip.h"
#include "game/player/items/SkillCatalogue.h"
#include "game/player/platform/GameSettings.h"
#include "twins/activities.h"
#include "twins/heroes.h"

using enum Pb::CNetMsgID;
using Items = CNetSys::Items;

namespace {
constexpr int dayLimitText = 100152;
constexpr int greatestStack = std::numeric_limits<int>::max();

// Items of which a day gives only so many, and the configuration value that says how many.
constexpr std::pair<std::uint32_t, std::uint32_t> dayLimits[] = {{AppHelper::red_bag, ConfigId::redPacketsADay},
                                                                 {AppHelper::table_item, ConfigId::wheelTicketsADay},
                                                                 {AppHelper::dragon_item, ConfigId::dragonScalesADay}};

// Caps large counts instead of letting them wrap, so 3,000,000,000 becomes 2,147,483,647. There is
// no lower bound, as the callers here pass counts that are not negative.
int ToInt(std::int64_t count) { return int(std::min<std::int64_t>(count, greatestStack)); }
// The size of a count without its sign, so a cost written as -5 or as 5 takes 5. The smallest
// 64-bit number has no positive counterpart, so it is raised by one before std::abs sees it.
std::int64_t Amount(std::int64_t count) { return std::abs(std::max(count, -std::numeric_limits<std::int64_t>::max())); }

// An id without a row in the item table counts as not being equipment. A true answer therefore
// also promises that GetItemData gives a row, which GrantAll relies on.
bool IsEquip(std::uint32_t id) {
    const auto row = AppHelper::GetItemData(id);
    return row && row->type == ItemType::E_Equip;
}

// Unlike ToRewards, with the lines below 1: a cost may be written as a negative count.
List<SGReward> EveryLineOf(const List<Rec<SGKeyValue>>& lines) {
    List<SGReward> rewards;
    for (const auto& line : lines)
        if (line) rewards.emplace_back(*line);
    return rewards;
}

// Visits the equipment in the bag, the warehouse, the equipment book and the slots of every suit.
// Null pieces and pieces with id 0 are passed over, so visit may read its piece without checking.
// CheckBagGuid depends on this list of places being whole: a new place for equipment has to be
// added here too.
template <class Visit>
void ForEachEquip(const CNetSys& net, Visit visit) {
    const auto visitPiece = [&](const Rec<SGItemOneCS>& piece) {
        if (piece && piece->id != 0) visit(piece);
    };
    for (const auto& piece : net.bagEquipCS->array) visitPiece(piece);
    for (const auto& piece : net.warehouseCS->array) visitPiece(piece);
    for (const auto& entry : net.equipBookCS->equip_Data) visitPiece(entry->item_Data);
    for (const auto& suit : net.rolePlayerCS->roleplayers)
        for (const auto& slot : suit->slot_lst) visitPiece(slot->one);
}

std::int64_t CountOf(const Items& list, std::uint32_t id) {
    // Summed in 64 bits, because several stacks together can exceed what the int of one stack
    // holds.
    std::int64_t count = 0;
    for (const auto& stack : list)
        if (stack->id == id) count += stack->num;
    return count;
}

// The answer tells whether the list held the piece. RemoveBagOne uses it to go on to the next
// store, and ReduceBagEquip to save only after a real change.
bool RemoveByGuid(Items& list, int guid) { return list.Remove(CNetSys::GetLastItemOneCSByGuid(list, guid)); }

// Counts the grant against the item's limit for the day, if it has one. The grant that crosses it is given whole.
bool PassesDayLimit(CNetSys& net, std::uint32_t id, std::int64_t count) {
    for (const auto& [item, config] : dayLimits) {
        if (item != id) continue;
        // Read before the counter grows, since the answer is about the state before this grant.
        // With a limit of 10 and 8 already counted, a grant of 5 passes and leaves the counter at
        // 13; the next grant is refused.
        const bool passes = !net.CheckItemDayNum(id);
        if (passes) net.AddItemDayNum(id, ToInt(count), Config(config));
        // Asked again after counting, so the player sees the message both on the grant that
        // reaches the limit and on each one refused after it.
        if (net.CheckItemDayNum(id)) MessageTipSys::ShowMessage(dayLimitText, id, 0);
        return passes;
    }
    // Items outside the table have no limit and leave no counter behind.
    return true;
}

void ItemBagChanged(CNetSys& net) {
    net.LocalSaveBagItemData();
    Announce(E_UpdateBagItem);
}

// The bag is saved in either case; board decides only whether the screens are told.
void EquipBagChanged(CNetSys& net, bool board) {
    net.LocalSaveBagEquipData();
    if (board) Announce(E_UpdateBagItem);
}

// Makes the pieces one at a time, because each rolls its own sockets, skill and affixes. The
// answer is true only if every piece was kept: of 3 pieces with one taken apart, made is 2 and the
// line counts as failed although two pieces lie in the bag.
bool GrantEquipment(CNetSys& net, const ResItemData& row, std::int64_t count, std::uint32_t quality, bool board) {
    if (!Known(AppHelper::GetEquipData(row.id), "equipment", row.id)) return false;
    // Zero means that the caller names no quality, so the one from the item table holds. This must
    // come before the loop, whose condition asks the settings about the quality.
    if (quality == 0) quality = row.quality;
    std::int64_t made = 0;
    // A full bag ends the loop unless the settings take this quality apart, since such a piece
    // turns into material and needs no place.
    for (std::int64_t i = 0; i < count && (net.GetLastBagEquipCapacity() > 0 || GameSettings::AutoDecompose(quality));
         ++i) {
        const auto piece = net.AddNewEquipMed(row.id, 1, quality, row.tab.level);
        if (!piece) continue;  // taken apart at once
        ++made;
        if (!board) continue;
        // Saved before the event goes out, so that listeners meet a bag that is already stored.
        // Without board, saving falls to the caller, or to the partial case below.
        net.LocalSaveBagEquipData();
        NotifyNet::Event::Fire(E_UpdateBagItem, NotifyNewEquip(piece));
    }
    // The caller hears only that the line failed, so it would not save the pieces that did arrive.
    if (made > 0 && made < count && !board) EquipBagChanged(net, true);
    return made == count;
}

bool GrantGoods(CNetSys& net, const ResItemData& row, std::int64_t count, bool board) {
    // The first copy of a skill book that is still locked is spent on unlocking it, and only the
    // rest go on to the bag: of 3 copies, 2 are stored.
    if (row.type == ItemType::E_Skill && !net.GetRoleUnLockedSkillDataReal(row.id)) {
        net.UnlockSkillBook(row.id);
        --count;
    }
    // Pets are added one by one and monster chips go to a count of their own. Whatever is left
    // becomes stacks in the item bag, under the stack limit of its row.
    if (row.type == ItemType::E_Pet)
        for (std::int64_t i = 0; i < count; ++i) net.AddPetByID(row.id);
    else if (row.sub_type == ItemType::E_MonsterChip)
        net.Setmblist_num(row.id, count);
    else if (net.AddItemMed(row.id, count, row.tab.stack_num) < 1)
        return false;
    if (board) ItemBagChanged(net);
    return true;
}

// False when the line did not arrive whole.
bool Grant(CNetSys& net, const ResItemData& row, std::int64_t count, std::uint32_t quality, bool board) {
    // Ids are tested before types, so coins, diamonds and experience never reach the bags. Money
    // and experience save and announce themselves, which is why board is passed on only for
    // equipment and goods.
    if (row.id == AppHelper::coin_stone) return net.AddMoney(CoinType::Gold, std::uint64_t(count));
    if (row.id == AppHelper::gold_stone) return net.AddMoney(CoinType::Diamond, std::uint64_t(count));
    if (row.type == ItemType::E_Equip) return GrantEquipment(net, row, count, quality, board);
    if (row.id == AppHelper::exp_stone)
        net.SetExp(std::uint64_t(count));
    else if (row.type == ItemType::E_Title)
        net.TitleRecord(row.id);
    else
        return GrantGoods(net, row, count, board);
    return true;
}

// Grants every line and queues the bags that it touched. Answers the lines that arrived; for the player's eyes also
// what the pieces gave that his settings took apart at once.
List<ItemBase> GrantAll(CNetSys& net, const List<SGReward>& rewards, bool toast) {
    // Lines that arrive keep the order in which they were asked for, and the salvaged material
    // follows them.
    List<ItemBase> granted;
    List<SGReward> salvaged;
    const auto arrived = [&](const SGReward& line) {
        const ItemBase& item = granted.emplace_back(line);
        if (toast)
            MessageTipSys::ShowMessage(
                GoodsText::gained,
                {GameItemHelper::GetStringColorByQuality(item.ItemName(), int(item.ItemQuality())), line.count});
    };
    for (const SGReward& line : rewards) {
        // The material is looked up only when toasts are wanted and the line is equipment.
        // Otherwise the id stays 0, so nothing is reported as salvaged.
        const std::uint32_t material = toast && IsEquip(line.id) ? AppHelper::GetItemData(line.id)->tab.decomp : 0;
        // Salvage happens deep inside AddNewEquipMed, which reports no amount, so it is measured
        // as the difference in stock. With 20 before and 28 after the line, 8 were gained.
        const std::int64_t before = net.GetNum(material);
        // Passes false for board and tip, because this function does the saving, announcing and
        // showing itself, once for each line.
        const auto row = net.AddItemOne(line.id, line.count, line.quality, false, false);
        if (const std::int64_t gained = net.GetNum(material) - before; gained > 0)
            AddReward(salvaged, {material, gained});
        // This check has to stay below the measuring of salvage: a line whose pieces were taken
        // apart answers null, yet its material did arrive.
        if (!row) continue;
        arrived(line);
        if (row->type == ItemType::E_Equip)
            EquipBagChanged(net, true);
        else if (!AppHelper::IsCoinType(line.id))
            ItemBagChanged(net);
    }
    for (const SGReward& line : salvaged) arrived(line);
    return granted;
}

void ShowGained(const List<ItemBase>& items) {
    if (!items.empty()) AbovePlayer::Get().ShowItems(items);
}

// The number of sockets is random up to what the table row allows, except that the base weapon
// gets exactly one if its row allows sockets at all.
int RollSockets(const ResEquipData& equip) {
    if (equip.equip_holes < 1) return 0;
    return equip.id == AppHelper::base_weapon ? 1 : GameItemHelper::GetHoleByRate(equip.equip_holes);
}

List<std::uint32_t> RollSocketColors(const ResEquipData& equip, int sockets) {
    if (equip.id != AppHelper::base_weapon) return GameItemHelper::GetSkillHoleColor(sockets, equip.attrType);
    // The base weapon leaves nothing to chance: its sockets are all red.
    return List<std::uint32_t>(std::size_t(sockets), std::uint32_t(SkillHoleColor::red));
}

// Skills named by the equipment's own row come first and one of them is picked at random. Without
// such a list the pick is made among the skills that suit the slot and attribute type. Zero means
// no main skill; this is the answer for the base weapon, for equipment that cannot carry one and
// for an empty catalogue.
std::uint32_t RollMainSkill(const Rec<ResEquipData>& equip) {
    if (!equip->skill_list.empty()) return PickAny(equip->skill_list);
    if (equip->id == AppHelper::base_weapon || !GameItemHelper::JudgeCanPutSkill(equip)) return 0;
    const auto& skills =
        SkillCatalogue::GetAllSkillsByType(GameItemHelper::GetEquipSlotSkill(int(equip->slot)), equip->attrType);
    return skills.empty() ? 0 : PickAny(skills)->id;
}

// The entry is in the list before the caller has filled it, and the handle returned refers to that
// same entry. The caller sets the remaining fields through it and sees to the saving.
Rec<SGItemOneCS> AppendEntry(Items& list, int guid, std::uint32_t id, int num) {
    auto entry = Rec<SGItemOneCS>::Make();
    entry->guid = guid;
    entry->id = id;
    entry->num = num;
    list.Add(entry);
    return entry;
}
}  // namespace

// The way in for one line: it checks the id, then the day's limit, then lets Grant choose the
// store. The row comes back only if the line arrived whole. An empty answer does not prove that
// nothing changed, since part of the equipment may have been kept or taken apart.
Rec<ResItemData> CNetSys::AddItemOne(std::uint32_t id, std::int64_t count, std::uint32_t quality, bool board,
                                     bool tip) {
    if (count <= 0 || id == 0) return {};
    const auto row = AppHelper::GetItemData(id);
    if (!row) {
        DebugX::LogError("物品表中不存在该物品：{0}", id);
        return {};
    }
    // The order matters: a line refused by the day's limit must never reach Grant.
    if (!PassesDayLimit(*this, id, count) || !Grant(*this, *row, count, quality, board)) return {};
    if (tip) ShowGained({ItemBase(id, count, quality)});
    return row;
}

void CNetSys::AddItems(const List<SGReward>& rewards, bool show) {
    List<ItemBase> granted = GrantAll(*this, rewards, show);
    // Sent even if no line arrived, so screens refresh after every call.
    Announce(E_UpdateBagItem);
    // Pets have been granted and toasted by now; they are only left out of the panel that
    // ShowGained opens.
    std::erase_if(granted, [](const ItemBase& item) { return item.Type() == ItemType::E_Pet; });
    if (show) ShowGained(granted);
}

// Lines with a count below 1 survive the conversion, but AddItemOne refuses them.
void CNetSys::AddItems(const List<Rec<SGKeyValue>>& rewards, bool show) { AddItems(EveryLineOf(rewards), show); }

// Unlike AddItems, this keeps pets in the panel and in the answer, and sends no closing
// announcement. The answer holds what arrived, which can be shorter than the request or include
// salvaged material.
List<ItemBase> CNetSys::AddItemsReturn(const List<SGReward>& rewards, bool show) {
    const List<ItemBase> granted = GrantAll(*this, rewards, show);
    if (show) ShowGained(granted);
    return granted;
}

// Only equipment needs places, one for each piece; stacks and money always fit. Pieces that the
// settings would take apart are counted as well, so the answer leans towards refusing.
bool CNetSys::HasRoomFor(const List<SGReward>& rewards) const {
    std::int64_t pieces = 0;
    for (const SGReward& line : rewards)
        if (line.count > 0 && IsEquip(line.id)) AddUpTo(pieces, line.count);
    // A reward without equipment passes before the room is looked at, whatever the state of the
    // bag.
    return pieces == 0 || pieces <= GetLastBagEquipCapacity();
}

bool CNetSys::CheckRoomFor(const List<SGReward>& rewards) const {
    const bool fits = HasRoomFor(rewards);
    if (!fits) MessageTipSys::ShowMessage(GoodsText::bagFull);
    return fits;
}

// Tops up the last stack that still has room, then opens new ones until the count is used up. With
// a limit of 99 and a stack of 90, adding 120 puts in 9, then makes stacks of 99 and 12. Nothing
// is saved here; that is left to the caller.
std::int64_t CNetSys::AddItemMed(std::uint32_t id, std::int64_t count, int stackLimit) {
    if (id == 0 || count <= 0) return 0;
    // A limit below 1 means that the item has none. The value passed on is therefore above 0,
    // which matters because GetLastItemOneCSById reads 0 as "any stack, even a full one".
    const int limit = stackLimit > 0 ? stackLimit : greatestStack;
    for (std::int64_t left = count; left > 0;) {
        auto stack = GetLastItemOneCSById(bagItemCS->array, id, limit);
        if (!stack) stack = AppendEntry(bagItemCS->array, CheckBagGuid(), id, 0);
        // The stack found is below the limit, so at least 1 is added on each round and the loop
        // comes to an end.
        const int added = ToInt(std::min(left, std::int64_t(limit) - stack->num));
        stack->num += added;
        left -= added;
    }
    return count;
}

// Rolls one new entry of equipment and puts it in the bag. The answer is empty when the id or
// count is bad, when the piece was taken apart, and when the bag is full. A piece that is kept has
// not been saved yet; the caller does that.
Rec<SGItemOneCS> CNetSys::AddNewEquipMed(std::uint32_t id, int count, std::uint32_t quality, std::uint32_t level) {
    const auto row = AppHelper::GetItemData(id);
    const auto equip = AppHelper::GetEquipData(id);
    if (!row || !equip || count < 1) return {};
    // Rolled before anything is stored, because the number of sockets helps decide whether the
    // piece is kept.
    const int sockets = RollSockets(*equip);
    const bool hasRoom = GetLastBagEquipCapacity() > 0;
    // Only a piece with all sockets is spared, and a full bag spares none.
    if ((sockets != mostSockets || !hasRoom) && GameSettings::AutoDecompose(quality)) {
        const auto material = AppHelper::GetItemData(row->tab.decomp);
        // The yield is the count times the quality, so one piece of quality 4 gives 4 of the
        // material.
        if (material) AddItemMed(material->id, std::int64_t(count) * quality, material->tab.stack_num);
        ItemBagChanged(*this);
        return {};
    }
    if (!hasRoom) return {};
    const auto piece = AppendEntry(bagEquipCS->array, CheckBagGuid(), id, count);
    // A piece with all sockets starts out locked unless the SixHolesToggle setting is on.
    piece->islock = sockets == mostSockets && !GameSettings::SixHolesToggle();
    piece->quality = quality;
    piece->equip_level = level;
    piece->equip_skill = RollMainSkill(equip);
    piece->equip_hole = sockets;
    piece->hole_color = RollSocketColors(*equip, sockets);
    piece->EmptySockets();
    SetEquipFixedAffix_new(piece);
    SetEquipBaseAffix_new(piece, false);
    SetEquipWashAffix_new(piece);
    // Combat is worked out from the finished piece, so this has to follow the skill, the sockets
    // and the affixes.
    piece->combat = RoleDataHelper::CallEquipCombat(*piece);
    return piece;
}

// Goes straight to the item bag, past the day's limit, the choice by type and the notices. The
// stack limit of the row is ignored as well: 500 of an item that stacks to 99 end up in one stack.
void CNetSys::AddFakeItems(std::uint32_t id, int count) {
    if (count <= 0 || !Known(AppHelper::GetItemData(id), "item", id)) return;
    AddItemMed(id, count, greatestStack);
    LocalSaveBagItemData();
}

// Draws random numbers until one is free in the item bag and in every place that ForEachEquip
// visits. A check of one bag would not do, because pieces keep their guid as they move between
// stores.
int CNetSys::CheckBagGuid() const {
    for (;;) {
        const int guid = int(Random::Bits());
        // Zero is never given out, since ItemBase::ItemGuid answers 0 when there is no record.
        bool used = guid == 0 || GetItemOneCSByGuid(bagItemCS->array, guid);
        ForEachEquip(*this, [&](const Rec<SGItemOneCS>& piece) { used |= piece->guid == guid; });
        if (!used) return guid;
    }
}

Items CNetSys::GetAllEquips() const {
    Items all;
    ForEachEquip(*this, [&](const Rec<SGItemOneCS>& piece) { all.Add(piece); });
    return all;
}

// A day's counter keeps the count in `id2` and the limit in `level`.
bool CNetSys::CheckItemDayNum(std::uint32_t id) const {
    // True means that the limit has been reached. An item without a counter, as after a reset, has
    // not reached it.
    const auto counter = RecordWith(shopCS->day_item_num, &SGKeyValue::id, id);
    return counter && std::cmp_greater_equal(counter->id2, counter->level);
}

void CNetSys::AddItemDayNum(std::uint32_t id, int count, int dayMax) {
    const auto counter = FindOrAdd(shopCS->day_item_num, &SGKeyValue::id, id);
    // A negative count adds nothing, so the day's total cannot go down.
    AddUpTo(counter->id2, std::max(count, 0));
    // The limit is written again with each grant, so a changed configuration value takes effect at
    // the next one.
    counter->level = std::uint32_t(std::max(dayMax, 0));
    LocalSaveShopData();
}

void CNetSys::ResetDayItemGetNum() {
    shopCS->day_item_num.clear();
    LocalSaveShopData();
}

int CNetSys::GetItemNum(std::uint32_t id) const { return bagItemCS ? ToInt(CountOf(bagItemCS->array, id)) : 0; }

// Answers for money as well as for stacks, which lets costs and salvage treat both alike.
// Equipment in its own bag is not counted.
std::int64_t CNetSys::GetNum(std::uint32_t id) const {
    if (id != AppHelper::coin_stone && id != AppHelper::gold_stone)
        return bagItemCS ? CountOf(bagItemCS->array, id) : 0;
    const std::uint64_t balance = id == AppHelper::coin_stone ? GetCoin() : GetDiamond();
    // Balances are unsigned; without the cap a huge one would turn negative here.
    return std::int64_t(std::min<std::uint64_t>(balance, std::numeric_limits<std::int64_t>::max()));
}

int CNetSys::GetEquipNumByID(std::uint32_t id) const {
    const auto piece = GetItemOneCSById(bagEquipCS->array, id);
    return piece ? piece->num : 0;
}

Rec<SGItemOneCS> CNetSys::GetEquipByGUID(int guid) const { return GetItemOneCSByGuid(bagEquipCS->array, guid); }

// Looks in the bag first, then in the warehouse. Pieces that are worn or lie in the equipment book
// are not found.
Rec<SGItemOneCS> CNetSys::GetStoredEquip(int guid) const {
    const auto inBag = GetEquipByGUID(guid);
    return inBag ? inBag : GetItemOneCSByGuid(warehouseCS->array, guid);
}

Rec<SGItemOneCS> CNetSys::GetItemOneCSByGuid(const Items& list, int guid) {
    return RecordWith(list, &SGItemOneCS::guid, guid);
}

Rec<SGItemOneCS> CNetSys::GetItemOneCSById(const Items& list, std::uint32_t id) {
    return RecordWith(list, &SGItemOneCS::id, id);
}

// Searches from the end, where new entries are added, and answers null if there is no match.
Rec<SGItemOneCS> CNetSys::GetLastItemOneCSByGuid(const Items& list, int guid) {
    const auto found = std::find_if(list.rbegin(), list.rend(), [&](const auto& one) { return one->guid == guid; });
    return found == list.rend() ? nullptr : *found;
}

// With a limit above 0 only a stack that still has room matches; with 0 any stack of the item
// does.
Rec<SGItemOneCS> CNetSys::GetLastItemOneCSById(const Items& list, std::uint32_t id, int stackLimit) {
    const auto found = std::find_if(list.rbegin(), list.rend(), [&](const auto& one) {
        return one->id == id && (stackLimit == 0 || one->num < stackLimit);
    });
    return found == list.rend() ? nullptr : *found;
}

// Takes one line from the store that its id belongs to, ignoring the sign of the count. Money is
// taken whole or not at all, while a bag gives up as much as it holds. Nothing here reports a
// shortage, so a caller that cares checks first, as Pay does.
void CNetSys::ReduceItemOne(std::uint32_t id, std::int64_t count, bool refresh) {
    if (id == 0 || count == 0) return;
    if (id == AppHelper::coin_stone || id == AppHelper::gold_stone) {
        ReduceMoney(id == AppHelper::coin_stone ? CoinType::Gold : CoinType::Diamond, std::uint64_t(Amount(count)));
    } else if (IsEquip(id)) {
        ReduceBagMed(bagEquipCS->array, id, count);
        if (refresh) EquipBagChanged(*this, true);
    } else {
        ReduceBagMed(bagItemCS->array, id, count);
        if (refresh) ItemBagChanged(*this);
    }
}

void CNetSys::ReduceItems(const List<SGReward>& cost, bool refresh) {
    // Each line is taken without a refresh, so that the bags are saved and announced once at the
    // end. With refresh false that remains the caller's task; money is saved in any case.
    for (const SGReward& line : cost) ReduceItemOne(line.id, line.count, false);
    if (!refresh) return;
    LocalSaveBagData();
    Announce(E_UpdateBagItem);
}

void CNetSys::ReduceItems(const List<Rec<SGKeyValue>>& cost, bool refresh) { ReduceItems(EveryLineOf(cost), refresh); }

// The greatest stacks go first.
void CNetSys::ReduceBagMed(Items& list, std::uint32_t id, std::int64_t count) {
    // Works on a separate list, because emptied stacks are removed from the real one during the
    // loop.
    Items stacks;
    std::ranges::copy_if(list, std::back_inserter(stacks), [&](const auto& stack) { return stack->id == id; });
    SortByKey(stacks, [](const auto& stack) { return -stack->num; });
    // An id of 0 makes the amount 0, and nothing is taken.
    std::int64_t left = id != 0 ? Amount(count) : 0;
    for (const auto& stack : stacks) {
        if (left == 0) return;
        // Taking 120 from stacks of 5, 99 and 40 uses up the 99, leaves 19 of the 40 and does not
        // touch the 5.
        const int taken = std::min(ToInt(left), stack->num);
        left -= taken;
        stack->num -= taken;
        if (stack->num == 0) list.Remove(stack);
    }
}

// Removes the entry whole, however many it counts, from the first store that has the guid: item
// bag, equipment bag, then warehouse. The warehouse is announced even if board is false.
void CNetSys::RemoveBagOne(int guid, bool board) {
    if (RemoveByGuid(bagItemCS->array, guid)) {
        LocalSaveBagItemData();
        if (board) Announce(E_UpdateBagItem);
    } else if (RemoveByGuid(bagEquipCS->array, guid)) {
        EquipBagChanged(*this, board);
    } else if (RemoveByGuid(warehouseCS->array, guid)) {
        LocalSaveWareHouseData();
        Announce(E_UpdateWareHouseItem);
    }
}

void CNetSys::AddBagEquip(const Rec<SGItemOneCS>& piece, bool board) {
    // Refuses without a message, and a guid that is already in the bag counts as a reason, so the
    // same piece cannot be put in twice.
    if (!piece || piece->id == 0 || GetEquipByGUID(piece->guid) || GetLastBagEquipCapacity() <= 0) return;
    // The bag gets a clone, so later changes to the caller's piece do not reach it.
    bagEquipCS->array.Add(SGItemOneCS::CloneItemOne(piece));
    EquipBagChanged(*this, board);
}

void CNetSys::ReduceBagEquip(int guid, bool board) {
    if (RemoveByGuid(bagEquipCS->array, guid)) EquipBagChanged(*this, board);
}
