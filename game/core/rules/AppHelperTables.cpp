/*
 * Looks up rows of the static tables by id or by a condition, works out map ids and monster levels
 * from the player's current scene and wave, and builds the caches that sort items, affixes and
 * hero skins. CacheTab loads the binaries and then rebuilds the caches. Each rebuild clears its
 * containers first, so running it again does not double the entries. Where a looked-up row is read
 * here, it is tested for being empty before that.
 */
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "game/core/names/Qualities.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/rules/PlayerState.h"
#include "game/core/tables/Attributes.h"
#include "game/core/tables/Growth.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Maps.h"

namespace {
constexpr std::uint32_t notInPools = 210017;

// Walks the table from the start and returns the first match, so with several matching rows the
// table order decides. No match gives an empty Rec.
template <class T, class Test>
Rec<T> FindInTable(Test test) {
    for (const Rec<T>& record : GetAllRecord<T>())
        if (test(*record)) return record;
    return {};
}
}  // namespace

Rec<ResItemData> AppHelper::GetItemData(std::uint32_t id) { return GetRecordById<ResItemData>(id); }
Rec<ResEquipData> AppHelper::GetEquipData(std::uint32_t id) { return GetRecordById<ResEquipData>(id); }
Rec<ResEquipAffixData> AppHelper::GetEquipAffixData(std::uint32_t id) { return GetRecordById<ResEquipAffixData>(id); }
Rec<ResExpData> AppHelper::GetExpData(std::uint32_t level) { return GetRecordById<ResExpData>(level); }
Rec<ResMapAffixData> AppHelper::GetMapAffixData(std::uint32_t id) { return GetRecordById<ResMapAffixData>(id); }
Rec<ResTalentData> AppHelper::GetTalentData(std::uint32_t id) { return GetRecordById<ResTalentData>(id); }

Rec<ResSlotAttrData> AppHelper::GetSlotAttr(ItemSlot slot) {
    return FindInTable<ResSlotAttrData>([&](const ResSlotAttrData& row) { return row.slot == slot; });
}

// Follows the chain of main maps backwards: if map 5 has next_id 6, asking for 6 returns map 5.
// Maps of other types that lead to the same id are passed over.
Rec<ResMapData> AppHelper::GetLastMainMapData(std::uint32_t mapId) {
    return FindInTable<ResMapData>(
        [&](const ResMapData& map) { return map.map_type == MapTypeEnum::E_NormalMap && map.next_id == mapId; });
}

// The start of the chain has no map before it, nor has an unknown id; both give firstMap.
std::uint32_t AppHelper::GetLastMainMapId(std::uint32_t mapId) {
    auto map = GetLastMainMapData(mapId);
    return map ? map->data.id : AppHelper::firstMap;
}

// An unknown id is refused first. Base skills, and items that are neither normal nor travel
// skills, then suit any weapon; what is left must match by colour.
bool AppHelper::CheckWeaponSkill(EquipType weapon, std::uint32_t skillId) {
    auto item = GetItemData(skillId);
    if (!item) return false;
    if (IsBaseSkill(skillId)) return true;
    if (item->sub_type != ItemType::E_SkillNormal && item->sub_type != ItemType::E_SkillTravel) return true;
    // The colour of a skill names its weapon.
    switch (weapon) {
        case EquipType::E_Sword:
            return item->quality == Qualities::red;
        case EquipType::E_Bow:
            return item->quality == Qualities::green;
        case EquipType::E_Rod:
            return item->quality == Qualities::blue;
        default:
            return false;
    }
}

// Swaps the last digit of a Map20 id for the current wave and shifts the result by the offset.
// With offset 5000, map 1234 and wave 3, the division cuts 1234 to 1230 and the result is 6233.
// Other maps and unknown ids come back unchanged.
std::uint32_t AppHelper::GetConvertMapId(std::uint32_t mapId, int offset) {
    auto map = FindRow<ResMapData>("map", mapId);
    if (!map || map->map_type != MapTypeEnum::E_Map20) return mapId;
    return std::uint32_t(offset + int(mapId / 10 * 10) + PlayerState::Current().GetCurMapWave());
}

