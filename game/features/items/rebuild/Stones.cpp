/*
 * Works out which stones a piece takes, what one use costs, and which request carries it out. A
 * table indexed by Stone holds the item, tip, count rule and refusal rule of each kind, and Cost,
 * Explain and Use all read it. Use goes through the refusal, then the lock stones for Chaos, then
 * the stock, and only then reaches Apply.
 */
#include "game/features/items/rebuild/Stones.h"

#include "game/core/names/SharedText.h"
#include "game/core/records/SGItemOneCS.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Lists.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/Stages.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "game/player/items/AffixLocks.h"

namespace {
constexpr int tooFewLocksText = 10043;
constexpr int blightedOutText = 100172;

constexpr std::uint32_t pink = 4, orange = 5;

using Piece = const ItemBase&;

int One(Piece) { return 1; }
int ForTouch(Piece piece) { return GameItemHelper::GetTouchStoneNumBuQuality(int(piece.ItemQuality())); }
int ForBlight(Piece piece) { return GameItemHelper::GetWoerStoneNum(piece.WoerNum()); }
int ForSockets(Piece piece) { return GameItemHelper::GetWoerColorHoleStoneNum(piece.WoerNum()); }
int ForTime(Piece piece) { return piece.EquipStage(); }

// Each answers the text that refuses, or 0.
int Never(Piece) { return 0; }
// Touch, Chaos and Wave share this refusal; ForAffixes likewise leaves them out for such a piece.
int IfBlighted(Piece piece) { return piece.IsWoer() ? SharedText::fullyBlighted : 0; }
int IfBlightedOut(Piece piece) { return piece.IsWoerOK() ? blightedOutText : 0; }
int IfNeverBlighted(Piece piece) { return piece.WoerNum() == 0 ? SharedText::neverBlighted : 0; }

// In the order of Stone.
constexpr struct Kind {
    std::uint32_t firstId;
    int tipText;
    int (*needed)(Piece);
    int (*refusal)(Piece);
    // Time alone is not staged: one item serves all stages, and the stage sets the count instead,
    // so a piece of stage 3 takes 3.
    bool staged = true;
} kinds[] = {{AppHelper::touch_stone_1, 10051, ForTouch, IfBlighted},
             {AppHelper::chaos_stone_1, 10052, One, IfBlighted},
             {AppHelper::wave_stone_1, 10053, One, IfBlighted},
             {AppHelper::woer_stone_1, 10950, ForBlight, IfBlightedOut},
             {AppHelper::hole_stone_1, 10116, ForSockets, Never},
             {AppHelper::color_stone_1, 10133, ForSockets, Never},
             {AppHelper::time_stone, 10509, ForTime, IfNeverBlighted, false}};

std::uint32_t OfStage(std::uint32_t firstId, Piece piece) { return Stages::ItemOf(firstId, piece.EquipStage()); }

List<Stone> ForAffixes(Piece piece) {
    using enum Stone;
    const std::uint32_t quality = piece.ItemQuality();
    if (quality < 1 || quality > orange) return {};
    // Has to come before the quality lists: a piece of quality 5 gets Blight alone here instead of
    // Wave and Blight, and one of quality 3 gets nothing.
    if (piece.IsWoer()) return quality >= pink ? List<Stone>{Blight} : List<Stone>{};
    if (quality == orange) return {Wave, Blight};
    if (quality == pink) return {Wave, Chaos, Blight};
    return {Touch, Chaos, Wave};
}

// A needed count of 0 passes with an empty stock, so a lock line that asks for nothing never stops
// a use.
bool Holds(const SGReward& cost, int shortText) {
    if (Net().GetItemNum(cost.id) >= cost.count) return true;
    MessageTipSys::ShowMessage(shortText, cost.id, 0);
    return false;
}

void Apply(Stone kind, Piece piece, const Stones::Colors& colors) {
    const ItemBase stone(Stones::Cost(kind, piece));
    // Worked out for each kind, but only Chaos sends it.
    const auto [lock, doubleLock] = Stones::LockCost(piece);
    switch (kind) {
        case Stone::Touch:
            return Net().EquipTouch(piece, stone);
        case Stone::Chaos:
            return Net().EquipChaosKeep(piece, ItemBase(lock), ItemBase(doubleLock), stone);
        case Stone::Wave:
            return Net().EquipWaveAttr(piece, stone);
        case Stone::Blight:
            return Net().EquipRot(piece, stone);
        case Stone::Hole:
            return Net().EquipHoleReset(piece, stone, false);
        case Stone::Color:
            return Net().EquipHoleColorReset(piece, stone, colors[0], colors[1], colors[2], false);
        case Stone::Time:
            return Net().EquioRot_Back(piece, stone);
    }
}
}  // namespace

// The groups add up independently. A fully blighted piece of quality 4 that can hold skills, with
// a WoerNum of 2, lists Blight, Hole, Color and Time.
List<Stone> Stones::ListFor(Piece piece) {
    if (!piece.equipTab || piece.EquipStage() < 1 || piece.EquipStage() > Stages::count) return {};
    List<Stone> stones = ForAffixes(piece);
    if (GameItemHelper::JudgeCanPutSkill(piece.equipTab)) stones.insert(stones.end(), {Stone::Hole, Stone::Color});
    if (piece.WoerNum() > 0) stones.Add(Stone::Time);
    return stones;
}

// Does not check the piece; the stage range is tested in ListFor, so ask only for stones that it
// listed.
SGReward Stones::Cost(Stone stone, Piece piece) {
    const Kind& kind = kinds[int(stone)];
    return {kind.staged ? OfStage(kind.firstId, piece) : kind.firstId, kind.needed(piece)};
}

std::string Stones::Explain(Stone stone, Piece piece) {
    return PageText(kinds[int(stone)].tipText, GameItemHelper::GetItemNameColorByItemId(Cost(stone, piece).id));
}

bool Stones::Use(Stone stone, Piece piece, const Colors& colors) {
    if (!piece.oneCS) return false;
    // Asked before the stock, so a player who is also short of stones learns the reason that more
    // stones would not cure.
    if (const int refusal = kinds[int(stone)].refusal(piece)) {
        MessageTipSys::ShowMessage(refusal);
        return false;
    }
    if (stone == Stone::Chaos) {
        // Has to run before LockCost, which counts from the same AffixLocks. Apply counts once
        // more and must arrive at the numbers checked here.
        AffixLocks::DropIdle(piece);
        for (const SGReward& locks : LockCost(piece))
            if (!Holds(locks, tooFewLocksText)) return false;
    }
    if (Holds(Cost(stone, piece), SharedText::tooFew)) Apply(stone, piece, colors);
    return true;
}

// Always two entries in this order, even when a count is 0, since Apply unpacks them by position.
std::array<SGReward, 2> Stones::LockCost(Piece piece) {
    const auto [single, several] = AffixLocks::CountStones(piece);
    return {SGReward(OfStage(AppHelper::lock_stone_1, piece), single),
            SGReward(OfStage(AppHelper::lock2_stone_1, piece), several)};
}
