// Rolling the affixes of a piece of equipment.
#include "engine/base/Random.h"
#include "game/core/framework/DebugX.h"
#include "game/core/records/ProtoHelper.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "twins/heroes.h"

using enum AffixPosEnum;

namespace {
constexpr int affixesOnASide = 3;  // front or back
constexpr int backGivesWayPercent = 51;
constexpr std::uint32_t topTierQuality = 5;
constexpr int priorities = 5;

Rec<ResEquipData> EquipRowOf(const Rec<SGItemOneCS>& piece) {
    return piece ? AppHelper::GetEquipData(piece->id) : nullptr;
}

// One line for each attribute group. Fixed and base affixes are always of the top tier.
void AddLines(AffixLines& lines, const SGItemOneCS& piece, const ResEquipAffixData& affix, AffixPosEnum position,
              bool isRot) {
    // Equipment of quality 2 therefore rolls its random affixes at tier 2, but its fixed and base
    // ones at tier 5.
    const std::uint32_t tier = position == E_AffixFixed || position == E_AffixBase ? topTierQuality : piece.quality;
    int index = 0;
    for (const auto& group : affix.buffGroup) {
        SGKeyValue& line = *lines.emplace_back(Rec<SGKeyValue>::Make());
        line.id = affix.id;
        // The group's place within its affix. RowsOf reads it to count an affix with several lines
        // once, and CheckEquipAffixOne uses it to find the group again.
        line.id2 = index++;
        line.is_rot = isRot;
        // The level has to be rolled first, because the value is drawn from what that level
        // allows.
        line.level = RoleDataHelper::GetEquipAffixLevel(piece.equip_level, tier, *group);
        line.value = RoleDataHelper::GetEquipAffixValue(line.level, piece.quality, *group, position);
    }
}

// The lines follow the order of the ids. An id without a row in the table is passed over, so the
// result can be shorter than the list, or empty.
AffixLines RollLines(const SGItemOneCS& piece, const List<std::uint32_t>& affixIds, AffixPosEnum position,
                     bool isRot = false) {
    AffixLines lines;
    for (std::uint32_t id : affixIds)
        if (auto affix = FindRow<ResEquipAffixData>("affix", id)) AddLines(lines, piece, *affix, position, isRot);
    return lines;
}

// Draws one whole list of ids and rolls all of it, never a mixture of two lists.
AffixLines RollOneOf(const SGItemOneCS& piece, const List<List<std::uint32_t>>& choices, AffixPosEnum position,
                     bool isRot = false) {
    return choices.empty() ? AffixLines() : RollLines(piece, PickAny(choices), position, isRot);
}

// Filters by the level in the item table, not by the piece's own equip_level, which counts only
// when AddLines rolls the lines.
AffixList Candidates(const SGItemOneCS& piece, const ResEquipData& equip, AffixPosEnum position, bool global) {
    const auto item = AppHelper::GetItemData(piece.id);
    return item ? AppHelper::GetEquipAffixList(equip, item->tab.level, piece.quality, position, global) : AffixList();
}

AffixList RowsOf(const AffixLines& lines) {
    AffixList rows;
    for (const auto& line : lines)
        if (auto affix = line->id2 <= 0 ? AppHelper::GetEquipAffixData(line->id) : nullptr) rows.Add(affix);
    return rows;
}

// An affix clashes with itself and with whatever shares a mutex group with it. One without groups
// clashes only with itself.
bool GoesWith(const ResEquipAffixData& affix, const AffixList& taken) {
    return std::ranges::none_of(taken, [&](const auto& other) {
        return other->id == affix.id ||
               std::ranges::any_of(affix.mutex_group, [&](int group) { return other->mutex_group.Contains(group); });
    });
}

// The candidates by their weight. A draw chooses among the distinct weights, however many affixes have each.
class Roulette {
public:
    explicit Roulette(AffixList candidates) {
        int priority = -1;
        std::size_t bucket = 0;
        for (auto& affix : candidates) {
            // The configured weight is read only when the priority changes from one candidate to
            // the next. Two priorities with the same weight share a bucket, since BucketOf finds
            // the weight again.
            if (std::exchange(priority, affix->priority) != affix->priority)
                bucket = BucketOf(CNetSys::GetAffixRate(priority));
            buckets[bucket].Add(std::move(affix));
        }
    }
    // None when the chosen weight has nothing left that goes with the affixes taken.
    Rec<ResEquipAffixData> Draw(const AffixList& taken) {
        // This gives one of the weights, not an index, so BucketOf has to translate it. A negative
        // result means that there was nothing to choose from.
        const int weight = GameItemHelper::GetListTable(weights);
        if (weight < 0) return {};
        // A candidate that clashes is dropped for good. That loses nothing, because `taken` only
        // grows while a roulette is in use.
        for (AffixList& bucket = buckets[BucketOf(weight)]; !bucket.empty();)
            if (auto affix = TakeAny(bucket); GoesWith(*affix, taken)) return affix;
        return {};
    }

private:
    // May lengthen `buckets`, so a reference into that list must not be held across a call that
    // brings a new weight.
    std::size_t BucketOf(int weight) {
        const auto index = std::size_t(std::ranges::find(weights, weight) - weights.begin());
        if (index == weights.size()) {
            weights.Add(weight);
            buckets.emplace_back();
        }
        return index;
    }
    // Parallel lists: buckets[i] holds the candidates of weight weights[i]. A bucket that runs
    // empty keeps its weight and can still be drawn, with no result.
    List<int> weights;
    List<AffixList> buckets;
};

}  // namespace

