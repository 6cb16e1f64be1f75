/*
 * Builds the map named by MapSceneSys over many frames and works out what its affixes come to.
 * LoadMap starts the routine Load, which goes from affixes to scene, look, layout, hero and
 * monsters, each step needing what came before. When something is missing the routine just ends,
 * and IsLoadOver then stays false, by which MapSceneSys knows to try another map. Clean takes
 * everything down again and must run between two loads.
 */
#include "game/fight/maps/SceneLoader.h"

#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/display/CameraMotion.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/MapLook.h"
#include "game/fight/roles/RoleManager.h"
#include "game/fight/roles/RoleSys.h"
#include "game/player/CNetSys.h"
#include "game/player/heroes/HeroDataCache.h"
#include "game/player/maps/MapAffixIds.h"

namespace {
constexpr int firstSky = 11900001, skyCount = 5;

// In percent: a richerFog affix of level 3 adds 60 to fogDropAddRate.
constexpr float fogHpPerLevel = 20;

// Goes from the map's row to the row of its scene, and gives null if the map has none.
Rec<ResGameResData> SceneRowOf(std::uint32_t mapId) {
    const Rec<ResMapData> map = GetRecordById<ResMapData>(mapId);
    return map ? GetRecordById<ResGameResData>(map->mapRes_id) : nullptr;
}
}  // namespace

Ref<MapData> SceneLoader::Layout() { return Instance() ? Instance()->mapData : nullptr; }

// ---- Loading

void SceneLoader::LoadMap() {
    loadingProgress = 0;
    // Clean leaves this flag as it is, so each load has to lower it.
    mapLoadComplete = false;
    map_id = Maps().mapid;
    loading = Load();
}

Routine SceneLoader::Load() {
    const Rec<ResGameResData> res = SceneRowOf(map_id);
    if (!res) co_return;
    // Done before the layout exists, so the sums are complete when StartSpawn plants the monsters.
    ReadAffixes(map_id);
    const std::shared_ptr<SceneLoad> scene = Scenes::LoadSlowly(res->scene);
    while (!scene->IsDone()) {
        loadingProgress = scene->GetProgress();
        co_await NextFrame();
    }
    if (scene->HasFailed()) co_return;
    if (const Ref<CameraMotion> camera = CameraMotion::Instance())
        camera->SetSkyBox(std::uint32_t(Random::Range(firstSky, firstSky + skyCount)));
    // The scene carries this component, so it can be found only after the scene has loaded.
    mapCfg = MapSceneCfg::Instance();
    // The row exists: SceneRowOf has already gone through it.
    look = MapLook::PutOn(*GetRecordById<ResMapData>(map_id));
    mapNavRes = ResMgr::CreateGoRes(res->id);
    if (!mapNavRes) co_return;
    mapData = mapNavRes->AddComponent<MapData>();
    mapData->AwakeInit();
    co_await NextFrame();

    // The place comes from the layout, hence after AwakeInit, and the hero stands there before the
    // first monster is planted.
    Maps().roleSpawnPos = GetRoleSpawn(Maps().loadType);
    LoadRole(Maps().roleSpawnPos);
    co_await NextFrame();

    mapData->StartSpawn();
    while (!mapData->IsloadDone) co_await NextFrame();
    loadingProgress = 1;
    mapLoadComplete = true;
}

// The layout is tested first because Clean empties mapData but not mapLoadComplete.
bool SceneLoader::IsLoadOver() const { return mapData && mapLoadComplete && mapData->IsloadDone; }

// Types without a rule of their own, E_First and E_Reload among them, use the layout's SpawnPoint,
// and so does a type whose place is not found.
Vec3 SceneLoader::GetRoleSpawn(EMapLoadType type) const {
    if (!mapData) return Vec3(0);
    const MapSceneSys& maps = Maps();
    std::optional<Vec3> place;
    if (type == EMapLoadType::E_Transfer) place = mapData->ContainsTransfer(maps.lastMapId);
    if (type == EMapLoadType::E_Jump) place = mapData->GetJumpPos(map_id);
    if (type == EMapLoadType::E_Door) {
        place = mapData->ContainsTransfer(maps.transferpoint);
        if (!place) Log::Error("transfer==null{0}", maps.transferpoint);
    }
    return place.value_or(mapData->SpawnPoint);
}

void SceneLoader::LoadRole(Vec3 position) {
    // A hero who is there already is only moved and keeps his direction.
    if (mainRole) return mainRole->SetPosition(position);
    const Vec3 forward = mapData ? mapData->SpawnDir : Vec3(0, 0, 1);
    if (const Ref<GopoolRes> hero = RoleManager::Instance()->BuildMainRole(AppHelper::playerID, position, forward))
        mainRole = hero->obj();
}

