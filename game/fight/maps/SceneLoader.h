#pragma once
// Loads the map that MapSceneSys has chosen: its affixes, scene, sky, layout and hero. It stands on the root object.
#include <map>

#include "game/core/framework/Singleton.h"
#include "game/fight/maps/MapSceneSys.h"

class GopoolRes;
class MapData;

// Every map scene carries one.
class MapSceneCfg : public TUSingleton<MapSceneCfg> {
public:
    static void Describe(Class<MapSceneCfg>& c);
    void PlayCutscene(int index) {}  // for scripts
    Ref<Node> archorPos;
};

class SceneLoader : public TUSingleton<SceneLoader> {
public:
    static void Describe(Class<SceneLoader>& c);
    static Ref<MapData> Layout();  // of the loaded map; empty between maps

    void LoadMap();
    bool IsLoading() const { return loading.IsRunning(); }
    bool IsLoadOver() const;  // false after the load when the map has no row, scene or layout
    void Clean();
    Vec3 GetRoleSpawn(EMapLoadType type) const;
    void LoadRole(Vec3 position);

    // The affixes of this load: those of the save's current map, those of the map's row, and the loot that they add.
    void ReadAffixes(std::uint32_t mapId);
    const List<SGKeyValue>& GetAffixs() const { return affixs; }    // highest id first
    List<SGKeyValue> GetMonsterAffixs(MonsterTypeEnum type) const;  // for all monsters, then for this rank
    const List<SGKeyValue>& GetBoxAffixs(AffixTargetEnum target) const;
    const List<SGKeyValue>& GetBlueAffixs() const { return GetBoxAffixs(AffixTargetEnum::E_AffixSelf); }

    std::uint32_t map_id = 0;
    Ref<MapData> mapData;
    Ref<MapSceneCfg> mapCfg;
    Ref<Node> mainRole;
    float loadingProgress = 0;  // 0 to 1

    // What the affixes sum up to, in percent.
    float mapAffixDropRate = 0, mapAffixDropNum = 0, monsterNumEx = 0, monsterEliteNumEx = 0;
    float fogDropAddRate = 0;                                            // with fog, monsters have this much more HP
    bool monsterBoxRate = false, npcShaliRate = false, fogRate = false;  // the map has boxes, the trader, fog
    List<SGKeyValue> affixs;

private:
    Routine Load();
    void SumAffix(const SGKeyValue& affix);
    void AddLootAffix(std::uint32_t id, float sum);

    Ref<GopoolRes> mapNavRes;  // the layout
    Ref<GopoolRes> look;
    bool mapLoadComplete = false;
    Routine loading;
    std::map<AffixTargetEnum, List<SGKeyValue>> affixDict;
};
