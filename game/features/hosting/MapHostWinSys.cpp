/*
 * Plays the handed over maps one after another while its window is open. UseItemMap passes the
 * front entry to MapInfoSys, and E_EnterMap calls it again when the hero enters a map that is not
 * of type E_AlineMap, so events drive the chain and not a loop. Beside it SysUpdateOne counts the
 * day's time down and closes the window when it is spent. SysLeave then saves the seconds not yet
 * stored.
 */
#include "game/features/hosting/MapHostWinSys.h"

#include "game/core/framework/DebugX.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/hosting/worldmap/MapInfoSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "views/uimap/UIHostPanel.h"
#include "views/uimap/UIMapHostWin.h"

namespace {
constexpr int noMapsText = 100138, secondsBetweenSaves = 6;
constexpr SystemEnum videoWindows[] = {SystemEnum::AdMask, SystemEnum::AdSelect};
}  // namespace

MapHostWinSys::MapHostWinSys() = default;
MapHostWinSys::~MapHostWinSys() = default;

void MapHostWinSys::SysEnter() {
    // Reset before UseItemMap, which may close the window at once; SysLeave then has no seconds of
    // an earlier visit to save. Page::SysEnter has to come in between, since UseItemMap does
    // nothing without CtrlUI.
    unsavedSeconds = 0;
    Page::SysEnter();
    UseItemMap();
}

void MapHostWinSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Host_OnlineUpdate, [this] { RefreshOnlineTime(); });
    scope.Listen(Pb::CNetMsgID::E_Host_OnlineUpdateMap, [this] { Draw(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] {
        const MapSceneSys& maps = *MapSceneSys::Instance();
        // Who sets out while the hero is still on his way back has the next map before he arrives.
        if (maps.IsPassingThrough() || MapInfoSys::Instance()->IsPreparing()) return;
        if (maps.MapType() != MapTypeEnum::E_AlineMap) UseItemMap();
    });
}

void MapHostWinSys::BindFunc() {
    const auto end = [] {
        MapInfoSys::Instance()->StopAllProgress();
        Close();
    };
    panel.Open(scope, CtrlUI->Panel);
    Bind({{CtrlUI->Panel->EndBtn, ClickSound::Close, end},
          {CtrlUI->Panel->OnlineAddTime, ClickSound::Button, WatchVideoForOnlineTime}});
    BindHostRules(scope, *CtrlUI->Rules);
}

void MapHostWinSys::Draw() {
    RefreshOnlineTime();
    ShowMapGrid(*CtrlUI->Panel->OnScrollLooper, ItemsOf(Net().GetOnlineHostMaps()), GridTap::OnlySelects, false);
}

void MapHostWinSys::RefreshOnlineTime() { CtrlUI->Panel->TimeLabel->SetText(OnlineTimeText()); }

void MapHostWinSys::UseItemMap() {
    if (!CtrlUI) return;
    MapInfoSys::Instance()->StopAllProgress();  // before the list is read, since it may count a map off
    const List<SGReward> maps = ToRewards(Net().GetOnlineHostMaps());
    if (maps.empty()) {
        // There are two ways to have nothing to play. An empty list means the maps are used up,
        // and the player is told; a list from which ToRewards makes no entry is only logged. Both
        // close the window.
        const bool usedUp = Net().GetOnlineHostMaps().empty();
        DebugX::Log(usedUp ? "<color=red>****************幻界地图数量不足，自动关闭*********************</color>"
                           : "<color=red>托管：停止，没有可以使用的地图！！</color>");
        if (usedUp) MessageTipSys::ShowMessage(noMapsText);
        return Close();
    }
    // The front entry is only read here and not taken off the list.
    const std::uint32_t next = maps.front().id;
    DebugX::Log("<color=green>托管：开始下一张地图：{0}</color>", next);
    MapInfoSys::Instance()->PrepareHandedOver(next);
}

void MapHostWinSys::SysUpdateOne() {
    if (!CtrlUI) return;
    // Runs 1, 2, 3, 4, 5, 0, so each sixth call asks ReduceOnlineTime to save and the others do
    // not.
    unsavedSeconds = (unsavedSeconds + 1) % secondsBetweenSaves;
    Net().ReduceOnlineTime(unsavedSeconds == 0);
    const bool watchesVideo = std::ranges::any_of(videoWindows, CGameRoot::SystemIsOn);  // it may bring more time
    if (Net().GetOnlineLastSeconds() < 1 && !watchesVideo) return Close();
    RefreshOnlineTime();
    panel.UpdateAdBuff();
}

void MapHostWinSys::SysLeave() {
    // At 0 the last call has just saved, so only a remainder of 1 to 5 needs it.
    if (unsavedSeconds != 0) Net().SaveOnlineTime();
    panel.Close();
    Page::SysLeave();
}
