/*
 * Turns drop tables into rewards and rolls chests, skill holes and their colours. A map's drop
 * list holds references to tables: a reference that passes its chance has its table rolled one or
 * more times, and the table's entries then become rewards. CalDrops does this in a single pass,
 * while CalDropsLoop repeats it to reach a minimum; both remove random rewards above the maximum
 * at the end. Tables marked is_circle yield at most one entry chosen by weight, while in the
 * others the entries pass or fail independently.
 */
#include "game/core/names/Qualities.h"
#include "game/core/names/SharedId.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/core/types/LogOnce.h"
#include "game/core/types/Rounding.h"

namespace {
// Chests on maps. The control values are limits for a roll of 1 to 100; a chest's row is its family plus its quality.
constexpr std::uint32_t ironboundChestConfig = 132;
constexpr std::uint32_t lastWhiteChestConfig = 134;
constexpr std::uint32_t lastGreenChestConfig = 135;
constexpr int plainChests = 1000, ironboundChests = 2000;

// Id 0 means no drop and stays silent, while an unknown id is logged. Both give an empty record,
// so callers need a single check.
Rec<ResDropData> FindDrop(std::uint32_t dropId) {
    if (dropId == 0) return {};
    auto drop = GetRecordById<ResDropData>(dropId);
    if (!drop) LogOnce("Dropid={0} is not exist !", dropId);
    return drop;
}

// The entries that pass their own chance. Empty ones take part and give nothing.
using Entries = List<const SGDropItem*>;
// The result points into `entries`, so that list must stay alive and unchanged until the rewards
// have been made from it.
Entries Roll(const List<SGDropItem>& entries) {
    Entries passed;
    for (const SGDropItem& entry : entries)
        if (Passes(entry.rate)) passed.push_back(&entry);
    return passed;
}

// Rolls until `min` to `max` entries passed. When the chances do not allow that, some are left out or forced in.
Entries RollWithin(const List<SGDropItem>& entries, int min, int max) {
    Entries passed;
    for (int pass = 0; pass < mostPasses; ++pass) {
        passed = Roll(entries);
        if (passed.Count() >= min && passed.Count() <= max) return passed;
    }
    // Reached when no pass fitted; `passed` still holds the last one. With limits 2 to 3, a last
    // pass of 1 gets one more entry and a pass of 5 loses two. Entries with rate 0 are never
    // forced in, so the result can stay below `min`. Trimming comes last, so `max` wins over
    // `min`.
    Entries others;
    for (const SGDropItem& entry : entries)
        if (entry.rate > 0 && !passed.Contains(&entry)) others.push_back(&entry);
    while (passed.Count() < min && !others.empty()) passed.push_back(TakeAny(others));
    while (passed.Count() > std::max(max, 0)) TakeAny(passed);
    return passed;
}

// `countRate` raises the lower end of a random count: with maxNum 10, a rate of 0.5 gives 5 to 10
// and a rate of 0 gives 1 to 10. Without `randomCount` it is maxNum itself.
SGReward RewardOf(const SGDropItem& entry, const ResDropData& drop, bool randomCount, float countRate = 0) {
    const int most = int(entry.maxNum);
    const int least = std::max(1, FloatTruncate(float(most) * countRate));
    return {entry.id, randomCount ? GameItemHelper::GetRandomNum(least, most) : most, drop.quality};
}

List<SGReward> RewardsOf(const Entries& entries, const ResDropData& drop, bool randomCount, float countRate = 0) {
    List<SGReward> rewards;
    for (const SGDropItem* entry : entries)
        if (entry->id != 0) rewards.push_back(RewardOf(*entry, drop, randomCount, countRate));
    return rewards;
}

using RollTable = List<SGReward> (*)(const ResMapData& map, std::uint32_t dropId, bool randomCount);

// Here `id` names another drop table and maxNum is the highest number of times to roll it, not an
// item count.
void RollReference(List<SGReward>& rewards, const SGDropItem& reference, const ResMapData& map, RollTable roll) {
    const int times = GameItemHelper::GetRandomNum(1, int(reference.maxNum));
    for (int i = 0; i < times; ++i) Append(rewards, roll(map, reference.id, true));
}

// `rate` scales the chance of the references only; the entries inside the tables keep their own.
List<SGReward> RollReferences(const List<SGDropItem>& drops, const ResMapData& map, float rate, RollTable roll) {
    List<SGReward> rewards;
    for (const SGDropItem& reference : drops)
        if (reference.id != 0 && Passes(reference.rate * rate)) RollReference(rewards, reference, map, roll);
    return rewards;
}
}  // namespace

