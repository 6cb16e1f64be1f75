/*
 * Holds the table of rules for the kinds of map and finds the row for a kind. A row names only
 * what differs from the defaults in MapKind, so changing a default changes every row that is
 * silent about it. Rows are found by position, so their order is part of the rule.
 */
#include "game/fight/maps/MapKind.h"

#include "game/fight/maps/MapSceneSys.h"

namespace {
using enum MapTypeEnum;
using Over = MapKind::Over;
using Elites = MapKind::Elites;
using Boss = MapKind::Boss;
using Loot = MapKind::Loot;

// Page texts for chapterText; rows that name none keep its default.
constexpr int chapterNumberText = 10037, alienText = 10071, offlineText = 10398, recordText = 10221;

// clang-format off
constexpr MapKind kinds[] = {
    {.type = E_NormalMap, .over = Over::Cleared, .wonOnTime = false, .revives = 1, .goalOnWin = AchieveEnum::E_Chapter,
     .chapterText = chapterNumberText, .attrRowBase = 0},
    {.type = E_BloodCastlemap, .over = Over::Never, .goalOnEnter = AchieveEnum::E_EnterMapCastle},
    {.type = E_TreeProtectMap},
    {.type = E_ExploreMap},
    {.type = E_EndlessMap, .wonOnTime = false, .timesClear = true, .revives = 2, .spawnsAfterBossReady = true},
    {.type = E_Map20, .wavesByNpc = true, .goalOnEnter = AchieveEnum::E_EnterMapGodArea, .spawnsAfterBossReady = true,
     .elites = Elites::ByRate, .boss = Boss::Never, .loot = Loot::PerWave},
    {.type = E_DremwickTowerMap, .goalOnEnter = AchieveEnum::E_EnterMapDremwickArea},
    {.type = E_AlineMap, .goalOnWin = AchieveEnum::E_MapAlien, .chapterText = alienText, .elites = Elites::ByRate,
     .hasBoxes = true, .attrRowBase = 40000},
    {.type = E_BossMap, .over = Over::Never, .sumsDamage = true, .revives = 2,
     .goalOnEnter = AchieveEnum::E_EnterMapBossArea, .spawnsAfterBossReady = true, .bossRises = true},
    {.type = E_DamTestMap, .isFree = true, .sumsDamage = true, .showsDamage = true, .boss = Boss::Always,
     .attrRowBase = 30000, .attrRowByStage = true, .levelBonus = false},
    {.type = E_OffMap, .isFree = true, .givingUpRevives = true, .chapterText = offlineText, .attrRowBase = 0,
     .heroUnhurt = true, .monsterBars = false, .loot = Loot::None},
    {.type = E_LegionMap, .over = Over::Legion, .spawnsAfterBossReady = true, .elites = Elites::EveryTenthWave,
     .legion = true, .loot = Loot::Gathered},
    {.type = E_RecordMap, .recordsKills = true, .chapterText = recordText, .attrRowBase = 0, .corpseSeconds = 1},
};
// clang-format on
}  // namespace

const MapKind& MapKind::Of(MapTypeEnum type) {
    // The first kind has row 0, the next value row 1, and so on, so the rows must follow the enum
    // without gaps; `type` in the row is not compared. A value below the first wraps round to a
    // huge index and, like one past the end, falls back to row 0.
    const auto index = std::size_t(type) - std::size_t(E_NormalMap);
    return kinds[index < std::size(kinds) ? index : 0];
}

// The row is constant and outlives the map, but a kept reference does not follow a map change, so
// ask again after one.
const MapKind& MapKind::Current() {
    const Ref<MapSceneSys> scene = MapSceneSys::Instance();
    return Of(scene ? scene->MapType() : E_NormalMap);
}
