/*
 * Starts the fights beside the road, or collects their pay where none is needed. Each way in
 * checks first that it is open and affordable, then asks for the map and returns without waiting
 * for the outcome; only HostMap waits until the map has changed. The day's damage at the Boss
 * Grounds links two of them: EnterBossGrounds needs it to be zero, RepeatBossGrounds needs it
 * above zero, so the fight comes first.
 */
#include "tools/playtest/road/Outings.h"

#include "game/features/hosting/MapHostWinSys.h"
#include "game/features/items/bag/BagLists.h"
#include "game/features/modes/BossAreaSys.h"
#include "game/features/modes/EndLessAreaSys.h"
#include "game/features/modes/EndlessMapData.h"
#include "game/features/modes/PlayArea.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "tools/playtest/play/Playthrough.h"
#include "tools/playtest/road/Openings.h"
#include "twins/maps.h"

namespace Outings {
namespace {
constexpr double longestPreparing = 60;
constexpr int secondsOfAMap = 300;

// Only entries at price 0 count, so he never pays for one.
bool IsBossFree() { return IsOpen(Opening::BossGrounds) && BossAreaSys::GetAttemptPrice() == 0; }
}  // namespace

bool EnterPlace(SystemEnum place) {
    if (!IsOpen(Opening::Places)) return false;
    PlayArea area(place);
    // Goes down from his present stage until one has both a level and a ticket. A place without
    // stages is tried once.
    for (int stage = area.HasStages() ? Net().GetMainMapStage() : 1; stage >= 1; --stage) {
        // TurnStage takes a difference: from stage 1 to 3 it is 2, and one further down is -1.
        area.TurnStage(stage - area.selectStage());
        List<MapDifficultyData> open = area.GetLevels();
        std::erase_if(open, [&](const MapDifficultyData& level) { return level.FuncOpen(area.settings.unlockBase); });
        if (open.empty() || Net().GetItemNum(area.GetTicket()) < 1) continue;
        area.ChooseLevel(open.back().mapType);
        area.Enter();
        return true;
    }
    return false;
}

bool EnterBossGrounds() {
    if (!IsBossFree() || Net().GetBossAreaTodayMaxDmg() > 0) return false;
    BossAreaSys::BattleOnce();
    return true;
}

void RepeatBossGrounds() {
    while (IsBossFree() && Net().GetBossAreaTodayMaxDmg() > 0) BossAreaSys::QuickBattle();
}

bool EnterStair() {
    if (!IsOpen(Opening::Stair) || Net().GetAdCounter(AdCounter::EndBattleLastAdNum) < 1) return false;
    const List<EndlessMapData> layers = EndlessMapData::GetLayers();
    const auto next = std::ranges::find_if(layers, &EndlessMapData::IsCurrentLayer);
    if (next == layers.end()) return false;
    next->Enter();
    return true;
}

void SweepStair(Playthrough& play) {
    if (Net().GetAdCounter(AdCounter::EndScanLastAdNum) < 1 || EndLessAreaSys::GetEndlessClearRewards().empty()) return;
    // The offer needs a moment to appear before its button can be pressed.
    EndLessAreaSys::OfferSweep(0);
    play.GetGame().RunSeconds(Session::popupSeconds);
    play.Do("press ScanTakeBtn");
}

bool HostMap(Playthrough& play) {
    const List<ItemBase> maps = BagLists::GetAllMaps(int(Net().GetLevel()));
    // At least 300 seconds of hosting must be left, or the map is not spent.
    if (!IsOpen(Opening::Maps) || maps.empty() || Net().GetOnlineLastSeconds() < secondsOfAMap) return false;
    Net().AddOnlineHostMaps({Rec<SGKeyValue>::Make(SGReward(maps[0].ItemID, 1, maps[0].ItemQuality()))}, {});
    MapHostWinSys::OpenMapHostWin();
    // The change of the current map is the sign that hosting has begun. After 60 seconds without
    // it the run fails.
    if (!play.GetGame().RunUntil([] { return Net().GetCurMapId() != Net().GetOfflineMap(); }, longestPreparing))
        throw PlayFailure(Format("hosting does not enter the map of item {0}", maps[0].ItemID));
    return true;
}
}  // namespace Outings