// Rolls the table's own entries as they stand: neither the period nor the package type is looked
// at, unlike in the map drops below.
List<SGReward> GameItemHelper::GetOneDrop(std::uint32_t dropId, bool randomCount, float countRate) {
    auto drop = FindDrop(dropId);
    if (!drop) return {};
    return RewardsOf(RollWithin(drop->drop, drop->drop_area_min, drop->drop_area_max), *drop, randomCount, countRate);
}

// Picks are independent, so the same entry can come up more than once, and a pick that lands on
// nothing is not repeated.
List<SGReward> GameItemHelper::GetDropRoundTable(std::uint32_t dropId) {
    List<SGReward> rewards;
    auto drop = FindDrop(dropId);
    if (!drop) return rewards;
    const int picks = Random::Range(drop->drop_area_min, drop->drop_area_max);
    for (int i = 0; i < picks; ++i)
        if (auto entry = GetRoundTableIndex(drop->drop)) rewards.push_back(RewardOf(*entry, *drop, true));
    return rewards;
}

// With rates 30 and 20 and an empty entry of 50, the draw runs up to 100 but the weights only add
// up to 50, so about half the draws find no entry.
std::optional<SGDropItem> GameItemHelper::GetRoundTableIndex(const List<SGDropItem>& entries) {
    float sum = 0;
    for (const SGDropItem& entry : entries) sum += entry.rate;
    // The weight of empty entries is the chance of getting nothing.
    const int index = PickByWeight(entries, Random::Range(0.f, sum),
                                   [](const SGDropItem& entry) { return entry.id == 0 ? 0 : entry.rate; });
    return index < 0 ? std::nullopt : std::optional(entries[std::size_t(index)]);
}

// The unnamed parameter is the minimum, which has no effect here; use CalDropsLoop where one must
// be aimed for.
List<SGReward> GameItemHelper::CalDrops(const List<SGDropItem>& drops, const ResMapData& map, float rate, int,
                                        int max) {
    List<SGReward> rewards = RollReferences(drops, map, rate, CallDropTabOne);
    GetRandomItemInList(rewards, max);
    return rewards;
}

List<SGReward> GameItemHelper::CalDropsLoop(const List<SGDropItem>& drops, const ResMapData& map, float rate, int min,
                                            int max) {
    List<SGReward> rewards;
    // Each pass replaces the rewards of the one before, so failed passes don't add up.
    for (int pass = 0; pass < mostPasses; ++pass) {
        rewards = RollReferences(drops, map, rate, CalDropTabWhile);
        if (rewards.Count() >= min) break;
    }
    // Still short, so random references are rolled without testing their chance, and these rewards
    // do add up. Passes stay limited because a table may give nothing, for instance outside its
    // period. A reference with rate 0 is left out here too.
    List<SGDropItem> possible;
    for (const SGDropItem& reference : drops)
        if (reference.id != 0 && reference.rate > 0) possible.push_back(reference);
    for (int pass = 0; pass < mostPasses && rewards.Count() < min && !possible.empty(); ++pass)
        RollReference(rewards, PickAny(possible), map, CalDropTabWhile);
    GetRandomItemInList(rewards, max);
    return rewards;
}

