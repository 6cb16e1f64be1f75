/*
 * Collects the placed objects of a map and plants them wave by wave. AwakeInit has to come first,
 * as it fills the lists that planting and the searches walk; StartSpawn then plants the first wave
 * and from there on listens for E_Respawn. Clean stops the listening and the timers before it
 * destroys the objects, so no late wave can plant them again.
 */
#include "game/fight/maps/MapData.h"

#include "game/core/framework/CUility.h"
#include "game/core/framework/Scope.h"
#include "game/core/tables/Maps.h"
#include "game/fight/maps/MapKind.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/placed/Landmarks.h"
#include "game/fight/maps/placed/Monster2D.h"
#include "game/fight/maps/placed/Spawn2D.h"

namespace {
constexpr float farthestSpawn = 100;

// Finds the first plant whose given field has the wanted value, so ids and uids share one search.
// Empty references are passed over, and no match gives an empty one.
template <class Key>
Ref<Plant2D> FindBy(const List<Ref<Plant2D>>& plants, Key Plant2D::*field, Key wanted) {
    for (const Ref<Plant2D>& plant : plants)
        if (plant && (*plant).*field == wanted) return plant;
    return nullptr;
}
}  // namespace

void MapData::AwakeInit() {
    mapDataDic.clear();
    transfer.clear();
    towers.clear();
    monsters.clear();
    IsloadDone = false;
    CanSpawn = !MapKind::Current().wavesByNpc;
    for (Plant2D* plant : GetNode().GetAllBelow<Plant2D>(false)) {
        mapDataDic.Add(plant);
        Sort(*plant);
        plant->InitIdOnce();
        plant->JoinMap();
    }
    // GetJumpPos relies on this order when it takes the first gate.
    std::ranges::sort(transfer, std::greater(), [](const Ref<Transfer2D>& gate) { return gate->transferID; });
}

void MapData::Sort(Plant2D& plant) {
    // The tests do not exclude each other: an object that passes several is entered for each. Of
    // several spawn points or bosses, the last one found counts.
    if (CastTo<Spawn2D>(plant)) {
        SpawnPoint = plant.GetPosition();
        SpawnDir = plant.GetNode().GetForward();
    }
    if (CastTo<Boss2D>(plant)) BossSpawnPos = plant.GetPosition();
    if (auto* gate = CastTo<Transfer2D>(plant)) transfer.Add(gate);
    if (auto* tower = CastTo<Tower2D>(plant)) towers.Add(tower);
    if (auto* spawn = CastTo<Monster2D>(plant)) monsters.Add(spawn);
}

void MapData::StartSpawn() {
    const int delay = Maps().mapTab->spawn_time;
    if (delay < 1) return StartInit();
    // While this is false, maps that end a wave with ClearedWhileSpawning do not take the still
    // empty field for a cleared one.
    CanSpawn = false;
    After(delay, [this] {
        CanSpawn = true;
        StartInit();
    });
}

void MapData::StartInit() {
    IsloadDone = true;
    PlantMapData();
    // Registered after the first planting, so a respawn fired during it does not plant everything
    // a second time.
    Notify::Event::Register(GameMsgID::E_Respawn, this, [this] { PlantMapData(); });
}

void MapData::PlantMapData() {
    for (const Ref<Plant2D>& plant : mapDataDic)
        if (plant) Guard("planting", [&] { plant->Plant(); });
}

void MapData::Clean() {
    StopListening(this);
    CancelTimers();
    // Each list is emptied before its plants are destroyed, so a plant that calls RemoveMapData on
    // its way out cannot change the list being walked.
    for (List<Ref<Plant2D>>* plants : {&mapDataDic, &mapDataDynamic})
        for (const Ref<Plant2D>& plant : std::exchange(*plants, {}))
            if (plant) plant->Destroy();
}

void MapData::RemoveMapData(Ref<Plant2D> plant) {
    if (const auto found = std::ranges::find(mapDataDynamic, plant); found != mapDataDynamic.end())
        mapDataDynamic.erase(found);
}

Ref<Plant2D> MapData::GetPlantById(std::uint32_t plantId) const {
    return FindBy(mapDataDic, &Plant2D::plantId, plantId);
}

Ref<Plant2D> MapData::GetPlantByUId(int uid) const { return FindBy(mapDataDic, &Plant2D::uid, uid); }

// By `transferID`: the hero arrives before the first planting has given the transfers their plant ids.
std::optional<Vec3> MapData::ContainsTransfer(std::uint32_t mapId) const {
    for (const Ref<Transfer2D>& gate : transfer)
        if (mapId != 0 && gate->transferID == mapId) return gate->GetPosition();
    return {};
}

std::optional<Vec3> MapData::GetJumpPos(std::uint32_t mapId) const {
    // The zero vector stands for no spawn point. Then any map id but 0 gets the gate with the
    // highest id; only ContainsTransfer looks for the matching one.
    if (SpawnPoint != Vec3(0)) return SpawnPoint;
    if (mapId != 0 && !transfer.empty()) return transfer.front()->GetPosition();
    return {};
}

Vec3 MapData::GetnearestPlantpos(Vec3 position) const {
    Vec3 nearest = position;
    // Starting from the limit leaves out spawns at 100 or farther, and of two equally near the
    // first is kept.
    float least = farthestSpawn;
    for (const Ref<Monster2D>& spawn : monsters) {
        const float distance = CUility::GetVectorLengthXZSample(spawn->GetPosition(), position);
        if (distance >= least) continue;
        least = distance;
        nearest = spawn->GetPosition();
    }
    return nearest;
}
