// Map items between their opening and the hero's entering: their affixes and fog. An entry's wave holds its quality.
// Of several entries for one map the last lies on top, and every call means that one.
#include "game/core/tables/Maps.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/maps/MapAffixIds.h"
#include "twins/maps.h"

namespace {
constexpr float fogValue = 100, fogStepValue = 50;
constexpr int fogBorn = int(MonsterBornEnum::E_MonsterBornFog);

template <class Test>
Rec<SGMapOneCS> Latest(const List<Rec<SGMapOneCS>>& maps, Test test) {
    // Searching from the back finds the newest entry first. The result is null when nothing fits.
    const auto found = std::find_if(maps.rbegin(), maps.rend(), [&](const auto& map) { return test(map->id); });
    return found == maps.rend() ? nullptr : *found;
}

Rec<SGKeyValue> Fog(std::uint32_t id, float value, std::uint32_t level) {
    auto line = Rec<SGKeyValue>::Make(id, value);
    // This mark is how SetMapAffixs recognises fog and spares it when the other affixes are
    // replaced.
    line->id2 = fogBorn;
    line->level = level;
    return line;
}
}  // namespace

Rec<SGMapOneCS> CNetSys::GetAlienMapOne(std::uint32_t mapId) const {
    return Latest(mapCS->alien_map, [&](std::uint32_t id) { return id == mapId; });
}

Rec<SGMapOneCS> CNetSys::GetMapDataByID(std::uint32_t mapId) const {
    // The last digit is ignored, so 5021 also finds an entry stored as 5024. GetAlienMapOne needs
    // the exact id.
    return Latest(mapCS->alien_map, [&](std::uint32_t id) { return id / 10 == mapId / 10; });
}

const List<Rec<SGKeyValue>>& CNetSys::GetAlienMapAffixs(std::uint32_t mapId) const {
    // Kept for the life of the program, because a reference to it is returned.
    static const List<Rec<SGKeyValue>> none;
    const Rec<SGMapOneCS> map = GetAlienMapOne(mapId);
    return map ? map->affix : none;
}

Rec<SGKeyValue> CNetSys::GetmapAffix(std::uint32_t mapId, std::uint32_t affixId) const {
    return RecordWith(GetAlienMapAffixs(mapId), &SGKeyValue::id, affixId);
}

void CNetSys::SetMapAffixs(std::uint32_t mapId, std::uint32_t nextMapId, List<Rec<SGKeyValue>> affixes, int quality) {
    Rec<SGMapOneCS> map = GetAlienMapOne(mapId);
    // A map without an entry gets one under its own id, while an existing entry moves on to
    // nextMapId. The row is tested before anything is added, so an unknown id leaves the list
    // unchanged.
    const std::uint32_t id = map ? nextMapId : mapId;
    if (!KnownRow<ResMapData>("map", id)) return;
    if (!map) mapCS->alien_map.Add(map = Rec<SGMapOneCS>::Make());
    map->id = id;
    map->wave = quality;
    // The fog stays. It is not doubled when the entry's own list comes back as the argument.
    std::erase_if(map->affix, [](const Rec<SGKeyValue>& line) { return line->id2 != fogBorn; });
    std::erase_if(affixes, [&](const Rec<SGKeyValue>& line) { return map->affix.Contains(line); });
    // Copies go in, so that later changes to the entry, such as a stronger fog, do not reach the
    // caller's records.
    std::ranges::copy(CopyLines(affixes), std::back_inserter(map->affix));
    LocalSaveMapData();
}

void CNetSys::MapAffixsAdd(std::uint32_t mapId, Rec<SGKeyValue> affix) {
    const Rec<SGMapOneCS> map = GetAlienMapOne(mapId);
    // A map that has no entry is skipped, and the fog calls below rely on that.
    if (!map || !affix) return;
    map->affix.Add(affix->Clonenew());
    LocalSaveMapData();
}

void CNetSys::CleanMapAffixs(std::uint32_t mapId) {
    if (mapCS->alien_map.Remove(GetAlienMapOne(mapId))) LocalSaveMapData();
}

void CNetSys::AddFogImpact(std::uint32_t mapId) {
    // Successive calls add the plain fog, then the richer one with value 50 and level 1, then
    // raise that to 100 and level 2, and so on. GetFogImpact goes from -1 to 0, 1 and 2 along the
    // way.
    if (!GetmapAffix(mapId, MapAffixId::fog)) return MapAffixsAdd(mapId, Fog(MapAffixId::fog, fogValue, 0));
    const Rec<SGKeyValue> steps = GetmapAffix(mapId, MapAffixId::richerFog);
    if (!steps) return MapAffixsAdd(mapId, Fog(MapAffixId::richerFog, fogStepValue, 1));
    // The record is the entry's own, so writing to it changes the stored map.
    steps->value += fogStepValue;
    ++steps->level;
    LocalSaveMapData();
}

int CNetSys::GetFogImpact(std::uint32_t mapId) const {
    const Rec<SGKeyValue> steps = GetmapAffix(mapId, MapAffixId::richerFog);
    if (steps && steps->level >= 1) return int(steps->level);
    // Without a step, 0 means plain fog and -1 means no fog at all, so callers must not take 0 for
    // none.
    return GetmapAffix(mapId, MapAffixId::fog) ? 0 : -1;
}
