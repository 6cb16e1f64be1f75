// Items that become other items: smelted, taken apart, unpacked or merged.
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/items/ItemSmeltData.h"
#include "game/player/items/MergeRecipe.h"
#include "game/player/platform/GameSettings.h"
#include "twins/items.h"

using enum Pb::CNetMsgID;
using App = AppHelper;

namespace {
namespace text {
constexpr int tooDearToMerge = 100057, tooDearToSmelt = 100117, stillEmpty = 801202;
}
constexpr std::uint32_t mergeSound = 11300115;

// Stones that taking equipment apart gives on top, by the equipment's stage, and the configuration value of their
// count.
struct Bonus {
    // By stage, from 1 to 3.
    std::uint32_t stones[3];
    std::uint32_t countConfig;
};
constexpr Bonus forSixSockets[] = {
    {{App::hole_stone_1, App::hole_stone_2, App::hole_stone_3}, ConfigId::sixSocketHoleStones},
    {{App::wave_stone_1, App::wave_stone_2, App::wave_stone_3}, ConfigId::sixSocketWaveStones}};
constexpr Bonus forPinkSet[] = {
    {{App::chaos_stone_1, App::chaos_stone_2, App::chaos_stone_3}, ConfigId::pinkSetChaosStones},
    {{App::lock_stone_1, App::lock_stone_2, App::lock_stone_3}, ConfigId::pinkSetLockStones}};
constexpr int highestStage = 3;

void AddBonus(List<SGReward>& yield, std::span<const Bonus> bonuses, int stage, int times) {
    // A stage outside 1 to 3 falls back to the first stone: stage 2 gives stones[1], stage 5 gives
    // stones[0].
    const int grade = stage >= 1 && stage <= highestStage ? stage - 1 : 0;
    for (const Bonus& bonus : bonuses) AddReward(yield, {bonus.stones[grade], times * Config(bonus.countConfig)});
}

// The record of an item in either bag or the warehouse.
Rec<SGItemOneCS> FindStored(const CNetSys& net, int guid) {
    // The stacks are searched first, and the stored equipment only when no stack has this guid.
    const auto stack = CNetSys::GetItemOneCSByGuid(net.bagItemCS->array, guid);
    return stack ? stack : net.GetStoredEquip(guid);
}

// All or nothing: with 3 parts needed, 4 merges take 12 parts and four times the coins and give 4
// results. A bad recipe, a count below 1 or missing parts fail without a message.
bool Merge(CNetSys& net, const MergeRecipe& recipe, std::int64_t times, bool tip, int tooDearText) {
    const SGReward parts(recipe.from, Times(times, recipe.needed));
    if (times < 1 || !recipe.IsValid() || net.GetShortItem({parts})) return false;
    // The parts have just been checked, so what can still be short here is coins, and that is what
    // the text speaks of.
    if (!net.Pay({parts, {App::coin_stone, Times(times, recipe.coins)}})) {
        if (tooDearText != 0) MessageTipSys::ShowMessage(tooDearText);
        return false;
    }
    net.AddItemOne(recipe.result, times, 0, true, tip);
    return true;
}

// As the pages of materials and gems merge: with a sound and their own notice.
bool MergeBatch(CNetSys& net, const MergeRecipe& recipe, int times, bool tip, int tooDearText = 0) {
    // Sound and notice come only after a merge that went through. A tooDearText of 0 keeps a
    // shortage of coins silent.
    if (!Merge(net, recipe, times, tip, tooDearText)) return false;
    AudioMgr::PlaySound(mergeSound);
    Announce(E_Gem_Update);
    return true;
}

// A goal counts only its exact stage, so a gem of stage 7 reports nothing. The gem must have a row
// in the item table, which is read without a test.
void ReportGem(CNetSys& net, std::uint32_t gem, int merges) {
    using enum AchieveEnum;
    constexpr std::pair<std::uint32_t, AchieveEnum> goals[] = {
        {5, E_CompGem5Num}, {6, E_CompGem6Num}, {10, E_CompGem10Num}, {15, E_CompGem15Num}, {20, E_CompGem20Num}};
    for (const auto& [stage, kind] : goals)
        if (stage == App::GetItemData(gem)->tab.stage) net.ReportProgress(kind, merges);
}
}  // namespace

