/*
 * Works out which stones may change a box on the map and at what price, and carries out the
 * change. The constructor takes a snapshot of the box from the save, and Use checks that snapshot
 * against what the save holds at that moment.
 */
#include "game/fight/maps/MapBoxOffer.h"

#include "game/core/names/Qualities.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/IdTables.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"
#include "game/player/platform/AnalyticsMgr.h"

namespace {
constexpr std::uint32_t bestTouchable = Qualities::blue, bestWashable = Qualities::orange;

// Affixes without a table row are left out, and the break goes in front of a line only when there
// is text already, so no blank lines appear.
std::string InWords(const List<Rec<SGKeyValue>>& affixes) {
    std::string text;
    for (const Rec<SGKeyValue>& affix : affixes)
        if (const Rec<ResMapAffixData> row = AppHelper::GetMapAffixData(affix->id))
            text += (text.empty() ? "" : "\n") + row->InWords(affix->value);
    return text;
}
}  // namespace

MapBoxOffer::MapBoxOffer(int uid) : uid(uid) {
    const Rec<SGMapBoxOneCS> record = Net().GetMapBox(uid);
    box = record ? GetRecordById<ResMapBoxData>(record->id) : nullptr;
    // Without a box the list of stones stays empty, which makes Use refuse everything.
    if (!box) return;
    affixText = InWords(record->affix);
    const Rec<ResMapData>& map = Maps().mapTab;
    // With no map loaded, the stones of the first stage are offered.
    const int stage = map ? map->data.map_stage : 1;
    touchStone = Pick({AppHelper::touch_stone_1, AppHelper::touch_stone_2, AppHelper::touch_stone_3}, stage, 1,
                      AppHelper::touch_stone_1);
    washStone = Pick({AppHelper::map_wash_stone_1, AppHelper::map_wash_stone_2, AppHelper::map_wash_stone_3}, stage, 1,
                     AppHelper::map_wash_stone_1);
    const int price = GameItemHelper::GetWashStoneNumBuQuality(int(box->quality));
    // One price serves both stones. A white or blue box is offered both, an orange one only the
    // wash stone, and a box above orange none.
    if (box->quality >= Qualities::white && box->quality <= bestTouchable) stones.Add({touchStone, price});
    if (box->quality >= Qualities::white && box->quality <= bestWashable) stones.Add({washStone, price});
}

bool MapBoxOffer::Use(std::uint32_t stoneId) const {
    CNetSys& net = Net();
    const auto stone = std::ranges::find(stones, stoneId, &SGReward::id);
    // The price is the one shown to the player, but the owned number and the box are looked up
    // anew, since either may have changed after the offer was made.
    if (stone == stones.end() || net.GetItemNum(stoneId) < stone->count || !net.GetMapBox(uid)) return false;
    AnalyticsMgr::OnMapRebuildEvent(stoneId);
    if (stoneId == touchStone)
        net.BoxTouch(uid, *box, ItemBase(*stone));
    else
        net.BoxChaos(uid, box->tab.id, ItemBase(*stone));
    return true;
}