// Package types above E_All replace the listed entries by a pool of matching items. Map items
// follow the map's level range and the drop's quality, equipment the map's equipment levels.
List<SGDropItem> GameItemHelper::CalDropTab(const ResMapData& map, const ResDropData& drop) {
    if (drop.package_type <= ItemType::E_All) return drop.drop;
    List<std::uint32_t> pool;
    if (drop.package_type == ItemType::E_Map)
        pool = AppHelper::GetRandomAllItemPool(ItemType::E_Map, map.map_level_min, map.map_level_max, drop.quality, 0);
    else if (drop.package_type == ItemType::E_Equip)
        pool = AppHelper::GetRandomAllItemPool(ItemType::E_Equip, map.equip_level_min, map.equip_level_max,
                                               drop.quality >= Qualities::orange ? drop.quality : Qualities::white, 0);
    else
        pool = AppHelper::GetRandomAllItemPool(drop.package_type, 1, 200, 0, 0);
    // With no matching item, the table's own entries serve as fallback.
    if (pool.empty()) return drop.drop;
    List<SGDropItem> entries;
    // Pool entries differ only in their id. The area maximum is raised to 0 first, as a negative
    // number would turn into a huge unsigned one.
    for (std::uint32_t id : pool) entries.push_back({id, 30, 0, std::uint32_t(std::max(drop.drop_area_max, 0))});
    return entries;
}

// Keeps the number of passed entries within the table's area where possible; empty entries count
// towards it although they give no reward.
List<SGReward> GameItemHelper::CalDropTabWhile(const ResMapData& map, std::uint32_t dropId, bool randomCount) {
    auto drop = FindDrop(dropId);
    if (!drop || !CheckDropPeriodId(*drop)) return {};
    if (drop->is_circle) return CallDropTabOne(map, dropId, randomCount);
    const List<SGDropItem> entries = CalDropTab(map, *drop);
    return RewardsOf(RollWithin(entries, drop->drop_area_min, drop->drop_area_max), *drop, randomCount);
}

List<SGReward> GameItemHelper::CallDropTabOne(const ResMapData& map, std::uint32_t dropId, bool randomCount) {
    auto drop = FindDrop(dropId);
    if (!drop || !CheckDropPeriodId(*drop)) return {};
    const List<SGDropItem> entries = CalDropTab(map, *drop);
    if (drop->is_circle) {
        auto entry = GetRoundTableIndex(entries);
        return entry ? List<SGReward>{RewardOf(*entry, *drop, randomCount)} : List<SGReward>();
    }
    // Empty entries are gone before the trimming, so they take no place from real rewards. The
    // area minimum plays no part in this method.
    List<SGReward> rewards = RewardsOf(Roll(entries), *drop, randomCount);
    GetRandomItemInList(rewards, drop->drop_area_max);
    return rewards;
}

// Period 0 means that the drop has no time limit.
bool GameItemHelper::CheckDropPeriodId(const ResDropData& drop) {
    return drop.period_id == 0 || PlayerState::Current().CheckIsInSwapActivity(drop.period_id);
}

// A negative goal counts as 0; otherwise the loop would go on taking from an empty list.
void GameItemHelper::GetRandomItemInList(List<SGReward>& rewards, int goal) {
    while (rewards.Count() > std::max(goal, 0)) TakeAny(rewards);
}

// Adds up rewards with the same id, in the place of the first one and with its quality: 3 and 5 of
// a stackable item become 8. Items with a stack size of 1, or without item data, stay separate.
List<SGReward> GameItemHelper::CombineList(const List<SGReward>& rewards) {
    List<SGReward> combined;
    for (const SGReward& reward : rewards) {
        auto same =
            std::find_if(combined.begin(), combined.end(), [&](const SGReward& r) { return r.id == reward.id; });
        auto item = same == combined.end() ? nullptr : AppHelper::GetItemData(reward.id);
        if (item && item->tab.stack_num != 1)
            same->count += reward.count;
        else
            combined.push_back(reward);
    }
    return combined;
}

