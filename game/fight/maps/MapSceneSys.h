#pragma once
// Knows which map is played, and makes every change of map: the old one is cleaned up, the new one loaded and entered,
// behind the loading page or the fade. The caller first tells the save:
//
//     Net().SetPlayMapEnter(id, affixes);
//     Maps().ChangeMap(id, false);
//
// Entering raises the notice E_ChangeMap, then the event E_EnterMap.
#include <functional>
#include <optional>

#include "engine/base/Rec.h"
#include "game/core/framework/GameSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/types/SGReward.h"
#include "game/core/types/TableEnums.h"

struct ResMapData;

// How the hero arrives; the scene loader picks his place by it.
enum class EMapLoadType : int { E_First = 0, E_Transfer = 1, E_Jump = 2, E_Door = 3, E_Reload = 4, E_Adventrue = 5 };

class MapSceneSys : public GameSys<MapSceneSys> {
public:
    static void Describe(Class<MapSceneSys>& c);

    void FirstEnterGame();                                // to the offline map in use, behind the loading page
    void ChangeMap(std::uint32_t id, bool istransfer);    // behind the loading page, which ends on the battle screen
    void ChangeMap(std::uint32_t id, EMapLoadType type);  // behind the fade; the open page stays

    bool HasEnterMap() const { return entered; }                   // false from the moment that a change begins
    bool IsPassingThrough() const { return waiting.has_value(); }  // the next change is asked for already
    MapTypeEnum MapType() const;                                   // a main-line map before the first is loaded
    float GetLoadingProgress() const;

    // For what a page does when it closes: the action, which does nothing once a change of map has begun.
    std::function<void()> WhileOnThisMap(std::function<void()> action);

    void PlaySceneMusic();
    Routine FixMapRoleBug();  // sets a stuck hero down on the nearest monster spawn

    // The steps of a change.
    void CleanMapRes();
    Routine LoadMap();
    void EnterMapReady();
    void EnterMap();
    void LeaveMap();

    // For scripts: which placed objects a task has spawned. A row with instance 0 takes the first one that asks.
    void AddSpawnTask(int instId, std::uint32_t plantId);
    bool HadSpawnTask(int instId, std::uint32_t plantId);
    void RemoveSpawnTask(int instId, std::uint32_t plantId);

    std::uint32_t mapid = AppHelper::firstMap, lastMapId = 0;
    Rec<ResMapData> mapTab, lastMapTab;  // empty before the first load and the first change
    EMapLoadType loadType = EMapLoadType::E_First;
    std::uint32_t transferpoint = 0;  // the transfer that E_Door arrives on; scripts set it
    Vec3 roleSpawnPos{0};             // where the hero was set down
    List<SGReward> mapDropList;       // left to scripts

private:
    struct Change {
        std::uint32_t id;
        EMapLoadType type;
        bool fades;
    };
    struct TaskSpawn {
        std::uint32_t plantId;
        int instId;
    };
    void Ask(Change change);
    Routine RunChanges();
    void Begin(Change change);
    void FallBack();

    bool entered = false;
    int changes = 0;  // begun so far
    Routine changer, loading;
    std::optional<Change> waiting;  // asked for while another change ran
    std::vector<TaskSpawn> HadSpawnTaskPlants;
};

// The one of the running game. Throws before the root has created it.
inline MapSceneSys& Maps() { return *MapSceneSys::Instance(); }