// Gathers the cost and the yield of all rows first and pays once, so every early return leaves the
// bag as it was.
bool CNetSys::SmeltItems(const List<ItemSmeltData>& rows) {
    List<SGReward> cost, yield;
    std::int64_t coins = 0;
    for (const ItemSmeltData& row : rows) {
        // An empty row or one with nothing selected is skipped, whereas a row without a goal item
        // calls off the whole smelting.
        if (row.IsNull() || row.selectedNum == 0) continue;
        if (row.goalItem <= 0) return false;
        cost.Add({row.itemData.ItemID, row.selectedNum});
        // Tests the whole cost gathered so far, not this row alone.
        if (GetShortItem(cost)) return false;
        AddUpTo(coins, row.goalCostCoin);
        AddReward(yield, {std::uint32_t(row.goalItem), row.goalTotalNum});
    }
    // The coins of all rows become one entry and are paid together with the materials. The yield
    // is granted only after that.
    cost.Add({App::coin_stone, coins});
    if (!Pay(cost)) {
        MessageTipSys::ShowMessage(text::tooDearToSmelt);
        return false;
    }
    AddItems(yield, true);
    return true;
}

// Collects the yield of the whole batch while removing the items one by one, then grants it in a
// single call.
void CNetSys::ItemDecomp(const List<ItemBase>& items) {
    List<SGReward> yield;
    std::array<int, int(ItemSlot::E_SlotCount)> pinkPieces{};  // by slot
    // Starts above the highest stage, so that a batch with only higher stages in it gets no set
    // bonus.
    int lowestStage = highestStage + 1;
    for (auto view = items.rbegin(); view != items.rend(); ++view) {
        // The view serves only to find the stored record. Lock, count and quality are read from
        // that record, so an item that is gone or has been locked since is passed over.
        const ItemBase item(view->IsNullData() ? nullptr : FindStored(*this, view->ItemGuid()));
        if (item.IsNullData() || item.IsLock()) continue;
        const ResItemData::Row& row = item.itemTab->tab;
        const bool isEquip = item.Type() == ItemType::E_Equip;
        // Equipment gives as many as its quality number, other items by their count: quality 4
        // gives 4, a stack of 5 with a decomp_num of 2 gives 10.
        AddReward(yield, {row.decomp, isEquip ? item.ItemQuality() : row.decomp_num * item.ItemNum()});
        // Both tests matter: the row must allow the full number of sockets, and this piece must
        // really have them.
        if (item.equipTab && item.equipTab->equip_holes == mostSockets && item.EquipHole() == mostSockets)
            AddBonus(yield, forSixSockets, item.EquipStage(), 1);
        if (ItemQualityEnum(item.ItemQuality()) == ItemQualityEnum::E_QualityPink &&
            item.Slot() < ItemSlot::E_SlotCount)
            ++pinkPieces[std::size_t(item.Slot())];
        lowestStage = std::min(lowestStage, item.EquipStage());
        RemoveBagOne(item.ItemGuid(), false);
    }
    // The scarcest slot decides how many sets there are: counts of 2, 1 and 3 make one set, and a
    // slot with none makes the result 0. Slots before E_Head do not count towards a set.
    const int sets = *std::min_element(pinkPieces.begin() + int(ItemSlot::E_Head), pinkPieces.end());
    if (sets > 0 && lowestStage <= highestStage) AddBonus(yield, forPinkSet, lowestStage, sets);
    AddItems(yield, true);
}

// Of the pieces that the player's settings take apart at once, one in some 500 has all sockets and is kept.
int CNetSys::GetBoxesAPlace(const ItemBase& box) {
    // One place for 50 boxes is ten times what one kept piece in some 500 calls for, which leaves
    // a margin for bad luck.
    constexpr int salvagedAPlace = 50;
    const bool isSalvaged = box.SubType() == ItemType::E_Equip && GameSettings::AutoDecompose(box.ItemQuality());
    return isSalvaged ? salvagedAPlace : 1;
}

