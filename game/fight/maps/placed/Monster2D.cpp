/*
 * Decides which monsters a map's spawn points bring, and when they come back. One class does the
 * work for roamers, elites, guards, bosses and year monsters; the constructors differ in the
 * SpawnPolicy they pass. OnCheckPlant sets rank and origin and then asks the policy's check or
 * rolls against its rate, GetPlantID lets the policy pick a row, and OnPlant builds the monster.
 * OnClear2D starts the timer for the next one. Bosses and guards are also planted by events.
 */
#include "game/fight/maps/placed/Monster2D.h"

#include "game/core/rules/CAttr.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/data/RoleData.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/YearMonster.h"

// Either check or rate is set. OnCheckPlant returns with the answer of check before it reads rate,
// so a null rate is allowed only beside a check.
struct SpawnPolicy {
    const char* prefix;  // of its node's name
    MonsterTypeEnum rank;
    MonsterBornEnum born;                   // on a map with fog, those of the map are born from the fog
    bool (*check)();                        // decides alone; null: the rate is rolled for
    int (*rate)(const Monster2D& spawn);    // percent
    std::uint32_t (*pick)(bool isFogBorn);  // a monster, or 0
};

namespace {
using enum MonsterTypeEnum;
using enum MonsterBornEnum;
using Ids = List<std::uint32_t>;
constexpr int always = 100, eliteWave = 10;

// The percentage bonuses of scene and hero are added to each other, then multiplied with the
// hero's factor: factor 1, bonus 20 and spawn_rate 50 give 60. Without a hero the bare spawn_rate
// counts.
int MonsterRate(const Monster2D& spawn) {
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!hero) return spawn.spawn_rate;
    const auto& attr = hero->m_roleData->cattr->Sums();
    const double bonus = SceneLoader::Instance()->monsterNumEx + attr.precent.mosnterNum;
    return int(attr.more.mosnterNum * (bonus + 100) * spawn.spawn_rate / 100);
}

int EliteRate(const Monster2D& spawn) {
    const int wave = Net().GetCurMapWave();
    switch (MapKind::Current().elites) {
        case MapKind::Elites::ByRate:
            return spawn.spawn_rate + int(SceneLoader::Instance()->monsterEliteNumEx);
        case MapKind::Elites::EveryTenthWave:
            // Wave 20 gives 100, wave 15 gives 0. Wave 0 is excluded by hand, as it too divides by
            // ten.
            return wave > 0 && wave % eliteWave == 0 ? always : 0;
        case MapKind::Elites::None:
            return 0;
    }
    return 0;
}

// Stays 0 until Box2D::Open writes its uid into parentUID; from then on guards are as frequent as
// roamers.
int GuardRate(const Monster2D& spawn) { return spawn.parentUID != 0 ? MonsterRate(spawn) : 0; }

bool IsBossDue() {
    const MapKind::Boss boss = MapKind::Current().boss;
    return boss == MapKind::Boss::Always || (boss == MapKind::Boss::WhenReady && BattleCourse::IsBossOk());
}

bool IsYearMap() { return YearMonster::IsyearMap(Maps().mapid); }

// Where each wave has a row of its own, from that row.
std::uint32_t PickOfWave(Ids ResMapData::*list) {
    const Rec<ResMapData> map = GetRecordById<ResMapData>(AppHelper::GetConvertMapId(Maps().mapid, 0));
    return map && !((*map).*list).empty() ? PickAny((*map).*list) : 0;
}

std::uint32_t PickMonster(bool isFogBorn) {
    return PickOfWave(isFogBorn ? &ResMapData::monster_fog_list : &ResMapData::monster_list);
}

std::uint32_t PickElite(bool isFogBorn) {
    // Falls back to the ordinary elites when the wave has none for the fog.
    const std::uint32_t ofFog = isFogBorn ? PickOfWave(&ResMapData::elite_fog_list) : 0;
    return ofFog ? ofFog : PickOfWave(&ResMapData::elite_list);
}

