/*
 * Rolls what monsters, boxes and hosted maps pay out: items from the map's or box's drop lists,
 * plus coins and experience. In live play the hero's attributes and any bonus are first turned
 * into factors, which then scale the number of items, their chance and the experience. Monsters of
 * every kind go through one roll that applies the level gap, the divisor for offline maps and the
 * boss's multiple. Hosted maps use that same roll with default factors, once for each simulated
 * kill, and have their equipment turned into packages at the end. Unknown maps give an empty list.
 */
#include "game/player/maps/DropRoll.h"

#include "engine/base/Random.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/CAttr.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/Lists.h"
#include "game/core/types/Rounding.h"
#include "game/player/platform/RemoteSetControl.h"

namespace {
constexpr int bossPay = 10;  // times the coins and experience of a monster
constexpr int smallGap = 20, wideGap = 40;
constexpr float hostedShare = 0.2f;  // of a map's monsters
constexpr std::uint32_t whitePackage = 410007, greenPackage = 410008, bluePackage = 410009, pinkPackage = 410010;

// High offline maps pay less than their rows say: above that level, by this divisor.
constexpr std::pair<std::uint32_t, double> offlineDivisors[] = {{260, 3}, {180, 2}, {130, 1.5}};

double OfflineDivisor(const ResMapData& map) {
    // The levels must stay in falling order, because the first match decides. Level 200 is not
    // above 260 but is above 180, so it divides by 2, and level 260 itself does so too. Maps of
    // other types divide by 1.
    for (const auto& [level, divisor] : offlineDivisors)
        if (map.map_type == MapTypeEnum::E_OffMap && map.data.level > level) return divisor;
    return 1;
}

struct Wage {
    std::int64_t coins, exp;
};

Wage RollWage(const ResMapData& map, float expFactor) {
    // The coins vary evenly to both sides of the row's amount and take no factor from the hero.
    // The experience does not vary, but is scaled.
    return {map.dropCoin + Random::Range(-map.dropCoinRange, map.dropCoinRange),
            std::int64_t(float(map.dropExp) * expFactor)};
}

void Collect(List<SGReward>& rewards, const List<SGReward>& drops, Wage wage) {
    Append(rewards, drops);
    rewards.Add({AppHelper::coin_stone, wage.coins});
    rewards.Add({AppHelper::exp_stone, wage.exp});
}

List<SGReward> RollItems(const ResMapData& map, DropFactors factors, MonsterTypeEnum type, bool fog) {
    // The factor raises just the upper limit of the number of items. The lower limit stays as it
    // is: the row's own for a boss, 0 for elites and monsters.
    const auto most = [&](int count) { return FloatInt(float(count) * factors.num); };
    if (type == MonsterTypeEnum::E_Boss)
        return GameItemHelper::CalDropsLoop(fog ? map.boss_fog_drop : map.boss_drop, map, factors.rate,
                                            map.boss_min_area, most(map.boss_max_area));
    if (type == MonsterTypeEnum::E_Elite)
        return GameItemHelper::CalDrops(fog ? map.elite_fog_drop : map.elite_drop, map, factors.rate, 0,
                                        most(map.elite_max_area));
    return GameItemHelper::CalDrops(fog ? map.monster_fog_drop : map.monster_drop, map, factors.rate, 0,
                                    most(map.monster_max_area));
}

void RollMonster(List<SGReward>& rewards, const ResMapData& map, int monsterLevel, DropFactors factors,
                 MonsterTypeEnum type, MonsterBornEnum born) {
    // The factors were passed by value, so the cut does not reach the caller. Elites and bosses
    // keep their full chance.
    if (type == MonsterTypeEnum::E_Normal) factors.rate *= 1 - DropRoll::LevelGapCut(map, monsterLevel);
    Wage wage = RollWage(map, factors.exp);
    // The division is cut to a whole number before the boss's multiple: 1005 with divisor 2 gives
    // 502 and then 5020, not 5025.
    for (std::int64_t* amount : {&wage.coins, &wage.exp})
        *amount = std::int64_t(double(*amount) / OfflineDivisor(map)) * (type == MonsterTypeEnum::E_Boss ? bossPay : 1);
    Collect(rewards, RollItems(map, factors, type, born == MonsterBornEnum::E_MonsterBornFog), wage);
}

void PackEquipment(List<SGReward>& rewards) {
    for (SGReward& line : rewards) {
        const auto item = AppHelper::GetItemData(line.id);
        if (!item || item->type != ItemType::E_Equip) continue;
        // A quality on the rolled line takes precedence over the item's own, which applies when
        // the line says 0.
        const int quality = int(line.quality != 0 ? line.quality : item->quality);
        // Only the id is exchanged, so the line keeps its count. White stands twice in the list,
        // which puts pink at index 4.
        line.id = Pick({whitePackage, whitePackage, greenPackage, bluePackage, pinkPackage}, quality, 0, line.id);
    }
}

DropBonus SumOf(const List<Rec<SGKeyValue>>& affixes) {
    DropBonus sum;
    for (const Rec<SGKeyValue>& line : affixes) {
        const auto affix = AppHelper::GetMapAffixData(line->id);
        // Lines whose affix is unknown or has no buff group add nothing, and neither do attributes
        // other than the three below.
        if (!affix || !affix->buffGroup) continue;
        const auto attribute = SGAttrEnum(affix->buffGroup->id);
        if (attribute == SGAttrEnum::E_dropExp) sum.exp += line->value;
        if (attribute == SGAttrEnum::E_dropNum) sum.num += line->value;
        if (attribute == SGAttrEnum::E_dropRate) sum.rate += line->value;
    }
    return sum;
}
}  // namespace