void CNetSys::UseItemBox(int guid, std::uint32_t count) {
    const ItemBase box(GetItemOneCSByGuid(bagItemCS->array, guid));
    if (box.Type() != ItemType::E_ItemPackage) return MessageTipSys::ShowMessage("Error Invalid Item !");
    if (box.ItemNum() < count) return MessageTipSys::ShowMessage("Error Item Count!");
    if (count == 0) return;
    // The contents are drawn before anything is taken from the stack, so opening can still be
    // refused below without costing a box.
    const List<SGReward> contents = App::UnpackRewards({{box.ItemID, count, box.ItemQuality()}});
    // Some packages draw from what suits the main map, and early in the game nothing does.
    if (contents.empty()) return MessageTipSys::ShowMessage(text::stillEmpty);
    const int boxesAPlace = GetBoxesAPlace(box);
    // Rounds up: with 50 boxes a place, 50 boxes need 1 place, 51 need 2 and 120 need 3. The first
    // content stands for the kind of item, and the test above has made sure that there is one.
    if (!CheckRoomFor(boxesAPlace == 1 ? contents : List<SGReward>{{contents[0].id, (count - 1) / boxesAPlace + 1}}))
        return;
    box.oneCS->num -= int(count);
    // An emptied stack leaves the bag, so no record with a count of 0 is saved.
    if (box.oneCS->num == 0) bagItemCS->array.Remove(box.oneCS);
    // The boxes are saved as spent before their contents are granted.
    LocalSaveBagItemData();
    AddItems(contents, true);
}

void CNetSys::MaterialCompSome(const ItemBase& item, int batchCount) {
    // No text is passed for a shortage of coins, so the merge then simply does not happen.
    MergeBatch(*this, MergeRecipe::OfMaterial(item.ItemID), batchCount, true);
}

void CNetSys::ItemsCompSome(const ItemBase& item, int batchCount) {
    MergeBatch(*this, MergeRecipe::OfChip(item.ItemID), batchCount, true);
}

void CNetSys::GemCompSome(const ItemBase& item, int batchCount) {
    // Made from the whole view, unlike the recipes for materials and chips, which need only the
    // item's id.
    const MergeRecipe recipe = MergeRecipe::OfGem(item);
    // A batch counts as one.
    if (MergeBatch(*this, recipe, batchCount, false, text::tooDearToMerge)) ReportGem(*this, recipe.result, 1);
}

// Goes through Merge and not MergeBatch, so E_Gem_Update is not announced here, and the sound
// depends on `tip`.
bool CNetSys::GemCompOne(const ItemBase& item, bool, bool tip) {
    const MergeRecipe recipe = MergeRecipe::OfGem(item);
    if (!Merge(*this, recipe, 1, tip, text::tooDearToMerge)) return false;
    if (tip) AudioMgr::PlaySound(mergeSound);
    ReportGem(*this, recipe.result, 1);
    return true;
}

// In the order of the table, so what one row makes is merged again by a later one.
void CNetSys::GemCompAll() {
    for (const auto& gem : GetAllRecord<ResGemData>()) {
        // Read anew for each row, so that the gems made by earlier rows are counted. Gems without
        // a comp_material cannot be merged and count as none.
        const std::int64_t owned = gem->tab.comp_material != 0 ? GetNum(gem->tab.id) : 0;
        const MergeRecipe recipe = owned > 0 ? MergeRecipe::OfGem(ItemBase(gem->tab.id, 1)) : MergeRecipe();
        if (!recipe.IsValid()) continue;
        const std::int64_t possible = owned / recipe.needed;
        // As many merges as both parts and coins allow: 10 gems at 3 each make 3 possible, and 250
        // coins at 100 each cut that to 2. A recipe without a price skips the division by zero.
        // The coins are read again for each row, because earlier merges have spent some.
        const std::int64_t merges =
            recipe.coins > 0 ? std::min(possible, GetNum(App::coin_stone) / recipe.coins) : possible;
        // Here every merge counts towards the goals, while GemCompSome reports a batch as one.
        if (Merge(*this, recipe, merges, false, text::tooDearToMerge)) ReportGem(*this, recipe.result, int(merges));
        if (merges < possible) MessageTipSys::ShowMessage(text::tooDearToMerge);
    }
    AudioMgr::PlaySound(mergeSound);
}
