/*
 * Runs changes of map one after another. FirstEnterGame and both forms of ChangeMap put a request
 * into waiting, and the routine RunChanges takes it out and hands it to Begin. Begin sets mapid
 * and loadType, which the scene loader reads, and gives the loading page or the fade three steps:
 * clean, load, enter. The load leaves the work to SceneLoader and turns to other maps when that
 * fails. EnterMap sets entered at the end, which lets RunChanges finish or take the next request.
 */
#include "game/fight/maps/MapSceneSys.h"

#include "game/core/names/SharedId.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/LoadingSys.h"
#include "game/core/resources/MaskTransfer.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/AboveFight.h"
#include "game/fight/FightHold.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/mind/RoleMove.h"
#include "game/fight/skills/events/SkillEvtMgr.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int mostTries = 3;  // the map that was asked for, and the two to fall back to

bool IsTownOpen() {  // it keeps its own music
    const CGameSystem* town = CGameRoot::GetSystem(SystemEnum::MainCity);
    return town && town->IsSysEnter();
}
}  // namespace

// A current map id of 0 means that the save names none; mapid is used then, which starts as
// AppHelper::firstMap.
void MapSceneSys::FirstEnterGame() {
    CNetSys& net = Net();
    net.FirstSetMap();
    net.LocalSaveMapData();
    if (!net.mapCS->mapBox.empty()) net.ClearMapBoxAll();  // of a map that the last run never left
    Ask({net.GetCurMapId() ? net.GetCurMapId() : mapid, EMapLoadType::E_First, false});
}

void MapSceneSys::ChangeMap(std::uint32_t id, bool istransfer) {
    Ask({id, istransfer ? EMapLoadType::E_Transfer : EMapLoadType::E_Jump, false});
}

void MapSceneSys::ChangeMap(std::uint32_t id, EMapLoadType type) { Ask({id, type, true}); }

MapTypeEnum MapSceneSys::MapType() const { return mapTab ? mapTab->map_type : MapTypeEnum::E_NormalMap; }

float MapSceneSys::GetLoadingProgress() const {
    return SceneLoader::Instance() ? SceneLoader::Instance()->loadingProgress : 0;
}

std::function<void()> MapSceneSys::WhileOnThisMap(std::function<void()> action) {
    // The count moves in Begin, not in Ask. An action wrapped while changes is 4 still runs when a
    // change is merely waiting, and does nothing once Begin has made it 5.
    return [self = Ref<MapSceneSys>(this), then = changes, action = std::move(action)] {
        if (self && self->changes == then) action();
    };
}

// ---- A change

void MapSceneSys::Ask(Change change) {
    // With a change to A running, requests for B and then C leave only C here; the running routine
    // finds it when A is done.
    waiting = change;
    if (!changer.IsRunning()) changer = RunChanges();
}

// One change at a time; of those that wait, only the last one counts.
Routine MapSceneSys::RunChanges() {
    const auto isFading = [] { return MaskTransfer::Instance()->IsSysEnter(); };
    while (waiting) {
        while (waiting->fades && isFading()) co_await NextFrame();
        // Emptied before Begin, so that a value found in waiting afterwards is a newer request.
        const Change change = *std::exchange(waiting, std::nullopt);
        Begin(change);
        while (!entered && (!change.fades || isFading())) co_await NextFrame();
        // Another window has taken the place of the fade, which drops its steps: they are run again.
        if (!entered && !waiting) waiting = change;
    }
}

void MapSceneSys::Begin(Change change) {
    const bool isFirst = change.type == EMapLoadType::E_First;
    // A change that is run again after its fade was lost finds entered false. The last map thus
    // stays the one that was really played, not the one that was never reached.
    if (entered && !isFirst) {
        lastMapId = mapid;
        lastMapTab = GetRecordById<ResMapData>(mapid);
    }
    ++changes;
    entered = false;
    loadType = change.type;
    mapid = change.id;
    // The battle's routines belong to the old map; its ending, left running, could ask for a
    // reload on the new one.
    if (BattleCourse::Instance()) BattleCourse::Instance()->StopBattle();
    const auto clean = [this] { CleanMapRes(); };
    // Kept in a member as well as returned, so that CleanMapRes can stop a load that is under way.
    const auto load = [this] { return loading = LoadMap(); };
    const auto enter = [this, isFirst] {
        // MapType reads the row that the load has settled on, which after a fallback is not that
        // of the map asked for.
        if (isFirst || MapType() == MapTypeEnum::E_OffMap) AboveFight::Get().OfferLeftLoot();
        EnterMapReady();
    };
    if (change.fades)
        MaskTransfer::OnShow3(clean, load, enter);
    else
        LoadingSys::OnShow3(clean, load, enter);
}

