/*
 * Turns rows of the map-related tables into records that hold parsed lists, pairs and enums
 * instead of raw cell text, with Cells doing the parsing. In a map, plain fields are set in the
 * initializer list; the constructor body then settles affixes, drops and drop counts. Both boss
 * drop lists include the normal monsters' list, and elite and boss counts include the normal
 * count, so the order of reading matters.
 */
#include "game/core/tables/Maps.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/RowParts.h"
#include "game/core/tables/TableResMgr.h"
#include "schema/tables/maps.pb.h"

namespace {
// A page text used as a pattern: name() fills it with the map's name first and the gate number
// second.
constexpr int nameAndGateText = 10055;

// The normal monster's drops come first, in the boss's list as well.
List<SGDropItem> Joined(List<SGDropItem> drops, const List<SGDropItem>& more) {
    drops.insert(drops.end(), more.begin(), more.end());
    return drops;
}

List<SGReward> MapRewards(Cells& cells, const char* field, const std::string& text) {
    List<SGReward> rewards = cells.Rewards(field, text);
    std::erase_if(rewards, [](const SGReward& reward) { return reward.id == 0; });
    return rewards;
}

// The first separator divides entries, the second the parts of one entry: "7;5#9;10" gives id 7
// with 5 and id 9 with 10. Ids of 0 are kept here; the map constructor removes them itself.
List<SGKeyValue> AffixesOf(Cells& cells, const char* field, const std::string& text) {
    List<SGKeyValue> affixes;
    cells.Each(field, text, '#', ';',
               [&](const Cells::Item& item) { affixes.emplace_back(item.Id(0), item.Number(1)); });
    return affixes;
}

// A set that a map names takes the place of the map's own affixes.
void TakeAffixSet(List<SGKeyValue>& affixes, std::uint32_t map, std::int32_t set) {
    Rec<ResEndlessMapAttrData> found = GetRecordById<ResEndlessMapAttrData>(set);
    // A missing set is logged and a set without conditions is passed over. In both cases the map
    // keeps its own affixes, so clearing has to wait until after these checks.
    if (!found) return Log::Error("table Map, row {0}: map_affixs names the set {1}, which does not exist", map, set);
    if (found->data.attrcondition.empty()) return;
    affixes.clear();
    // Conditions with id 0 are skipped, so a set made up of nothing else leaves the map without
    // affixes.
    for (const ResEndlessMapAttrData::AttrCondition& condition : found->data.attrcondition)
        if (condition.id) affixes.emplace_back(condition.id, float(condition.value));
    std::sort(affixes.begin(), affixes.end(), [](const SGKeyValue& a, const SGKeyValue& b) { return a.id < b.id; });
}
}  // namespace

