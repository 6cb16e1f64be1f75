// The page at work by itself for online hosting. The player may enter the map or close the page during any wait, so
// every pass looks again whether the opened map is still there.
#include "game/core/framework/DebugX.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/player/CNetSys.h"
#include "views/uimap/UIMapInfoPage.h"

using namespace MapNumbers;

namespace {
// Game seconds, long enough to see each step.
constexpr double beforeOpening = 0.4, afterTouch = 0.3, afterAffixCheck = 0.3, afterFog = 0.2, beforeEntering = 0.5;

void LogStep(std::string_view step) {
    DebugX::Log("<color=white>****************{0}*********************</color>", step);
}
}  // namespace

void MapInfoSys::StartPregress(std::uint32_t mapItem) {
    StopAllProgress();
    // Set only after StopAllProgress, which hands back whatever unopened still holds; the other
    // way round, the new item would be returned at once and the routine would find 0.
    unopened = mapItem;
    mainMed = LikeUseMapStone();
}

void MapInfoSys::PrepareHandedOver(std::uint32_t mapItem) {
    LikeOpenMapPanel(mapItem);  // stops an earlier run
    // Both fields follow the stop; set earlier, they would be settled by ReturnUnopened as if they
    // belonged to the abandoned run.
    unopened = mapItem;
    isHandedOver = true;
    mainMed = LikeUseMapStone();
}

void MapInfoSys::StopAllProgress() {
    // The routine stops before the item goes back, so it cannot go on to open a map whose item has
    // been returned.
    mainMed.Stop();
    ReturnUnopened();
}

std::uint32_t MapInfoSys::TakeUnopened() {
    // The flag is cleared as it is read, so a handed-over item reduces the online count once,
    // whether it is then opened or returned.
    if (std::exchange(isHandedOver, false)) Net().ReduceOnlineMap(unopened);
    return std::exchange(unopened, 0);
}

void MapInfoSys::ReturnUnopened() {
    // May run again after the item was opened or returned: TakeUnopened then yields 0, and the
    // null check keeps that out of the bag.
    const SGReward item{TakeUnopened(), 1};
    if (!ItemBase(item).IsNullData()) Net().AddItems(List<SGReward>{item}, false);
}

Routine MapInfoSys::LikeUseMapStone() {
    if (CtrlUI) co_await Seconds(beforeOpening);
    if (!CtrlUI) co_return ReturnUnopened();
    PlayClick(SoundId::choose);
    const ChapterMap hosted(ChapterOfItem(unopened), QualityOfItem(unopened));
    if (!hosted.GetRow() || hosted.GetItem().IsNullData()) {
        DebugX::Log("<color=red>托管：出现未知的地图章节:{0}</color>", BaseRowOf(hosted.GetChapter()));
        Close();
        co_return ReturnUnopened();
    }
    // From here the item counts as spent. With unopened at 0, a later StopAllProgress returns
    // nothing for a map that is already open.
    TakeUnopened();
    map = hosted;
    map.OpenPaid();
    Draw();

    if (MapHostSys::AutoImproveQuality()) co_await RaiseQuality();
    if (CtrlUI && MapHostSys::AutoAvoidWords()) co_await WashAvoidedAffixes();
    LogStep("Mid.进行迷雾开启检测，检查是否开启并是橙色地图");
    if (CtrlUI && MapHostSys::AutoMist()) co_await AddFog();
    co_await Seconds(beforeEntering);
    if (!CtrlUI) co_return;
    PlayClick();
    map.Enter();
}

// No step begins that would take the last of a stone.
bool MapInfoSys::HasSpare(MapStone stone) const {
    return map.GetRecord() && map.GetStones().Contains(stone) && map.CountSpare(stone) > 0;
}

Routine MapInfoSys::RaiseQuality() {
    LogStep("Start.幻界托管自动提升品质开始");
    while (HasSpare(MapStone::Touch)) {
        const ItemBase price = map.GetPrice(MapStone::Touch);
        // A refused use ends the series; HasSpare alone could stay true and repeat the pass
        // without end.
        if (!map.Use(MapStone::Touch)) break;
        DebugX::Log("消耗：{0},{1}", price.ItemName(), price.ItemNum());
        Draw();
        co_await Seconds(afterTouch);
        DebugX::Log("<color=orange>托管：优先使用创造宝石！</color>");
    }
    LogStep("End.幻界托管自动提升品质结束");
}

Routine MapInfoSys::WashAvoidedAffixes() {
    if (!HasSpare(MapStone::Wash)) co_return;
    LogStep("Start.幻界托管自动洗词缀开始");
    // Once begun, a series may take the last stones.
    std::uint32_t avoided = 0;
    // If each wash lowers the spare count by 1, a series begun at 1 can wash at 1 and at 0, and
    // ends at -1.
    for (bool washed = true; washed && map.CountSpare(MapStone::Wash) >= 0;) {
        avoided = map.GetAvoidedAffix();
        // No stone goes when no avoided affix is found. That pass still draws and waits, then the
        // cleared washed ends the loop.
        washed = avoided != 0 && map.Use(MapStone::Wash);
        if (washed) DebugX::Log("<color=gray>托管：出现不符合的词缀:{0}</color>", avoided);
        Draw();
        co_await Seconds(afterAffixCheck);
    }
    DebugX::Log(avoided == 0 ? "<color=yellow>托管：幻界词缀符合条件！</color>"
                             : "<color=error>托管：塑界原石数量不足，自动洗词条终止！</color>");
    LogStep("End.幻界托管自动洗词缀结束");
}

Routine MapInfoSys::AddFog() {
    // Use stands last in the condition, so no stone is spent once the fog has reached thickestFog.
    while (HasSpare(MapStone::Blood) && map.GetFog() < ChapterMap::thickestFog && map.Use(MapStone::Blood)) {
        Draw();
        co_await Seconds(afterFog);
    }
}