// Returns the share by which the drop chance falls, 0 for none. A hero of level 70 against
// monsters of 50 has a gap of 20 and loses nothing, gaps of 21 to 40 give ChapterGap2, and 41 or
// more ChapterGap3. Map types other than E_AlineMap are never cut.
float DropRoll::LevelGapCut(const ResMapData& map, int monsterLevel) {
    const int gap = int(PlayerState::Current().GetLevel()) - monsterLevel;
    if (map.map_type != MapTypeEnum::E_AlineMap || gap <= smallGap) return 0;
    return gap > wideGap ? AppHelper::ChapterGap3 : AppHelper::ChapterGap2;
}

DropFactors DropRoll::FactorsOf(const CAttr& hero, DropBonus bonus) {
    // Percentages are added up before they multiply: 1.5 with 20 percent from the hero and 30 from
    // the bonus gives 1.5 * 1.5 = 2.25.
    const auto factor = [](float more, float percent) { return more * (1 + percent * 0.01f); };
    const AttrSums& sums = hero.Sums();
    const RemoteSetControl& remote = *RemoteSetControl::Instance();
    const float exp = factor(sums.more.dropExp, sums.precent.dropExp + bonus.exp);
    const float num = factor(sums.more.dropNum, sums.precent.dropNum + bonus.num) * remote.GlobalDropNum;
    const float rate = factor(sums.more.dropRate, sums.precent.dropRate + bonus.rate) * remote.GlobalDropRate;
    // The number factor also enters the chance, so a number of 2 and a rate of 1.5 end as 2 and 3.
    // The global settings therefore both act on the chance, and neither acts on the experience.
    return {exp, num, rate * num};
}

List<SGReward> DropRoll::OfMonster(std::uint32_t mapId, const CAttr& hero, DropBonus monster, MonsterTypeEnum type,
                                   MonsterBornEnum born, const List<SGDropItem>& own) {
    const auto map = GetRecordById<ResMapData>(mapId);
    // Offline maps give nothing through this call.
    if (!map || map->map_type == MapTypeEnum::E_OffMap) return {};
    const DropFactors factors = FactorsOf(hero, monster);
    List<SGReward> rewards;
    // The monster's own drops are rolled in addition to the map's, with the elite limit whatever
    // its type is. Level gaps do not reduce them.
    if (!own.empty())
        rewards = GameItemHelper::CalDropsLoop(own, *map, factors.rate, 0,
                                               FloatInt(factors.num * float(map->elite_max_area)));
    GetmapMonsterDrop(rewards, *map, factors, type, born, false);
    return rewards;
}

void DropRoll::GetmapMonsterDrop(List<SGReward>& rewards, const ResMapData& map, DropFactors factors,
                                 MonsterTypeEnum type, MonsterBornEnum born, bool convert) {
    // The monster level comes from the map being played, unlike in OnMapOfflineDrop, which passes
    // its own.
    RollMonster(rewards, map, AppHelper::GetCurMapMonsterLevel(), factors, type, born);
    if (convert) PackEquipment(rewards);
}

List<SGReward> DropRoll::OfBox(std::uint32_t mapId, std::uint32_t boxId, const CAttr& hero,
                               const List<Rec<SGKeyValue>>& boxAffixes) {
    const auto map = GetRecordById<ResMapData>(mapId);
    const auto box = GetRecordById<ResMapBoxData>(boxId);
    if (!map || !box) return {};
    const DropFactors factors = FactorsOf(hero, SumOf(boxAffixes));
    // The gap cuts the chance of items here, but not the coins, the experience or the limits on
    // the number.
    const float rate = factors.rate * (1 - LevelGapCut(*map, AppHelper::GetCurMapMonsterLevel()));
    const Wage wage = RollWage(*map, factors.exp);
    const int most = FloatInt(factors.num * float(box->drop_max_area));
    List<SGReward> rewards;
    Collect(rewards, GameItemHelper::CalDropsLoop(box->drop, *map, rate, box->drop_min_area, most), wage);
    return rewards;
}

List<SGReward> DropRoll::OnMapOfflineDrop(std::uint32_t mapId) {
    const auto map = GetRecordById<ResMapData>(mapId);
    if (!map) return {};
    List<SGReward> rewards;
    // The level is the hosted map's own, whichever map is loaded meanwhile.
    const auto kill = [&](MonsterTypeEnum type) {
        // The empty factors keep the hero's attributes and the global settings out of hosted runs.
        RollMonster(rewards, *map, map->level, {}, type, MonsterBornEnum::E_MonsterBornMap);
    };
    // A fifth of the map's monsters, rounded down, and then one boss: 47 monsters make 9 kills and
    // the boss, while 4 make the boss alone.
    for (int left = int(float(map->data.spwan_num) * hostedShare); left > 0; --left) kill(MonsterTypeEnum::E_Normal);
    kill(MonsterTypeEnum::E_Boss);
    // Packing comes once, after the last kill, since it goes through the whole list.
    PackEquipment(rewards);
    return rewards;
}