// Members are initialized in the order the header declares them, not the order written here, so
// each is computed from the row and none from another member. dropCoinRange is a fifth of the
// coins with the fraction cut off: 37 coins give 7.
ResMapData::ResMapData(const Res_Table::ResMapInfo& row, Cells& cells)
    : true_name(TrimmedText(row.name(), row.name_ft(), row.name_eng())),
      map_desc(TrimmedText(row.map_desc(), row.map_desc_ft(), row.map_desc_en())),
      level(int(row.level())),
      monster_list(cells.Ids("monster_list", row.monster_list())),
      monster_fog_list(cells.Ids("monster_fog_list", row.monster_fog_list())),
      elite_list(cells.Ids("elite_list", row.elite_list())),
      elite_fog_list(cells.Ids("elite_fog_list", row.elite_fog_list())),
      boss_fog_list(cells.Ids("boss_fog_list", row.boss_fog_list())),
      next_id(row.next_id()),
      boss_id(row.boss_id()),
      name_icon(row.name_icon()),
      map_type(cells.Name("map_type", row.map_type(), MapTypeEnum::E_NormalMap)),
      mapRes_id(row.map_id()),
      dropCoin(row.coin()),
      dropExp(row.exp()),
      dropCoinRange(int(float(row.coin()) * 0.2f)),
      spawn_time(int(row.spawn_time())),
      map_time(int(row.map_time())),
      boss_time(row.boss_time()),
      auto_boss(int(row.auto_boss())),
      boss_kill_num(int(row.boss_kill_num())),
      map_affix(AffixesOf(cells, "map_affix", row.map_affix())),
      first_pass_reward(MapRewards(cells, "first_pass", row.first_pass())),
      clear_award(MapRewards(cells, "clear_award", row.clear_award())),
      data{.id = row.id(),
           .chapter = row.chapter(),
           .gate = row.gate(),
           .level = row.level(),
           .boss_id = row.boss_id(),
           .bg_clip = row.bg_clip(),
           .guide_id = row.guide_id(),
           .challenge_guide_id = row.challenge_guide_id(),
           .spawn_time = row.spawn_time(),
           .auto_boss = row.auto_boss(),
           .exp = row.exp(),
           .coin = row.coin(),
           .auto_level = row.auto_level(),
           .spwan_num = row.spwan_num(),
           .map_stage = row.map_stage(),
           .open_talent_point = row.open_talent_point(),
           .spawn_duration = row.spawn_duration()} {
    SplitPath(row.icon(), icon_bundle, icon_asset);
    std::tie(equip_level_min, equip_level_max) = cells.Pair("equip_level", row.equip_level(), {1, 50});
    std::tie(map_level_min, map_level_max) = cells.Pair("dropmap_level", row.dropmap_level(), {1, 50});
    std::erase_if(map_affix, [](const SGKeyValue& affix) { return affix.id == 0; });
    // 0 means that the map names no set. A set has the last word, so it is applied after the map's
    // own cell has been read.
    if (row.map_affixs()) TakeAffixSet(map_affix, row.id(), row.map_affixs());
    cells.Each("camera_pos", row.camera_pos(), '\0', ',', [&](const Cells::Item& item) {
        camera_pos = {item.Number(0), item.Number(1), item.Number(2)};
    });
    ReadDrops(row, cells);
    ReadDropCounts(row, cells);
}

// monster_drop has to be complete first, because both boss lists start with a copy of it. With 1
// and 2 in monster_drop, 3 in monster_drop2, 4 in boss_drop, 5 in boss_drop2 and 6 in
// boss_activity, the boss ends up with 1 to 6 in that order. The elite lists and the normal fog
// list stand alone.
void ResMapData::ReadDrops(const Res_Table::ResMapInfo& row, Cells& cells) {
    monster_drop = cells.Drops("monster_drop", row.monster_drop());
    if (!Cells::IsNone(row.monster_drop()))
        monster_drop = Joined(std::move(monster_drop), cells.Drops("monster_drop2", row.monster_drop2()));
    monster_fog_drop = cells.Drops("monster_fog_drop", row.monster_fog_drop());
    elite_drop = cells.Drops("elite_drop", row.elite_drop());
    elite_fog_drop = cells.Drops("elite_fog_drop", row.elite_fog_drop());
    boss_fog_drop = Joined(monster_drop, cells.Drops("boss_fog_drop", row.boss_fog_drop()));
    boss_drop = Joined(monster_drop, cells.Drops("boss_drop", row.boss_drop()));
    // A boss without drops of its own gets neither the second list nor the activity list, just the
    // normal monsters' drops.
    if (!Cells::IsNone(row.boss_drop())) {
        boss_drop = Joined(std::move(boss_drop), cells.Drops("boss_drop2", row.boss_drop2()));
        boss_drop = Joined(std::move(boss_drop), cells.Drops("boss_activity", row.boss_activity()));
    }
    cells.Each("drop", row.drop(), '#', ';', [&](const Cells::Item& item) {
        SGDropItem drop{.id = item.Id(0), .rate = item.Number(1)};
        if (drop.id) offline_drop.push_back(drop);
    });
}

