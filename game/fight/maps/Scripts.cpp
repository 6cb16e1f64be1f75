// What templates may set and scripts may call of the maps and of what is placed on them.
#include "game/core/tables/Maps.h"
#include "game/fight/maps/BattleBarSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Box2D.h"
#include "game/fight/maps/placed/Drop2D.h"
#include "game/fight/maps/placed/Landmarks.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/maps/placed/Npc2D.h"
#include "game/fight/maps/placed/Spawn2D.h"
#include "game/player/ScriptValues.h"

// Names and numbers repeat the enum in MapSceneSys.h, spelling included, so a change there has to
// be made here as well.
DESCRIBED_ENUM(EMapLoadType,
               {{"E_First", 0}, {"E_Transfer", 1}, {"E_Jump", 2}, {"E_Door", 3}, {"E_Reload", 4}, {"E_Adventrue", 5}});

DESCRIBED(MapSceneSys);
// The two overloads of ChangeMap get two names: ChangeMap takes the bool and uses the loading
// page, FadeToMap takes the load type and uses the fade. The steps of a change can also be called
// one by one. That goes past Begin, so the change is not counted, actions from WhileOnThisMap stay
// alive, and mapid and loadType must be set beforehand.
void MapSceneSys::Describe(Class<MapSceneSys>& c) {
    using S = MapSceneSys;
    // Writing mapid or loadType starts nothing by itself. rolePos reads the same value as
    // roleSpawnPos, the place where the hero was set down, and does not follow him as he walks.
    // LoadMap and FixMapRoleBug are wrapped because they return a Routine, which is not passed on
    // to the script.
    c.base<CGameSystem>()
        .function("Instance", &S::Instance)
        .field("mapid", &S::mapid)
        .field("lastMapId", &S::lastMapId)
        .readOnly("mapTab", &S::mapTab)
        .readOnly("lastMapTab", &S::lastMapTab)
        .field("loadType", &S::loadType)
        .field("transferpoint", &S::transferpoint)
        .field("mapDropList", &S::mapDropList)
        .field("roleSpawnPos", &S::roleSpawnPos)
        .readOnly("rolePos", [](S& s) { return s.roleSpawnPos; })
        .readOnly("HasEnterMap", &S::HasEnterMap)
        .readOnly("MapType", [](S& s) { return int(s.MapType()); })
        .method("FirstEnterGame", &S::FirstEnterGame)
        .method("ChangeMap", Overload<std::uint32_t, bool>(&S::ChangeMap))
        .method("FadeToMap", Overload<std::uint32_t, EMapLoadType>(&S::ChangeMap))
        .method("CleanMapRes", &S::CleanMapRes)
        .function(
            "LoadMap", +[] { S::Instance()->LoadMap(); })
        .method("EnterMapReady", &S::EnterMapReady)
        .method("EnterMap", &S::EnterMap)
        .method("LeaveMap", &S::LeaveMap)
        .function(
            "FixMapRoleBug", +[] { S::Instance()->FixMapRoleBug(); })
        .method("PlaySceneMusic", &S::PlaySceneMusic)
        .method("AddSpawnTask", &S::AddSpawnTask)
        .method("HadSpawnTask", &S::HadSpawnTask)
        .method("RemoveSpawnTask", &S::RemoveSpawnTask);
}

DESCRIBED(SceneLoader);
// Scripts can watch a load but not steer it, as everything here is read-only. mapData is empty
// between maps, so a script has to test it first.
void SceneLoader::Describe(Class<SceneLoader>& c) {
    c.base<Component>()
        .function("Instance", &SceneLoader::Instance)
        .readOnly("mapData", &SceneLoader::mapData)
        .readOnly("loadingProgress", &SceneLoader::loadingProgress)
        .readOnly("IsLoadOver", &SceneLoader::IsLoadOver);
}

DESCRIBED(MapSceneCfg);
// PlayCutscene has an empty body: a script may call it, and nothing happens.
void MapSceneCfg::Describe(Class<MapSceneCfg>& c) {
    c.base<Component>().field("archorPos", &MapSceneCfg::archorPos).method("PlayCutscene", &MapSceneCfg::PlayCutscene);
}

