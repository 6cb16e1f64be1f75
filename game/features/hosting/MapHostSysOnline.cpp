// The online tab of the hosting page. What is chosen here is handed over when the tab is left.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/names/Stages.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/hosting/MapHostWinSys.h"
#include "game/features/items/bag/BagSys.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"
#include "views/uimap/UIMapHostPage.h"

namespace {
constexpr int nothingChosenText = 100137;

int HighestStage(const List<ItemBase>& maps) {
    // An empty list gives stage 1, so the supplies can be looked up even when there is no map at
    // all.
    int stage = 1;
    for (const ItemBase& map : maps) stage = std::max(stage, map.EquipStage());
    return stage;
}

// What the rules spend on maps of this stage, in the order of the cells.
std::array<std::uint32_t, 4> SuppliesFor(int stage) {
    // The order is fixed by the page: UpdateOnlinePanel puts entry 0 into StockCells[0], and so
    // on.
    return {Stages::ItemOf(AppHelper::map_wash_stone_1, stage), Stages::ItemOf(AppHelper::touch_stone_1, stage),
            AppHelper::reborn_coin, AppHelper::gold_stone};
}
}  // namespace

void MapHostSys::BindOnline() {
    const auto clear = [this] {
        // Both lists have to go. If onNewAddList stayed, SaveRealOnlineMaps would hand its maps
        // over later in spite of the clearing.
        Net().CleanOnlineHostMaps();
        onNewAddList = {};
        UpdateOnlinePanel(false);
    };
    Bind({{CtrlUI->OnClickAddMap, ClickSound::Button, [this] { ShowSelection(true); }},
          {CtrlUI->OnClickClearMap, ClickSound::Button, clear},
          {CtrlUI->OnlineAddTime, ClickSound::Button, WatchVideoForOnlineTime},
          {CtrlUI->OnlineStartBtn, ClickSound::Close, [this] { StartOnline(); }}});
    BindHostRules(scope, *CtrlUI->Rules);
}

void MapHostSys::UpdateOnlinePanel(bool backToStart) {
    // Joins the maps handed over earlier with those chosen now, for display only; nothing is
    // handed over here.
    List<ItemBase> maps = ItemsOf(Net().GetOnlineHostMaps());
    for (const ItemBase& added : ItemsOf(onNewAddList.GetLines())) maps.Add(added);
    // Must come before the list is moved into the grid. With nothing chosen, the stage is taken
    // from the maps on offer, so the stock shown still suits the player.
    const int stage = HighestStage(maps.empty() ? BagSys::GetAllMaps(GetRoadLevel()) : maps);
    ShowMapGrid(*CtrlUI->OnScrollLooper, std::move(maps), GridTap::OpensTip, backToStart);
    CtrlUI->OnTodayLastTime->SetText(OnlineTimeText());
    for (int index = 0; const std::uint32_t item : SuppliesFor(stage)) {
        UIStoneUseCellView& cell = *CtrlUI->StockCells[index++];
        SetHostStoneView(cell, {item, 1});
        cell.Count->SetText(ShortNumber(Net().GetNum(item)));
    }
}

// The new maps are played before those of earlier visits.
void MapHostSys::SaveRealOnlineMaps() {
    // Reading the choice empties it, so a second call, such as SysLeave after a change of tab,
    // hands nothing over twice.
    const MapChoice added = std::exchange(onNewAddList, {});
    if (added.CountAll() > 0) Net().AddOnlineHostMaps(added.GetLines(), Net().GetOnlineHostMaps());
}

void MapHostSys::StartOnline() {
    // Maps from an earlier visit are enough to start, even if nothing was added now.
    if (onNewAddList.CountAll() == 0 && ToRewards(Net().GetOnlineHostMaps()).empty())
        return MessageTipSys::ShowMessage(nothingChosenText);
    if (Net().GetOnlineLastSeconds() <= 0) return MessageTipSys::ShowMessage(noTimeText);  // a map would be lost
    // Close comes first because leaving the page hands over onNewAddList, and the window reads the
    // handed over list as soon as it is entered.
    LeaveMapFor([] {
        Close();
        CGameRoot::CloseOverlapState(SystemEnum::Map);
        MapHostWinSys::OpenMapHostWin();
    });
}
