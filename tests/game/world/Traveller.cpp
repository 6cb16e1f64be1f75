/*
 * Plays a hero's progress by expected values instead of single dice rolls. Meet turns the
 * attributes of both sides into two durations, and Fight turns durations and kills into minutes,
 * coins, drops and experience. Dress and Spend make equipment and levels of these, which the next
 * Meet reads back through GetAttributes and GetSkillDamage. Player, bag and skill levels carry
 * over from call to call, so each result depends on the fights before it.
 */
#include "tests/game/world/Traveller.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Calculator.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/RoleDataHelper.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Monsters.h"
#include "game/core/tables/Skills.h"
#include "game/core/tables/TableResMgr.h"

namespace {
constexpr double walkToNext = 1;            // seconds between two kills
constexpr int slots = 8, usualQuality = 3;  // blue pieces are found everywhere
constexpr std::uint32_t plainBlow = 3000020;

// Affixes of a piece: its base ones, then front and back in turn, evenly picked.
void AddLines(AffixLines& lines, const ResEquipAffixData& affix, int level) {
    for (int i = 0; i < affix.buffGroup.Count(); ++i) {
        const ResGroupData& group = *affix.buffGroup[std::size_t(i)];
        float value = (RoleDataHelper::GetEquipAffixMin(std::uint32_t(level), usualQuality, group, affix.affixPosEnum) +
                       RoleDataHelper::GetEquipAffixMax(std::uint32_t(level), usualQuality, group)) /
                      2;
        auto line = Rec<SGKeyValue>::Make(affix.id, value);
        line->id2 = i;
        lines.push_back(line);
    }
}

void Fill(SGItemOneCS& piece, const ResEquipData& equip, int level) {
    piece.id = equip.id;
    // AddLines only appends, so the lines of the piece worn before would add up with the new ones
    // if the lists were not emptied.
    piece.fixed_attr = piece.equip_attr = piece.wash_attr = {};
    for (std::uint32_t id : equip.equip_affixs[0])
        AddLines(piece.equip_attr, *GetRecordById<ResEquipAffixData>(id), level);
    int count = GameItemHelper::GetAffixNumByQuality(usualQuality);
    for (int i = 0; i < count; ++i) {
        AffixPosEnum position = i % 2 ? AffixPosEnum::E_AffixPosBack : AffixPosEnum::E_AffixPosFront;
        AffixList fitting;
        for (const auto& affix : AppHelper::GetequipAffixBySlot(equip.slot))
            if (affix->affixPosEnum == position && affix->priority >= 0 && int(affix->need_quality) <= usualQuality &&
                int(affix->data.need_level) <= level)
                fitting.push_back(affix);
        // Both positions take index slot first and slot + 5 the next time, wrapped by the number
        // of fitting affixes: slot 3 with six affixes gives 3, then 8 % 6 = 2. At least one affix
        // has to fit, as their count is the divisor.
        AddLines(piece.wash_attr, *fitting[std::size_t((i / 2 * 5 + int(equip.slot)) % fitting.Count())], level);
    }
}

// What one deals to the other in a second, with so many plain blows.
double DamageOf(const SGAttrInfo& one, const SGAttrInfo& other, double blows) {
    double damage = one.dam * (1 - Calculator::CalDefOrmDef(one.dam, other.def, 0.9f));
    auto add = [&](float elemental, float resistance, float most) {
        damage += elemental * (1 - Calculator::CalEleDef(resistance, most, 0) * 0.01);
    };
    add(one.fireDam, other.fireDef, other.fireDefLimit);
    add(one.iceDam, other.iceDef, other.iceDefLimit);
    add(one.lightningDam, other.lightningDef, other.lightningDefLimit);
    add(one.darkDam, other.darkDef, other.darkDefLimit);
    // Chance and bonus are both percentages, hence 0.0001: a chance of 50 with a bonus of 100
    // gives 1.5 on average. The chance counts up to 95.
    double critical = 1 + std::clamp(one.crit, 0.f, 95.f) * one.critDam * 0.0001;
    return damage * (1 + one.hurtPt * 0.01) * critical * Calculator::CalAimRate(one.aim, other.miss) * 0.01 * blows *
           (1 - std::min(other.hurtSubPt, 90.f) * 0.01);
}

// Monsters of the road, of opened maps and of play modes have rows of their own.
int RowOf(const ResMapData& map) {
    using enum MapTypeEnum;
    if (map.map_type == E_AlineMap) return 40000 + map.level;
    bool isRoad = map.map_type == E_NormalMap || map.map_type == E_OffMap || map.map_type == E_RecordMap;
    return (isRoad ? 0 : 20000) + map.level;
}

// Adds fixed sets to the row of the map's level: 10002 and affix_id for each monster,
// attr_boss_fixed for bosses alone.
SGAttrInfo AttributesOf(const ResMapData& map, std::uint32_t id, bool isBoss) {
    const ResMonsterData& monster = *GetRecordById<ResMonsterData>(id);
    SGAttrInfo base = GetRecordById<ResAttrData>(RowOf(map))->attr;
    RoleDataHelper::InitAttrBase(base, true);
    List<std::uint32_t> sets = {10002};
    for (const auto* more : {&monster.affix_id, &monster.attr_boss_fixed})
        if (isBoss || more == &monster.affix_id) sets.insert(sets.end(), more->begin(), more->end());
    GroupList groups;
    for (std::uint32_t set : sets) {
        const GroupList& own = GetRecordById<ResAttrFixedData>(set)->buffGroup;
        groups.insert(groups.end(), own.begin(), own.end());
    }
    CAttr attr;
    attr.Init(base);
    RoleDataHelper::CalMonsterAffixs(attr, groups);
    return attr.data;
}
}  // namespace