// The type of the scene the player is in decides, not that of `map`: in an endless scene the
// player's layer is returned and `map` is ignored.
std::uint32_t AppHelper::GetMapId(const ResMapData& map) {
    const PlayerState& player = PlayerState::Current();
    auto scene = GetRecordById<ResMapData>(player.GetSceneMapId());
    return scene && scene->map_type == MapTypeEnum::E_EndlessMap ? player.GetEndlayer() : map.data.id;
}

int AppHelper::GetCurMapMonsterLevel() {
    const PlayerState& player = PlayerState::Current();
    auto map = FindRow<ResMapData>("map", player.GetSceneMapId());
    if (!map) return 1;
    // Wave 1 adds nothing: level 10 with auto_level 2 is 10 in wave 1 and 16 in wave 4.
    const int level = map->level + map->data.auto_level * (player.GetCurMapWave() - 1);
    // The lower bound is applied last, so the level is at least 1 even if the version limit is
    // below that.
    return std::max(1, std::min(level, player.GetVersionMonsterLimit()));
}

void AppHelper::CacheTab() {
    using enum TableIdx;
    for (TableIdx table :
         {cIdxTalent, cIdxEquipAffix, cIdxItem, cIdxEquip, cIdxGem, cIdxSkillStone, cIdxMap, cIdxHero, cIdxHeroSkin})
        TableResMgr::Instance()->LoadBinary(table);
    // These read the item, affix, hero and skin rows, so they come after the loading.
    CacheItemTab();
    CacheEquipaffix();
    CacheHeroModels();
    dayRewards.clear();
}

void AppHelper::CacheItemTab() {
    itemDict.clear();
    smeltMaterials.clear();
    smeltMaps.clear();
    // By equipment stage: 0 and 1 are the first.
    DayLimits* const limits[2][4] = {{&fortItemOne, &fortItemOne, &fortItemTwo, &fortItemThree},
                                     {&fortMapOne, &fortMapOne, &fortMapTwo, &fortMapThree}};
    // Stages 0 and 1 share one list, which is simply cleared twice.
    for (auto& kind : limits)
        for (DayLimits* stage : kind) stage->clear();

    for (const auto& item : GetAllRecord<ResItemData>()) {
        // Rows skipped here enter none of the lists below, so nothing that draws from those lists
        // can meet them.
        if (item->only || item->id == notInPools) continue;
        itemDict[item->type].push_back(item);
        // Also the row index into `limits`: 0 for plain items, 1 for maps.
        const bool isMap = item->type == ItemType::E_Map;
        if (!isMap && item->type != ItemType::E_Item) continue;
        if (item->tab.smelt_id > 0) (isMap ? smeltMaps : smeltMaterials).push_back(item->id);
        const int stage = item->tab.equip_stage;
        // The stage is checked because it indexes four columns: a map of stage 2 goes to
        // fortMapTwo, one of stage 4 to no list.
        if (item->tab.fort_num >= 1 && stage >= 0 && stage <= 3)
            limits[isMap][stage]->emplace_back(item->id, item->tab.day_fort_max);
    }
}

// An affix is listed once for each slot it names, so one record can stand under several slots.
// Priority 0 still counts; a negative one keeps the affix out.
void AppHelper::CacheEquipaffix() {
    equipAffixDict.clear();
    for (const auto& affix : GetAllRecord<ResEquipAffixData>())
        if (affix->priority >= 0)
            for (ItemSlot slot : affix->need_slot) equipAffixDict[slot].push_back(affix);
}

void AppHelper::CacheHeroModels() {
    heroSkinsDict.clear();
    for (const auto& hero : GetAllRecord<ResHeroData>()) {
        // The test is on the leading digits of the id as text: 70001 passes, 17000 does not.
        if (!StartsWith(ToText(hero->id), "7000")) continue;  // the others are townsfolk and towers
        // The hero is added before its skins are looked up, so one without any skin row is still
        // listed, with an empty list.
        heroSkinsDict.push_back({hero->id, {}});
        for (std::uint32_t skin : hero->skin_lst)
            if (auto row = FindRow<ResHeroSkinData>("skin", skin)) heroSkinsDict.back().skins.push_back(row);
    }
}
