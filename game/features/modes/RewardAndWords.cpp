/*
 * Builds a level's map, drops and affix text from a row of the degree table.
 */
#include "game/features/modes/RewardAndWords.h"

#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/hud/MapAffixLines.h"

// The map row is looked up by mapId, so mapId must stay declared before mapData. A map_id of 5000
// with layer 2 gives 5002.
RewardAndWords::RewardAndWords(const ResDegreeData& degree, std::uint32_t layer)
    : affixs(degree.affixs), mapId(degree.data.map_id + layer), mapData(GetRecordById<ResMapData>(mapId)) {
    for (const SGReward& drop : degree.drops) rewards.Add(ItemBase(drop.id, 1));
}

std::string RewardAndWords::words() const {
    List<SGKeyValue> all = affixs;
    if (mapData) all.insert(all.end(), mapData->map_affix.begin(), mapData->map_affix.end());
    return GetMapAffixLines(all);
}
