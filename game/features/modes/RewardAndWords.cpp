#include "game/features/modes/RewardAndWords.h"

#include "game/core/framework/CGameRoot.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/hud/MapAffixLines.h"
#include "game/features/items/ItemCells.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"

RewardAndWords::RewardAndWords(const ResDegreeData& degree, std::uint32_t layer)
    : affixs(degree.affixs), mapId(degree.data.map_id + layer), mapData(GetRecordById<ResMapData>(mapId)) {
    for (const SGReward& drop : degree.drops) rewards.Add(ItemBase(drop.id, 1));
}

std::string RewardAndWords::words() const {
    List<SGKeyValue> all = affixs;
    if (mapData) all.insert(all.end(), mapData->map_affix.begin(), mapData->map_affix.end());
    return GetMapAffixLines(all);
}

void EnterPlayMap(std::uint32_t mapId, const List<SGKeyValue>& affixes) {
    if (const Ref<BattleCourse> course = BattleCourse::Instance()) course->RecordGiveUp();
    List<Rec<SGKeyValue>> copies;
    for (const SGKeyValue& affix : affixes) copies.Add(Rec<SGKeyValue>::Make(affix));
    CNetSys::Instance()->SetPlayMapEnter(mapId, std::move(copies));
    // The loading page may have to wait for a fade, and no button that costs may be pressed again meanwhile.
    CGameRoot::CloseAllOverlapState();
    MapSceneSys::Instance()->ChangeMap(mapId, true);
}

bool PayTickets(std::uint32_t item, int count, int shortText) {
    CNetSys& net = *CNetSys::Instance();
    if (net.GetItemNum(item) < count) {
        MessageTipSys::ShowMessage(PageText(shortText, ItemCells::ColoredName(ItemBase(item, 1))));
        return false;
    }
    if (count > 0) net.ReduceItemOne(item, count);
    return true;
}