int CNetSys::GetAffixRate(int priority) {
    // Priorities outside 1 to 5 have no configured weight and count as 1. Priority 3 reads the
    // entry at affixWeights + 3.
    if (priority < 1 || priority > priorities) return 1;
    return Config(ConfigId::affixWeights + std::uint32_t(priority));
}

void CNetSys::SetEquipFixedAffix_new(const Rec<SGItemOneCS>& piece) {
    if (auto equip = EquipRowOf(piece)) piece->fixed_attr = RollOneOf(*piece, equip->fixed_affixs, E_AffixFixed);
}

// Without `global` the piece gets one of its row's own sets; with it, a single affix from the
// global pool, marked as corrupted.
void CNetSys::SetEquipBaseAffix_new(const Rec<SGItemOneCS>& piece, bool global) {
    const auto equip = EquipRowOf(piece);
    if (!equip) return;
    AffixLines lines;
    if (!global)
        lines = RollOneOf(*piece, equip->equip_affixs, E_AffixBase);
    else if (const AffixList pool = Candidates(*piece, *equip, E_AffixBase, true); !pool.empty())
        AddLines(lines, *piece, *PickAny(pool), E_AffixBase, true);
    // When nothing could be rolled, the piece keeps the base affixes it had.
    if (!lines.empty()) piece->equip_attr = std::move(lines);
}

void CNetSys::SetEquipWashAffix_new(const Rec<SGItemOneCS>& piece) {
    const auto equip = EquipRowOf(piece);
    if (!equip) return;
    // The row's own affixes go on first, so that the random ones fill only what the quality leaves
    // open. If nothing is left, the count is zero or less and SetEquipRandomAttr does nothing.
    piece->wash_attr = RollLines(*piece, equip->wash_affixs, E_AffixPosFront);
    const int wanted = GameItemHelper::GetAffixNumByQuality(int(piece->quality));
    SetEquipRandomAttr(piece, wanted - ProtoHelper::GetAffixNum(piece->wash_attr), false);
}

void CNetSys::SetEquipRandomAttr(const Rec<SGItemOneCS>& piece, int count, bool global) {
    if (!piece || count <= 0) return;
    int front = affixesOnASide, back = affixesOnASide;  // free places
    for (const auto& affix : RowsOf(piece->wash_attr)) {
        if (affix->affixPosEnum == E_AffixPosFront && front > 0) --front;
        if (affix->affixPosEnum == E_AffixPosBack && back > 0) --back;
    }
    while (front + back > count) {
        // The loop runs only while there are too many places, and a side that has none passes the
        // loss to the other, so neither falls below zero. With 1 front and 2 back places free and
        // a count of 2, a roll of 30 leaves 1 and 1, a roll of 80 leaves 0 and 2.
        const bool fromBack = Random::Range(0, 100) < backGivesWayPercent ? back > 0 : front == 0;
        --(fromBack ? back : front);
    }
    // The second call reads wash_attr afresh, so back affixes also respect the mutex groups of the
    // front ones just added.
    SetEquipRandomAffix(piece, front, E_AffixPosFront, global);
    SetEquipRandomAffix(piece, back, E_AffixPosBack, global);
}

void CNetSys::SetEquipRandomAffix(const Rec<SGItemOneCS>& piece, int count, AffixPosEnum position, bool global) {
    if (!piece || piece->id == 0 || count <= 0) return;
    const auto equip = EquipRowOf(piece);
    if (!equip) return DebugX::LogError("物品表中不存在该物品,或者不是装备AddEquipOne：{0}", piece->id);
    // A piece that has no base affixes yet gets them here, whichever side is being rolled.
    if (piece->equip_attr.empty()) piece->equip_attr = RollOneOf(*piece, equip->equip_affixs, E_AffixBase, global);
    AffixList taken = RowsOf(piece->wash_attr);
    Roulette roulette(Candidates(*piece, *equip, position, global));
    // `count` is a ceiling, not a promise: a count of 3 makes 2 or 3 draws, and a draw without a
    // result is not repeated.
    for (int draws = Random::Range(count / 2, count) + 1; draws > 0; --draws) {
        const auto affix = roulette.Draw(taken);
        if (!affix) continue;
        AddLines(piece->wash_attr, *piece, *affix, position, global);
        taken.Add(affix);
    }
}

// Returns the value the line should have and leaves the line itself alone; storing it is up to the
// caller. A line whose group is unknown keeps its value.
float CNetSys::CheckEquipAffixOne(const SGKeyValue& line, std::uint32_t quality, AffixPosEnum position) {
    const auto group = AppHelper::GetEquipBuffGroupCache(line.id, line.id2);
    if (!group) return line.value;
    float least = RoleDataHelper::GetEquipAffixMin(line.level, quality, *group, position);
    float most = RoleDataHelper::GetEquipAffixMax(line.level, quality, *group);
    // The bounds can come in reverse order. Without the swap, bounds of 9 and 4 would reject a
    // valid 6.
    if (least > most) std::swap(least, most);
    if (line.value >= least && line.value <= most) return line.value;
    const float value = RoleDataHelper::GetEquipAffixValue(line.level, quality, *group, position);
    DebugX::Log("roll词条id={0},最小值={1},最大值={2},当前数值={3},enroll value={4}", line.id, least, most, line.value,
                value);
    return value;
}
