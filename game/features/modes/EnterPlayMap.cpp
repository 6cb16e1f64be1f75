#include "game/features/modes/EnterPlayMap.h"

#include "game/core/framework/CGameRoot.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/fight/maps/course/BattleCourse.h"
#include "game/player/CNetSys.h"

void EnterPlayMap(std::uint32_t mapId, const List<SGKeyValue>& affixes) {
    if (const Ref<BattleCourse> course = BattleCourse::Instance()) course->RecordGiveUp();
    List<Rec<SGKeyValue>> copies;
    for (const SGKeyValue& affix : affixes) copies.Add(Rec<SGKeyValue>::Make(affix));
    Net().SetPlayMapEnter(mapId, std::move(copies));
    // The loading page may have to wait for a fade, and no button that costs may be pressed again meanwhile.
    CGameRoot::CloseAllOverlapState();
    MapSceneSys::Instance()->ChangeMap(mapId, true);
}
