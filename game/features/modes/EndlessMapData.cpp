/*
 * Builds the layers of the stair and holds the rules for sweeping and entering them. Each layer is
 * put together from the first degree of one play mode row, and whether it is passed or next is
 * looked up in Net() on each question. Entering goes through LeaveMapFor, so the cost is booked
 * only once the player really leaves his present map.
 */
#include "game/features/modes/EndlessMapData.h"

#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/player/CNetSys.h"

namespace {
constexpr std::uint32_t layersAhead = 9;
constexpr int sweptKills = 3;  // a sweep pays coins and experience of so many monsters for a layer
}  // namespace

EndlessMapData::EndlessMapData(const ResDegreeData& degree, std::uint32_t layer)
    : RewardAndWords(degree, layer), layer(layer) {}

List<EndlessMapData> EndlessMapData::GetLayers() {
    List<EndlessMapData> layers;
    const Rec<ResPlayData> row = GetRecordById<ResPlayData>(AppHelper::PlayMud_Wujin);
    if (!row || row->degree.empty()) return layers;
    // With the next layer at 5 this runs from 1 to 14. It stops at the first layer without a map,
    // so the list has no gaps and layer n is at index n - 1.
    for (std::uint32_t layer = 1; layer <= Net().GetEndlayer() + layersAhead; ++layer) {
        EndlessMapData next(row->degree[0], layer);
        if (!next.mapData) break;
        layers.Add(std::move(next));
    }
    return layers;
}

bool EndlessMapData::IsCurrentLayer() const { return layer == Net().GetEndlayer(); }
Rec<SGMapTimeOneCS> EndlessMapData::mapCs() const { return Net().GetEndMapOneCs(layer, MapTypeEnum::E_EndlessMap); }

// Reads mapData without a test, which holds for layers from GetLayers. A map giving 120 coins per
// monster pays 360 here, followed by the map's own clear awards. Equal items are not merged.
List<SGReward> EndlessMapData::clear_rewards() const {
    List<SGReward> lines;
    lines.Add({AppHelper::coin_stone, sweptKills * mapData->data.coin});
    lines.Add({AppHelper::exp_stone, sweptKills * mapData->data.exp});
    for (const SGReward& line : mapData->clear_award) lines.Add(line);
    return lines;
}

void EndlessMapData::Enter() const {
    if (!HasComplete() && !IsCurrentLayer()) return;
    if (Net().GetAdCounter(AdCounter::EndBattleLastAdNum) < 1)
        return MessageTipSys::ShowMessage(SharedText::noStairEntriesLeft);
    // The layer is captured as a copy, because a question to the player may outlast the object
    // this was called on.
    LeaveMapFor([layer = *this] {
        Net().WoPetChangeRecord(1);
        if (layer.HasComplete()) Net().ChangeAdCounter(AdCounter::EndBattleLastAdNum, -1);
        EnterPlayMap(layer.mapId, layer.affixs);
    });
}