DESCRIBED(MapData);
// CanSpawn is the one value that can be written. SpawnPoint is where the hero lands when no other
// place is found, and BossSpawnPos is where BattleCourse brings him before a boss.
void MapData::Describe(Class<MapData>& c) {
    c.base<Component>()
        .field("CanSpawn", &MapData::CanSpawn)
        .readOnly("SpawnPoint", &MapData::SpawnPoint)
        .readOnly("BossSpawnPos", &MapData::BossSpawnPos)
        .method("GetPlantById", &MapData::GetPlantById)
        .method("GetPlantByUId", &MapData::GetPlantByUId);
}

DESCRIBED(BattleBarSys);
// Writing isBattlePause goes through SetBattlePause, so it does the same as calling that method;
// reading gives a plain bool. mapCountdown cannot be written, and SetCountdown is offered beside
// it.
void BattleBarSys::Describe(Class<BattleBarSys>& c) {
    using S = BattleBarSys;
    c.base<CGameSystem>()
        .function("Instance", &S::Instance)
        .property(
            "isBattlePause", [](S& s) { return bool(s.isBattlePause); }, &S::SetBattlePause)
        .readOnly("mapCountdown", &S::mapCountdown)
        .method("SetCountdown", &S::SetCountdown)
        .method("SetBattlePause", &S::SetBattlePause)
        .method("SetBattleOver", &S::SetBattleOver)
        .method("SetWin", &S::SetWin)
        .method("MapSpawn", &S::MapSpawn)
        .method("OpenOrClosePanel", &S::OpenOrClosePanel);
}

// ---- What is placed

DESCRIBED(Plant2D);
// The root of the placed kinds: those described below name it as their base, directly or through
// another kind, so a name changed here changes for them too.
void Plant2D::Describe(Class<Plant2D>& c) {
    c.base<Component>()
        .field("plantId", &Plant2D::plantId)
        .field("uid", &Plant2D::uid)
        .field("plantName", &Plant2D::plantName)
        .field("CanPlant", &Plant2D::CanPlant)
        .method("Plant", &Plant2D::Plant)
        .method("InitPlant", &Plant2D::InitPlant)
        .method("RePlant", &Plant2D::RePlant)
        .method("Collect", &Plant2D::Collect)
        .method("Clean", &Plant2D::Clean);
}

DESCRIBED(Resource2D);
// Box2D and the Npc2D kinds build on this one and get their id from it.
void Resource2D::Describe(Class<Resource2D>& c) { c.base<Plant2D>().field("id", &Resource2D::id); }

DESCRIBED(Monster2D);
// Bosses, elites, activity monsters and MonsterBox2D share this spawn_rate through their base.
void Monster2D::Describe(Class<Monster2D>& c) { c.base<Plant2D>().field("spawn_rate", &Monster2D::spawn_rate); }

DESCRIBED(Prop2D);
// Has an id of its own, as its base is Plant2D and not Resource2D; a change to the other id does
// not reach it.
void Prop2D::Describe(Class<Prop2D>& c) {
    c.base<Plant2D>().field("id", &Prop2D::id).field("quality", &Prop2D::quality);
}

DESCRIBED(Drop2D);
void Drop2D::Describe(Class<Drop2D>& c) { c.base<Prop2D>().method("ReName", &Drop2D::ReName); }

DESCRIBED(Transfer2D);
void Transfer2D::Describe(Class<Transfer2D>& c) { c.base<Plant2D>().field("transferID", &Transfer2D::transferID); }

DESCRIBED(Tower2D);
void Tower2D::Describe(Class<Tower2D>& c) { c.base<Plant2D>().field("towerID", &Tower2D::towerID); }

// These add no field to their base.
#define PLACED(Kind, Base) \
    DESCRIBED(Kind);       \
    void Kind::Describe(Class<Kind>& c) { c.base<Base>(); }
// A kind takes over what its whole chain describes: NpcStore2D has the id of Resource2D and the
// plantId of Plant2D. One that needs a field of its own must leave this list and get a written
// Describe, since the macro defines that method already.
PLACED(Spawn2D, Plant2D)
PLACED(Boss2D, Monster2D)
PLACED(MonsterElite2D, Monster2D)
PLACED(MonsterActivity2D, Monster2D)
PLACED(MonsterBox2D, Monster2D)
PLACED(Box2D, Resource2D)
PLACED(Npc2D, Resource2D)
PLACED(NpcStore2D, Npc2D)
PLACED(NpcGodArea2D, Npc2D)
