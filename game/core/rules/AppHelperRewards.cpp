/*
 * Draws random items and map affixes, and turns packages into plain rewards. The pools filter
 * itemDict by kind, level and quality, and the draws pick from them. Unpack chooses by item id
 * first; what no earlier branch takes is paid according to the player's main map. UnpackRewards
 * applies it to a whole list. The last functions look up reward rows by minutes, or give out the
 * daily boxes, which are rolled together and kept in dayRewards.
 */
#include "game/core/names/Qualities.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/MonsterBook.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/rules/RewardRows.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Rewards.h"
#include "game/core/types/Lists.h"
#include "game/core/types/Rounding.h"

namespace {
constexpr std::uint32_t killsOfPackageConfig = 204;  // what a package of coins or experience is worth

// The pool stays whole, so the same id may be drawn more than once. An empty pool or a count below
// 1 gives an empty list.
List<std::uint32_t> Draw(const List<std::uint32_t>& pool, std::int64_t count) {
    List<std::uint32_t> drawn;
    for (std::int64_t i = 0; i < count && !pool.empty(); ++i) drawn.push_back(PickAny(pool));
    return drawn;
}

// Whether the affix may turn up on this map at all.
bool Suits(const ResMapAffixData& affix, int mapLevel, std::uint32_t quality, bool box, bool levelUp) {
    // Affixes for boxes go only with box set, and the others only without it. The test for
    // buffGroup must stay, since MapAffixLine uses the group unchecked.
    return affix.buffGroup && box == (affix.affixTarget == AffixTargetEnum::E_AffixBox) &&
           (levelUp || !affix.is_lvup) && affix.quality <= quality && int(affix.data.level) <= mapLevel;
}

// Whether it goes with those that were taken before it.
bool GoesWith(const ResMapAffixData& affix, const List<Rec<ResMapAffixData>>& taken) {
    auto isTaken = [&](auto test) { return std::any_of(taken.begin(), taken.end(), test); };
    // The required affix must have been taken already, so it has to stand earlier in the order in
    // which candidates are tried.
    if (affix.data.pre_id && !isTaken([&](const auto& other) { return other->data.id == affix.data.pre_id; }))
        return false;
    // A mutex_group of zero or less excludes nothing; otherwise the first one taken shuts out the
    // rest of its group.
    return affix.mutex_group <= 0 ||
           !isTaken([&](const auto& other) { return other->mutex_group == affix.mutex_group; });
}

Rec<SGKeyValue> MapAffixLine(const ResMapAffixData& affix) {
    auto line = affix.buffGroup->Clonekvnew();
    // The line carries the id of the affix in place of the group's, and its value is rolled
    // between the group's two bounds.
    line->id = affix.data.id;
    line->id2 = int(affix.bornEnum);
    line->value = Float1(Random::Range(affix.buffGroup->value, affix.buffGroup->value1));
    return line;
}

// Packages that are worth a time on the best map, experience and coins in turn: sixths of an hour.
constexpr std::int64_t timedPackages[] = {1, 3, 6, 12, 24, 48};
// The ids from first to last must run without gaps and number no more than twelve, two for each
// entry above, or UnpackTimed would read past the table.
constexpr std::uint32_t firstTimed = AppHelper::exp_package_10m, lastTimed = AppHelper::coin_package_8h;

List<SGReward> UnpackTimed(std::uint32_t itemId, std::int64_t count, std::uint32_t quality) {
    const PlayerState::Yield yield = PlayerState::Current().GetBestYield();
    // Even places are experience, odd ones coins. Place 5 is coins with entry 2, which is 6 sixths
    // or one hour.
    const std::uint32_t place = itemId - firstTimed;
    const bool isExp = place % 2 == 0;
    // Multiplied before the division: one 10-minute package at a yield of 100 gives 100 * 1 / 6 =
    // 16, while 1 / 6 taken first would be 0.
    const std::int64_t amount = count * (isExp ? yield.exp : yield.coin) * timedPackages[place / 2] / 6;
    if (amount <= 0) return {};
    return {{isExp ? AppHelper::exp_stone : AppHelper::coin_stone, amount, quality}};
}

List<SGReward> UnpackDrops(const ResItemData& item, std::int64_t count) {
    List<SGReward> rewards;
    // The drop table is rolled anew for each package, and what comes out takes the quality of the
    // package.
    for (std::int64_t i = 0; i < count; ++i)
        for (const SGReward& reward : GameItemHelper::GetDropRoundTable(item.tab.package_id))
            AddReward(rewards, {reward.id, reward.count, item.quality});
    return rewards;
}

// Random things of one kind that suit the player's progress.
List<std::uint32_t> DrawFor(const ResItemData& item, std::int64_t count, const ResMapData& map) {
    if (item.sub_type == ItemType::E_Map)
        return AppHelper::GetRandomMapsPool(ItemType::E_Map, int(count), map.map_level_min, map.map_level_max,
                                            item.quality);
    // Below orange the pool is that of white items. The reward still gets the package's own
    // quality in Unpack.
    if (item.sub_type == ItemType::E_Equip)
        return AppHelper::GetRandomItemsPool(ItemType::E_Equip, int(count), map.equip_level_min, map.equip_level_max,
                                             item.quality >= Qualities::orange ? item.quality : Qualities::white,
                                             item.tab.boss_equip);
    // Other kinds are drawn from levels 1 to 200 at any quality, without boss equipment.
    return AppHelper::GetRandomItemsPool(item.sub_type, int(count), 1, 200, 0, 0);
}

// The first reward row of a feature that passes the test.
template <class Test>
List<SGReward> FindRewards(const RewardRows& range, Test test) {
    // The first match in table order wins, so the order of the rows matters where several pass.
    for (const auto& row : GetAllRecord<ResRewardData>())
        if (range.Has(row->data.id) && test(row->data.level)) return row->rewards;
    return {};
}
}  // namespace