Traveller::Traveller() {
    player.role->hero_id = 70001, player.role->skin_id = 10001;
    player.heroes->slotLevel = List<std::uint32_t>(slots, 0u);
    for (int slot = 1; slot <= slots; ++slot) player.Wear(slot, 0);
    player.role->slot_lst[5]->one->id = 510000;
    Fill(*player.role->slot_lst[5]->one, *GetRecordById<ResEquipData>(510000), 1);
}

int Traveller::GetSlotLevel() const {
    return int(*std::min_element(player.heroes->slotLevel.begin(), player.heroes->slotLevel.end()));
}

int Traveller::GetSkillLevel() const {
    auto byLevel = [](const auto& a, const auto& b) { return a.second < b.second; };
    return int(std::min_element(skillLevels.begin(), skillLevels.end(), byLevel)->second);
}

SGAttrInfo Traveller::GetAttributes() {
    // A new pet every twelve levels, each raised half as far as the hero, lends him this much.
    float lent = std::min(12.f, 1 + float(player.level) / 12) * (2 + 0.05f * float(player.level));
    // Worked out on each call, before the rules below get the player, because it follows the
    // level: at level 24 it is 3 * 3.2 = 9.6. The first factor stops growing at level 132.
    player.pets = {{1, lent}, {2, lent}, {3, lent}};
    SGAttrInfo base;
    GroupList groups;
    CAttr attr;
    RoleDataHelper::CalculateTableAttr(base, *player.role, player);
    RoleDataHelper::CalHeroGrouplist(groups, *player.role, player);
    attr.Init(base);
    RoleDataHelper::CalHeroAttr(attr, groups, *player.role);
    return attr.data;
}

// Adds up effect * hits * casts a second. A skill with effect 2, duration 1, interval 0.25 and
// cooldown 5 hits 4 times at 0.2 casts a second, which adds 1.6 and leaves 0.8 of the second free.
double Traveller::GetSkillDamage() const {
    double damage = 0, free = 1;  // the share of a second that is left for plain blows
    auto use = [&](std::uint32_t id, std::uint32_t level) {
        const ResSkillData& skill = *GetRecordById<ResSkillData>(id);
        double effect = GetRecordById<ResSkillStoneData>(id)->buffGroup[0]->Getvalue(int(level), 1) * 0.01;
        double hits = skill.data.fire_interval > 0 ? skill.data.duration / skill.data.fire_interval : 1;
        double casts = id == plainBlow ? free / skill.data.duration : 1 / skill.data.cd;
        damage += effect * hits * casts;
        free -= casts * skill.data.duration;
    };
    for (const auto& [id, level] : skillLevels)
        if (id != plainBlow) use(id, level);
    // Has to come last, because its casts are made of the time that the other skills leave in
    // free.
    use(plainBlow, skillLevels.at(plainBlow));
    return damage;
}

Traveller::Duel Traveller::Meet(const ResMapData& map, std::uint32_t monster, bool isBoss) {
    player.maps->main_map->id = player.maps->cur_map->id = map.data.id;
    SGAttrInfo hero = GetAttributes(), other = AttributesOf(map, monster, isBoss);
    double healing = hero.hp * hero.hpReply * 0.01;
    double hurt = DamageOf(other, hero, other.atkSpeed / 1.6) - healing;
    // With 1000 hp, healing of 20 and damage of 70 a second the hero lasts 1000 / 50 = 20 seconds.
    // When healing covers the damage, 1e9 stands for never and avoids dividing by zero or less.
    return {other.hp / DamageOf(hero, other, GetSkillDamage() * hero.atkSpeed), hurt > 0 ? hero.hp / hurt : 1e9};
}

bool Traveller::CanLight(const ResMapData& map) {
    Duel boss = Meet(map, map.boss_id, true);
    return boss.won < map.boss_time && boss.won < boss.lost;
}

void Traveller::Light(const ResMapData& map) {
    Fight(map, map.data.spwan_num ? map.data.spwan_num : 20);
    Spend();
}

// The order counts: Fight raises the level and fills the bag, Dress goes by the new level, and
// Spend may raise slots and skills up to it.
void Traveller::RestOneLevel(const ResMapData& road) {
    double needed = double(AppHelper::GetExpData(player.level)->exp) - exp;
    // With 500 to reach, 120 in hand and 20 a kill this is 19 kills. At the last level exp piles
    // up and needed can turn negative, so one kill is the least.
    Fight(road, std::max(1.0, needed / road.data.exp));
    Dress(road);
    Spend();
}

