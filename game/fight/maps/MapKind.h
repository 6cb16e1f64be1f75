#pragma once
// All that differs between the kinds of map, one row for each. Rules ask the row instead of comparing kinds:
//
//     if (MapKind::Current().heroUnhurt) return 0;
#include <cstdint>

#include "game/core/types/TableEnums.h"

struct MapKind {
    static const MapKind& Of(MapTypeEnum type);  // an unknown kind plays like a main-line map
    static const MapKind& Current();             // of the loaded map; a main-line map before the first

    // When a wave is over.
    enum class Over {
        Cleared,               // the last corpse is gone
        ClearedWhileSpawning,  // the same, but not while the layout holds its spawns back
        Never,                 // only the clock or the boss ends the map
        Legion,                // the fallen rise once, then the next wave comes by itself
    };
    enum class Elites { None, ByRate, EveryTenthWave };
    enum class Boss { WhenReady, Always, Never };
    enum class Loot {
        Thrown,    // flies out of the fallen monster
        Gathered,  // is listed on the screen, and flies out of the hero at the end
        PerWave,   // monsters drop nothing; the keeper of the waves pays
        None,
    };

    MapTypeEnum type = MapTypeEnum::E_NormalMap;

    // The course of the fight.
    Over over = Over::ClearedWhileSpawning;
    bool wonOnTime = true;    // running out of time wins; else the map is failed and left without a result page
    bool isFree = false;      // entering costs nothing and nothing is won: leaving needs no question
    bool wavesByNpc = false;  // nothing spawns until the keeper of the waves has been answered
    bool timesClear = false;  // the seconds to the win are recorded, and a failed try costs an entry of the day
    bool recordsKills = false;
    bool sumsDamage = false, showsDamage = false;  // the sums are kept; they are shown before the map ends
    int revives = 5;
    bool givingUpRevives = false;
    AchieveEnum goalOnEnter{}, goalOnWin{};  // 0: none
    int chapterText = 10072;                 // page text above the name of the map

    // Spawns.
    bool spawnsAfterBossReady = false;
    Elites elites = Elites::None;
    Boss boss = Boss::WhenReady;
    bool hasBoxes = false;

    // Roles.
    int attrRowBase = 20000;      // a monster's attribute row is this plus its level,
    bool attrRowByStage = false;  // the level times the stage of the main line here
    bool legion = false;          // monsters are born with the legion buff, and fall only for show while they have it
    bool bossRises = false;       // the felled boss stands up stronger; how often is the result of the fight
    bool heroUnhurt = false;
    bool levelBonus = true;  // the hero hits harder for each level that he is above his target
    bool monsterBars = true;
    float corpseSeconds = 3.2f;  // of a normal monster
    Loot loot = Loot::Thrown;
};