List<std::uint32_t> AppHelper::GetRandomAllItemPool(ItemType type, int minLevel, int maxLevel, std::uint32_t quality,
                                                    int bossEquip) {
    List<std::uint32_t> pool;
    // Quality 0 and a negative bossEquip each switch their test off.
    for (const auto& item : itemDict[type])
        if (int(item->tab.level) >= minLevel && int(item->tab.level) <= maxLevel &&
            (quality == 0 || item->quality == quality) && (bossEquip < 0 || item->tab.boss_equip == bossEquip))
            pool.push_back(item->id);
    return pool;
}

List<std::uint32_t> AppHelper::GetRandomItemsPool(ItemType type, int count, int minLevel, int maxLevel,
                                                  std::uint32_t quality, int bossEquip) {
    return Draw(GetRandomAllItemPool(type, minLevel, maxLevel, quality, bossEquip), count);
}

List<std::uint32_t> AppHelper::GetRandomMapsPool(ItemType type, int count, int minLevel, int maxLevel,
                                                 std::uint32_t quality) {
    if (type != ItemType::E_Map) return {};
    return Draw(GetRandomAllItemPool(type, minLevel, maxLevel, quality, -1), count);
}

std::uint32_t AppHelper::GetRandomOneItemPool(ItemType type, int minLevel, int maxLevel, std::uint32_t quality) {
    const List<std::uint32_t> pool = GetRandomAllItemPool(type, minLevel, maxLevel, quality, 0);
    // 0 stands for an empty pool, so callers must check for it.
    return pool.empty() ? 0 : PickAny(pool);
}

