#pragma once
// The layout of the loaded map: it knows every object that the designer placed, and plants them all when the map starts
// and at each wave (E_Respawn). SceneLoader::Layout() is the current one.
#include <optional>

#include "engine/base/Rec.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Node.h"

class Monster2D;
class Plant2D;
class Tower2D;
class Transfer2D;

class MapData : public Component {
public:
    static void Describe(Class<MapData>& c);

    void AwakeInit();   // collects what is placed; once for each load
    void StartSpawn();  // at once, or after the map's `spawn_time`
    void PlantMapData();
    void Clean();

    Ref<Plant2D> GetPlantById(std::uint32_t plantId) const;
    Ref<Plant2D> GetPlantByUId(int uid) const;
    std::optional<Vec3> ContainsTransfer(std::uint32_t mapId) const;  // the place of the transfer that leads there
    std::optional<Vec3> GetJumpPos(std::uint32_t mapId) const;
    Vec3 GetnearestPlantpos(Vec3 position) const;  // of a monster spawn; the position itself when none is near

    // What comes and goes during the fight: drops.
    void AddMapData(Ref<Plant2D> plant) { mapDataDynamic.Add(plant); }
    void RemoveMapData(Ref<Plant2D> plant);

    List<Ref<Plant2D>> mapDataDic, mapDataDynamic;
    List<Ref<Transfer2D>> transfer;  // highest id first
    List<Ref<Tower2D>> towers;
    List<Ref<Monster2D>> monsters;
    Vec3 BossSpawnPos{0}, SpawnPoint{0}, SpawnDir{0, 0, 1};  // on the ground
    bool IsloadDone = false;                                 // the first wave is planted
    bool CanSpawn = false;

private:
    void Sort(Plant2D& plant);
    void StartInit();
};