void Traveller::Fight(const ResMapData& map, double kills) {
    double seconds = 0;
    // The duels are measured before any level is gained below, so the whole fight goes at the
    // strength the hero came with.
    for (std::uint32_t monster : map.monster_list) seconds += Meet(map, monster, false).won / map.monster_list.Count();
    minutes += kills * (seconds + walkToNext) / 60;
    bag[AppHelper::coin_stone] += kills * map.data.coin;
    Find(map.monster_drop, map, map.monster_min_area, map.monster_max_area, kills);
    // With a boss_kill_num of 20, 50 kills count as 2.5 bosses; a zero counts as one boss for the
    // whole fight.
    Find(map.boss_drop, map, map.boss_min_area, map.boss_max_area, map.boss_kill_num ? kills / map.boss_kill_num : 1);
    exp += kills * map.data.exp;
    // One fight can bring several levels: 250 exp against rows of 100 and 120 gives two and leaves
    // 30. It stops where the next level has no row.
    for (auto row = AppHelper::GetExpData(player.level);
         row && exp >= double(row->exp) && AppHelper::GetExpData(player.level + 1);
         row = AppHelper::GetExpData(player.level)) {
        exp -= double(row->exp);
        ++player.level;
    }
}

void Traveller::Dress(const ResMapData& road) {
    for (const auto& equip : GetAllRecord<ResEquipData>()) {
        auto item = AppHelper::GetItemData(equip->id);
        if (int(item->quality) > 1 || equip->equipType > EquipType::E_Sword) continue;
        SGItemOneCS& worn = *player.role->slot_lst[std::size_t(equip->slot) - 1]->one;
        auto old = worn.id ? AppHelper::GetItemData(worn.id) : nullptr;
        bool isFound = int(item->tab.level) <= road.equip_level_max && item->tab.level <= player.level;
        // An equal level replaces too, so among pieces of the same slot and level the last record
        // wins.
        if (isFound && (!old || item->tab.level >= old->tab.level)) Fill(worn, *equip, int(item->tab.level));
    }
}

void Traveller::Spend() {
    using Costs = List<SGKeyValue> ResExpData::*;
    const std::uint32_t step = std::uint32_t(GameItemHelper::GetConfigValueInt(150));
    // One level more, and past every tenth the price of the barrier.
    auto raise = [&](std::uint32_t& level, Costs rise, Costs barrier, std::uint32_t own) {
        auto next = AppHelper::GetExpData(level + 1);
        if (!next || level >= player.level) return false;
        List<SGKeyValue> costs = *next.*rise;
        // With a step of 10, going from 20 to 21 also costs the barrier of row 20 / 10 = 2. Level
        // 0 is excluded separately, since 0 % step is 0 as well.
        if (level && level % step == 0)
            for (const SGKeyValue& cost : *AppHelper::GetExpData(level / step).*barrier) costs.push_back(cost);
        if (!Pay(costs, own)) return false;
        ++level;
        return true;
    };
    for (bool isBusy = true; isBusy;) {  // a level each in turn, so that no slot takes the stones of all
        // A round without a rise ends the loop. The |= below still calls raise for each slot and
        // skill, where || would stop calling after the first success.
        isBusy = false;
        for (int slot = 1; slot <= slots; ++slot)
            isBusy |= raise(player.heroes->slotLevel[std::size_t(slot - 1)], &ResExpData::slotup,
                            &ResExpData::slotbreak, GameItemHelper::GetFitEnhanceStone(slot));
        for (auto& [skill, level] : skillLevels)
            isBusy |= raise(level, &ResExpData::skillup, &ResExpData::skillbreak, skill);
    }
}

// Looks at each cost before taking anything, so a refusal leaves the amounts as they were. A cost
// with id 0 is paid in own, the slot's stone or the skill's id.
bool Traveller::Pay(const List<SGKeyValue>& costs, std::uint32_t own) {
    for (const SGKeyValue& cost : costs)
        if (bag[cost.id ? cost.id : own] < cost.id2) return false;
    for (const SGKeyValue& cost : costs) bag[cost.id ? cost.id : own] -= cost.id2;
    return true;
}

void Traveller::Find(const List<SGDropItem>& drops, const ResMapData& map, int least, int most, double times) {
    // The key compares the address of drops, so callers must pass the map's own list and not a
    // copy. The averages are sampled once per key, from the first map of the chapter that comes
    // along, and reused for its later maps.
    auto [known, isNew] = finds.try_emplace({map.data.chapter, &drops == &map.boss_drop});
    constexpr int tries = 3000;
    for (int i = 0; isNew && i < tries; ++i)
        for (const SGReward& find : GameItemHelper::CalDrops(drops, map, 1, least, most))
            known->second[find.id] += double(find.count) / tries;
    // An item found once in 1500 of the 3000 tries averages 0.5, so 40 kills add 20.
    for (const auto& [item, count] : known->second) bag[item] += times * count;
}