AffixLines AppHelper::GetMapAffixList(int mapLevel, std::uint32_t quality, int most, bool box, bool levelUp) {
    List<Rec<ResMapAffixData>> candidates;
    // An affix that fails its roll is not among the candidates, so those that require it drop out
    // as well.
    for (const auto& affix : GetAllRecord<ResMapAffixData>())
        if (Suits(*affix, mapLevel, quality, box, levelUp) && affix->rate >= Random::Range(1, 100) &&
            GoesWith(*affix, candidates))
            candidates.push_back(affix);
    // The number asked for is an upper bound; fewer lines come when the candidates run out.
    AffixLines lines;
    while (lines.Count() < most && !candidates.empty()) lines.push_back(MapAffixLine(*TakeAny(candidates)));
    return lines;
}

List<SGReward> AppHelper::Unpack(const ResItemData& item, std::int64_t count, std::uint32_t quality) {
    // Anything but a package passes through with the quality given by the caller.
    if (item.type != ItemType::E_ItemPackage) return {{item.id, count, quality}};
    if (item.id >= firstTimed && item.id <= lastTimed) return UnpackTimed(item.id, count, item.quality);
    if (item.id == soul_stone) return MonsterBook::GetMonsterChips(count);
    // Packages of coins and experience skip the drop table even with a package_id, because they
    // are paid in kills below.
    if (item.id != coin_package && item.id != exp_package && item.tab.package_id) return UnpackDrops(item, count);

    auto map = FindRow<ResMapData>("map", PlayerState::Current().GetMainMapId());
    if (!map) return {};
    // Two packages at 50 kills each, on a map with 3 coins a kill, come to 2 * 50 * 3 = 300 coins.
    const std::int64_t kills = count * GameItemHelper::GetConfigValueInt(killsOfPackageConfig);
    if (item.id == coin_package) return {{coin_stone, kills * map->data.coin, item.quality}};
    if (item.id == exp_package) return {{exp_stone, kills * map->data.exp, item.quality}};
    List<SGReward> rewards;
    for (std::uint32_t id : DrawFor(item, count, *map)) rewards.push_back({id, 1, item.quality});
    return rewards;
}

List<SGReward> AppHelper::UnpackRewards(const List<SGReward>& rewards) {
    List<SGReward> all;
    for (const SGReward& reward : rewards) {
        // Rewards without id or count and unknown items are left out. The quality comes from the
        // item's table row, not from the reward, and a package found inside another is not opened
        // further.
        auto item = reward.id && reward.count ? FindRow<ResItemData>("item", reward.id) : nullptr;
        if (!item) continue;
        const List<SGReward> content = Unpack(*item, reward.count, item->quality);
        Append(all, content);
    }
    return all;
}

List<SGReward> AppHelper::GetOnlineRewards(std::uint32_t begin, std::uint32_t end) {
    // The begin is excluded and the end included: from 10 to 30, a row at 30 counts and one at 10
    // does not, so calls with adjoining spans do not pay a row twice.
    return FindRewards(RewardRows::minutesAtAStretch,
                       [&](std::uint32_t minutes) { return minutes > begin && minutes <= end; });
}

List<SGReward> AppHelper::GetRandomRewards(std::uint32_t total) {
    // With bounds of 30 and 60, a total of 45 gets the row of 60; this needs the rows in rising
    // order. A total above the last bound gets nothing.
    return FindRewards(RewardRows::minutesInAll, [&](std::uint32_t bound) { return bound >= total; });
}

List<SGReward> AppHelper::GetDailyAchieveRewards(std::uint32_t box) {
    constexpr std::uint32_t boxes = 5, firstDrop = 88001;
    const int stage = PlayerState::Current().GetMainMapStage();
    // All boxes are rolled at the first call with a stage from 1 to 3, and that stage then holds
    // for the run. Other stages leave the list empty, so a later call tries again. Stage 2 and box
    // 3 use drop 88001 + 100 + 3 = 88104.
    if (dayRewards.empty() && stage >= 1 && stage <= 3)
        for (std::uint32_t i = 0; i < boxes; ++i)
            dayRewards.push_back(GameItemHelper::GetOneDrop(firstDrop + std::uint32_t(stage - 1) * 100 + i, false, 0));
    return box < dayRewards.size() ? dayRewards[box] : List<SGReward>();
}
