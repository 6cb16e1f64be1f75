/*
 * Draws up to ten orange maps from the chapters the player has reached and stores them through
 * CNetSys, where the map check reads them back.
 */
#include "game/player/activities/YearMonster.h"

#include "game/core/rules/Rolls.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"

namespace {
constexpr int spawnHours[] = {14, 15, 20, 21, 22};
constexpr std::uint32_t lastChapter = 15;
constexpr int mostMaps = 10;

// The last digit of a map's id holds its quality.
bool IsOrange(const ResMapData& map) { return map.data.id % 10 == std::uint32_t(ItemQualityEnum::E_QualityOrange); }
}  // namespace

bool YearMonster::IsyearOpen() { return Net().CheckIsInSwapActivity(activity); }
// A draw outlives the activity in the save, so a listed map counts only while the activity runs.
bool YearMonster::IsyearMap(std::uint32_t mapId) { return Net().GetYearmaps().Contains(mapId) && IsyearOpen(); }

void YearMonster::RefreshYear(int hour) {
    if (std::ranges::count(spawnHours, hour) == 0 || !IsyearOpen()) return;
    const std::uint32_t reached = std::min(lastChapter, Net().GetMainMapChapter());
    List<std::uint32_t> maps;
    for (const Rec<ResMapData>& map : GetAllRecord<ResMapData>())
        if (map->map_type == MapTypeEnum::E_AlineMap && map->data.chapter <= reached && IsOrange(*map))
            maps.Add(map->data.id);
    while (maps.Count() > mostMaps) TakeAny(maps);
    // Replaces the earlier draw, even with an empty list.
    Net().SetYearmaps(std::move(maps));
}