void SceneLoader::Clean() {
    loading.Stop();
    mainRole = nullptr;
    affixDict.clear();
    monsterNumEx = loadingProgress = 0;
    // The member is emptied before the layout is cleaned, so Layout() gives nothing while that
    // goes on.
    if (const Ref<MapData> layout = std::exchange(mapData, nullptr)) layout->Clean();
    ResMgr::UnloadCreate(std::exchange(look, nullptr), true);
    ResMgr::UnloadCreate(std::exchange(mapNavRes, nullptr), true);
}

// ---- Affixes

void SceneLoader::ReadAffixes(std::uint32_t mapId) {
    // Sums first, rows second: SumAffix goes over the plain list, and only then does AddLootAffix
    // put the loot totals into it. The other way round, the totals would be summed again.
    mapAffixDropRate = mapAffixDropNum = monsterNumEx = monsterEliteNumEx = fogDropAddRate = 0;
    monsterBoxRate = npcShaliRate = fogRate = false;
    affixs.clear();
    for (const Rec<SGKeyValue>& affix : Net().GetCurMapAffix()) affixs.Add(*affix);
    if (const Rec<ResMapData> row = GetRecordById<ResMapData>(AppHelper::GetConvertMapId(mapId, 1)))
        for (const SGKeyValue& affix : row->map_affix) affixs.Add(affix);

    for (const SGKeyValue& affix : affixs) SumAffix(affix);
    AddLootAffix(MapAffixId::betterLoot, mapAffixDropRate);
    AddLootAffix(MapAffixId::moreLoot, mapAffixDropNum);
    if (const Rec<HeroDataCache> hero = RoleSys::Instance() ? RoleSys::Instance()->GetRole() : nullptr)
        monsterNumEx += float(hero->roleAttr().mosnterNum);

    // Grouped after the loot rows are in, so that those are found by target too. An affix without
    // a table row is left out of the groups but stays in affixs.
    affixDict.clear();
    for (const SGKeyValue& affix : affixs)
        if (const Rec<ResMapAffixData> row = AppHelper::GetMapAffixData(affix.id))
            affixDict[row->affixTarget].Add(affix);
    std::ranges::sort(affixs, std::greater(), &SGKeyValue::id);
}

void SceneLoader::SumAffix(const SGKeyValue& affix) {
    switch (affix.id) {
        case MapAffixId::moreMonsters:
            monsterNumEx += affix.value;
            return;
        case MapAffixId::moreElites:
            monsterEliteNumEx += affix.value;
            return;
        case MapAffixId::boxes:
            monsterBoxRate = true;
            return;
        case MapAffixId::fog:
            fogRate = true;
            return;
        case MapAffixId::trader:
            npcShaliRate = true;
            return;
        case MapAffixId::betterLoot:
            mapAffixDropRate += affix.value;
            return;
        case MapAffixId::moreLoot:
            mapAffixDropNum += affix.value;
            return;
        // The one case that goes on to the table: its value and the row's drop_rate both count
        // towards mapAffixDropRate.
        case MapAffixId::richerFog:
            fogDropAddRate += fogHpPerLevel * float(affix.level);
            mapAffixDropRate += affix.value;
            break;
    }
    // Affixes without a case above count only by their row; without a row they add nothing.
    if (const Rec<ResMapAffixData> row = AppHelper::GetMapAffixData(affix.id)) {
        mapAffixDropRate += row->data.drop_rate;
        mapAffixDropNum += row->data.drop_num;
    }
}

// A row of that id that came with the map is part of the sum already, and so counts twice.
void SceneLoader::AddLootAffix(std::uint32_t id, float sum) {
    if (sum == 0) return;
    if (const auto own = std::ranges::find(affixs, id, &SGKeyValue::id); own != affixs.end()) {
        // With an own value of 10 and 5 from other affixes the sum is 15, so this row ends at 25
        // while mapAffixDropRate stays 15.
        own->value += sum;
        return;
    }
    SGKeyValue added(id, sum);
    added.fixed_value = true;
    affixs.Add(added);
}

// The result refers into affixDict, so it must not be kept across Clean or the next ReadAffixes. A
// target without affixes gets a shared empty list.
const List<SGKeyValue>& SceneLoader::GetBoxAffixs(AffixTargetEnum target) const {
    static const List<SGKeyValue> none;
    const auto found = affixDict.find(target);
    return found == affixDict.end() ? none : found->second;
}

List<SGKeyValue> SceneLoader::GetMonsterAffixs(MonsterTypeEnum type) const {
    // A copy, because the rows of the rank are added to it: a boss gets the normal ones and then
    // those for bosses, a plain monster just the normal ones.
    List<SGKeyValue> rows = GetBoxAffixs(AffixTargetEnum::E_AffixNormal);
    if (type != MonsterTypeEnum::E_Elite && type != MonsterTypeEnum::E_Boss) return rows;
    const bool isBoss = type == MonsterTypeEnum::E_Boss;
    for (const SGKeyValue& own : GetBoxAffixs(isBoss ? AffixTargetEnum::E_AffixBoss : AffixTargetEnum::E_AffixElite))
        rows.Add(own);
    return rows;
}