// Elites and bosses drop their own number on top of the normal one; without a number of their own, nothing.
void ResMapData::ReadDropCounts(const Res_Table::ResMapInfo& row, Cells& cells) {
    // Read first, as `add` puts these numbers on top of the elite's and the boss's own.
    std::tie(monster_min_area, monster_max_area) = cells.Pair("monster_drop_num", row.monster_drop_num());
    auto add = [&](int& least, int& most, const char* field, const std::string& text) {
        // Leaves before the pair is assigned, so a blank cell keeps 0 and 0 and does not pick up
        // the normal count. With a normal count of 1 to 2, a boss cell of 3 to 5 gives 4 to 7.
        if (Trim(text).empty()) return;
        std::tie(least, most) = cells.Pair(field, text);
        least += monster_min_area;
        most += monster_max_area;
    };
    add(elite_min_area, elite_max_area, "elite_drop_num", row.elite_drop_num());
    add(boss_min_area, boss_max_area, "boss_drop_num", row.boss_drop_num());
}

// The gate number appears only when both the gate and next_id are set; if either is 0, the plain
// name is returned.
std::string ResMapData::name() const {
    return data.gate && next_id ? Format(GameItemHelper::GetPageValue(nameAndGateText), true_name(), data.gate)
                                : true_name();
}

ResMapAffixData::ResMapAffixData(const Res_Table::ResMapAffixInfo& row, Cells& cells)
    : buffs(cells.Ids("buffs", row.buffs())),
      mutex_group(row.mutex_group()),
      affixTarget(cells.Name("affixTarget", row.affixtarget(), AffixTargetEnum::E_AffixNormal)),
      rate(int(row.rate())),
      quality(row.quality()),
      is_lvup(row.is_lvup()),
      bornEnum(cells.Name("impact", row.impact(), MonsterBornEnum::E_MonsterBornMap)),
      data{row.id(), row.level(), row.pre_id(), row.drop_rate(), row.drop_num()} {
    // An affix keeps one group: if the cell yields several, the last wins; if none, buffGroup
    // stays empty and InWords returns an empty text.
    GroupList groups = GroupsOf(row.buffgroup(), cells);
    if (!groups.empty()) buffGroup = groups.back();
}
std::string ResMapAffixData::InWords(float worth, std::string_view frame) const {
    return buffGroup ? buffGroup->InWords(worth, frame) : "";
}

// Conditions are copied as they stand, ids of 0 included; TakeAffixSet skips those when a map
// takes the set.
ResEndlessMapAttrData::ResEndlessMapAttrData(const Res_Table::ResEndlessMapAttrInfo& row, Cells&) : data{row.id(), {}} {
    for (const Res_Table::AttrCondition& condition : row.attrcondition())
        data.attrcondition.push_back({condition.id(), condition.condition(), condition.value()});
}

ResMapBoxData::ResMapBoxData(const Res_Table::ResMapBoxInfo& row, Cells& cells)
    : name{row.name(), row.name_ft(), row.name_en()},
      desc{row.desc(), row.desc_ft(), row.desc_en()},
      autor{row.autor(), row.autor_ft(), row.autor_en()},
      model_id(row.model_id()),
      quality(row.quality()),
      drop(cells.Drops("drop_item", row.drop_item())),
      tab{row.id()} {
    SplitPath(row.icon(), icon_bundle, icon_name);
    std::tie(drop_min_area, drop_max_area) = cells.Pair("drop_num", row.drop_num());
}

ResDegreeData::ResDegreeData(const Res_Table::Degree& degree, Cells& cells)
    : affixs(AffixesOf(cells, "degree.affixs", degree.affixs())), data{degree.degree(), degree.map_id()} {
    for (std::uint32_t item : cells.Ids("degree.drops", degree.drops(), '#')) drops.emplace_back(item, 1);
}

ResPlayData::ResPlayData(const Res_Table::ResPlayInfo& row, Cells& cells)
    : id(row.id()),
      name(TextsOf(row.name())),
      desc{row.desc(), row.desc_ft(), row.desc_en()},
      eng_name(row.name_eng()),
      icon(row.icon()),
      ticket(cells.Reward("ticket", row.ticket())) {
    // Entries with degree 0 are skipped, so a position in the list may differ from that in the
    // row.
    for (const Res_Table::Degree& entry : row.degree())
        if (entry.degree()) degree.emplace_back(entry, cells);
}

ResLoadingData::ResLoadingData(const Res_Table::ResLoadingInfo& row, Cells&)
    : id(row.id()), content(TextsOf(row.content())) {}