// Adding 1 makes `max` itself reachable. At INT32_MAX the sum would overflow, so the limit is
// passed on as it is.
int GameItemHelper::GetRandomNum(int min, int max) { return Random::Range(min, max < INT32_MAX ? max + 1 : max); }

// Returns the chosen weight, not its position: {10, 30} gives 10 or 30. When nothing is picked the
// result is -1.
int GameItemHelper::GetListTable(const List<int>& weights) {
    int sum = 0;
    for (int weight : weights) sum += weight;
    const int index = PickByWeight(weights, Random::Range(0, sum), std::identity());
    return index < 0 ? -1 : weights[std::size_t(index)];
}

// Two separate rolls decide family and quality. With limits of 60 and 90, a second roll of 60
// gives quality 1, 61 to 90 give 2 and 91 gives 3, so an ironbound chest ends up as 2001, 2002 or
// 2003.
int GameItemHelper::GetMapBoxRandom() {
    const int family = GetRandomNum(1, 100) <= GetConfigValueInt(ironboundChestConfig) ? ironboundChests : plainChests;
    const int roll = GetRandomNum(1, 100);
    if (roll <= GetConfigValueInt(lastWhiteChestConfig)) return family + 1;
    return family + (roll > GetConfigValueInt(lastGreenChestConfig) ? 3 : 2);
}

int GameItemHelper::GetHoleByRate(int maxHoles) {
    // Chance in percent of 1, 2 … holes, by how many the piece can have.
    static const List<List<float>> holeRate{
        {100}, {70, 30}, {50, 30, 20}, {40, 30, 20, 10}, {36, 30, 20, 10, 4}, {35, 30, 20, 10, 4.5f, 0.5f},
    };
    // This must precede the lookup, where a maximum of 0 would give index -1. Maximums above 6 use
    // the last row.
    if (maxHoles < 1) return 1;
    const auto& rates = holeRate[std::size_t(std::min(maxHoles, holeRate.Count()) - 1)];
    return std::max(0, PickByWeight(rates, Random::Range(0.01f, 100.f), std::identity())) + 1;
}

List<std::uint32_t> GameItemHelper::GetSkillHoleColor(int holes, SGAttrEnum heroKind) {
    List<std::uint32_t> colors;
    for (int i = 0; i < holes; ++i) colors.push_back(std::uint32_t(GetColorRate(heroKind)));
    return colors;
}

SkillHoleColor GameItemHelper::GetColorRate(SGAttrEnum heroKind) {
    // Red, green and blue are the colours of power, agility and intelligence, in this order.
    const int own = int(heroKind), roll = GetRandomNum(1, 6);
    if (own < 0 || own > 3) return SkillHoleColor::red;
    // Hero kind 0 favours no colour: rolls 1 and 2 give 1, 3 and 4 give 2, 5 and 6 give 3.
    if (own == 0) return SkillHoleColor((roll + 1) / 2);
    // Four rolls in six give the hero's own colour; the other two are split evenly, one sixth for
    // each remaining colour.
    if (roll <= 4) return SkillHoleColor(own);
    const int first = own == 1 ? 2 : 1, second = own == 3 ? 2 : 3;
    return SkillHoleColor(GetRandomNum(0, 1) ? second : first);
}

// The last digit of a map item is its quality and the digits before it its chapter; its map has both in its id.
std::uint32_t GameItemHelper::ItemMapToMap(std::uint32_t itemId) {
    // An item id ending in 00123 has chapter 12 and quality 3, which adds 12003 to the base. Only
    // four chapter digits are kept, so leading digits of the item id don't matter.
    return SharedId::openedMaps + itemId / 10 % 10000 * 1000 + itemId % 10;
}