std::uint32_t PickBoss(bool isFogBorn) {
    // Read from the row of the map itself, not from that of the wave as with the other picks.
    const ResMapData& map = *Maps().mapTab;
    return isFogBorn && !map.boss_fog_list.empty() ? PickAny(map.boss_fog_list) : map.boss_id;
}

std::uint32_t PickYearMonster(bool) { return YearMonster::monsterId; }

constexpr SpawnPolicy roamer{"monster_", E_Normal, E_MonsterBornMap, nullptr, MonsterRate, PickMonster};
constexpr SpawnPolicy elite{"monsterElite_", E_Elite, E_MonsterBornMap, nullptr, EliteRate, PickElite};
constexpr SpawnPolicy guard{"monsterBox_", E_Normal, E_MonsterBornBox, nullptr, GuardRate, PickMonster};
constexpr SpawnPolicy boss{"monster_", E_Boss, E_MonsterBornMap, IsBossDue, nullptr, PickBoss};
constexpr SpawnPolicy yearMonster{"year_monster_", E_Elite, E_MonsterBornYear, IsYearMap, nullptr, PickYearMonster};
}  // namespace

Monster2D::Monster2D() : Monster2D(roamer) {}
MonsterElite2D::MonsterElite2D() : Monster2D(elite) {}
MonsterActivity2D::MonsterActivity2D() : Monster2D(yearMonster) {}
Boss2D::Boss2D() : Monster2D(boss) {}
MonsterBox2D::MonsterBox2D() : Monster2D(guard) {}

// Both values would carry over from the last map: an old parentUID would let guards in before a
// box is opened, and an old IsSpawn would start a respawn timer in OnClear2D.
void Monster2D::JoinMap() {
    IsSpawn = false;
    parentUID = 0;
}

void Boss2D::JoinMap() {
    Monster2D::JoinMap();
    Notify::Event::Register(GameMsgID::E_SpawnBoss, this, [this] { Plant(); });
}

// Each opening of any box brings two guards to every spawn of the boxes opened so far.
void MonsterBox2D::JoinMap() {
    Monster2D::JoinMap();
    Notify::Event::Register(GameMsgID::E_SpawnBoxMonster, this, [this] {
        Plant();
        RePlant();
    });
}

bool Monster2D::OnCheckPlant() {
    monsterType = policy.rank;
    // Only an origin of E_MonsterBornMap turns into fog; guards and year monsters keep theirs.
    impactType = policy.born == E_MonsterBornMap && SceneLoader::Instance()->fogRate ? E_MonsterBornFog : policy.born;
    // Returns without touching IsSpawn, which JoinMap left false, so bosses and year monsters get
    // no respawn timer.
    if (policy.check) return policy.check();
    if (!SceneLoader::Layout()->CanSpawn) return false;
    // Once the boss is ready, spawns below 100 percent stop unless the map allows them; those at
    // 100 or more go on.
    if (spawn_rate < always && !MapKind::Current().spawnsAfterBossReady && BattleCourse::IsBossOk()) return false;
    IsSpawn = Random::Range(1, always) < policy.rate(*this);
    return IsSpawn;
}

// Relies on impactType, which OnCheckPlant has to set first.
std::uint32_t Monster2D::GetPlantID() { return policy.pick(impactType == E_MonsterBornFog); }

void Monster2D::OnPlant(std::uint32_t id) {
    if (id == 0) return;
    Name(policy.prefix, id);
    RoleManager::BuildMonster(*this, monsterType, impactType);
}

void Monster2D::OnClear2D() {
    // A spawn that lost its roll, or a map without a row, gives 0 and is not timed.
    const float delay = IsSpawn && Maps().mapTab ? Maps().mapTab->data.spawn_duration : 0;
    if (delay <= 0) return;
    if (BattleBarSys::Instance()->isBattleOver)
        CancelTimers();
    else
        After(delay, [this] { Respawn(); });
}

void Monster2D::Respawn() {
    // Tested again here, because the fight may have ended while the timer ran.
    if (!BattleBarSys::Instance()->isBattleOver) RePlant();
}