void MapSceneSys::CleanMapRes() {
    // Must come before the loader is cleaned. LoadMap would otherwise see a loader that is neither
    // loading nor done, take it for a failure and fall back to another map.
    loading.Stop();
    SkillEvtMgr::Instance().Release();
    RoleManager::Instance()->CleanMgr();
    SceneLoader::Instance()->Clean();
    FightHold::EndThoseOfFight(FightHold::Both);
}

// Tries up to mostTries maps. If the one asked for fails, FallBack picks the next mapid and the
// loop starts over; a third failure throws.
Routine MapSceneSys::LoadMap() {
    LeaveMap();
    co_await NextFrame();
    const Ref<SceneLoader> loader = SceneLoader::Instance();
    for (int tries = 1;; ++tries) {
        // Read anew on each try, since FallBack changes mapid.
        mapTab = GetRecordById<ResMapData>(mapid);
        loader->LoadMap();
        while (loader->IsLoading()) co_await NextFrame();
        if (loader->IsLoadOver()) break;
        Log::Error("map {0} has no row, scene or layout", mapid);
        if (tries == mostTries) throw Error("no map can be loaded");
        // A failed load may have put up part of the map, such as its look without a layout.
        loader->Clean();
        FallBack();
    }
    // What the first planting has queued, a boss's arrival above all, is heard before the map is entered.
    co_await NextFixedStep();
    co_await NextFrame();
}

// From a map that cannot be loaded to the offline map in use, and from that one to the first map of all.
void MapSceneSys::FallBack() {
    CNetSys& net = Net();
    if (mapid != net.GetCurOffMap()->id) {
        net.FirstSetMap();
        net.LocalSaveMapData();
    } else {
        net.SetPlayMapEnter(AppHelper::firstMap);
    }
    // Read back from the save, whose current map also supplies the affixes of the next try.
    mapid = net.GetCurMapId();
}

void MapSceneSys::LeaveMap() {
    if (!IsTownOpen()) AudioMgr::StopBgAudio();
    Notify::Event::Fire(GameMsgID::E_LeaveMap);
}

void MapSceneSys::EnterMapReady() {
    AboveFight::Get().AddTaskProgress(mapid, 1);
    EnterMap();
}

// The course is reset before the listeners hear of the new map. They still see HasEnterMap false,
// because entered is set after both events.
void MapSceneSys::EnterMap() {
    if (!IsTownOpen()) PlaySceneMusic();
    if (BattleCourse::Instance()) BattleCourse::Instance()->BeginMap();
    NotifyNet::Event::Fire(Pb::CNetMsgID::E_ChangeMap);
    Notify::Event::Fire(GameMsgID::E_EnterMap);
    entered = true;
    if (const AchieveEnum goal = MapKind::Current().goalOnEnter; goal != AchieveEnum{}) Net().ReportProgress(goal);
}

// ---- On the map

void MapSceneSys::PlaySceneMusic() {
    const Ref<BattleCourse> course = BattleCourse::Instance();
    // A course that asks for boss music goes before the map's own clip. Whether the town is open
    // is not tested here; that is left to the caller.
    if (mapTab) AudioMgr::PlayBgAudio(course && course->HasBossMusic() ? SharedId::bossMusic : mapTab->data.bg_clip);
}

Routine MapSceneSys::FixMapRoleBug() {
    const Ref<MapData> layout = SceneLoader::Layout();
    const Ref<Hero> hero = RoleManager::Instance()->mainRole;
    if (!layout || !hero) co_return;
    // Movement stays off for the frame in which the hero is set down. He is looked up again
    // afterwards, as he may be gone by then.
    hero->m_roleMove->SetEnable(false);
    hero->SetPosition(layout->GetnearestPlantpos(hero->m_position));
    co_await NextFrame();
    if (hero) hero->m_roleMove->SetEnable(true);
    FightHold::EndThoseOfFight(FightHold::Roles);
}

// Asking can change the list: a row {plant 7, instance 0} answers true to instance 31 and becomes
// its own, so instance 32 is then told false.
bool MapSceneSys::HadSpawnTask(int instId, std::uint32_t plantId) {
    const auto row = std::ranges::find_if(HadSpawnTaskPlants, [&](const TaskSpawn& spawn) {
        return spawn.plantId == plantId && (spawn.instId == 0 || spawn.instId == instId);
    });
    if (row == HadSpawnTaskPlants.end()) return false;
    row->instId = instId;
    return true;
}

void MapSceneSys::AddSpawnTask(int instId, std::uint32_t plantId) {
    if (!HadSpawnTask(instId, plantId)) HadSpawnTaskPlants.push_back({plantId, instId});
}

void MapSceneSys::RemoveSpawnTask(int instId, std::uint32_t plantId) {
    const auto row = std::ranges::find_if(
        HadSpawnTaskPlants, [&](const TaskSpawn& spawn) { return spawn.plantId == plantId && spawn.instId == instId; });
    // Instance 0 removes nothing, so a row that nobody has claimed yet stays.
    if (instId != 0 && row != HadSpawnTaskPlants.end()) HadSpawnTaskPlants.erase(row);
}
