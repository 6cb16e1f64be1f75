/*
 * Keeps sending the hero into one area map while the window stays entered. OpenMapHostWin checks
 * the request and stores ticket, map and affixes before the window opens. SysEnter and each later
 * arrival outside the area maps lead to UseItem, which closes the window when runs or tickets are
 * used up and otherwise starts UseItemMap; that waits a moment, pays and enters. The stored choice
 * outlives the window, so a video that brings more runs can reopen it without asking again.
 */
#include "game/features/hosting/HomeHostWinSys.h"

#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/VideoOffer.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/features/modes/RewardAndWords.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/ads/AdController.h"
#include "views/uimap/UIHomeHostWin.h"
#include "views/uimap/UIHostPanel.h"

namespace {
constexpr int runsLeftText = 10446, mapTitleText = 10447, moreRunsText = 804247;
constexpr int noRunsText = 100168, noTicketText = 100169;
constexpr double secondsToChangeHisMind = 0.3;
constexpr const char* rebornKey = "HomeAutoReborn";

constexpr std::uint32_t tickets[] = {AppHelper::ticket_orange_1, AppHelper::ticket_orange_2, AppHelper::ticket_orange_3,
                                     AppHelper::ticket_guji_1,   AppHelper::ticket_guji_2,   AppHelper::ticket_guji_3,
                                     AppHelper::ticket_shenqi_1, AppHelper::ticket_shenqi_2, AppHelper::ticket_shenqi_3,
                                     AppHelper::ticket_wujin_1,  AppHelper::ticket_wujin_2,  AppHelper::ticket_wujin_3,
                                     AppHelper::ticket_yuzhe};
constexpr MapTypeEnum areaKinds[] = {MapTypeEnum::E_BloodCastlemap, MapTypeEnum::E_Map20,
                                     MapTypeEnum::E_DremwickTowerMap};

// Read by both the offer's text and AddRuns, so the number promised is the number added.
int RunsForVideo() { return Config(ConfigId::homeHostVideos); }
void AddRuns() { Net().AddHomeHostCount(RunsForVideo()); }
}  // namespace

HomeHostWinSys::HomeHostWinSys() = default;
HomeHostWinSys::~HomeHostWinSys() = default;

bool HomeHostWinSys::HomeAutoReborn() { return SGPrefs::GetBool(rebornKey, false); }
void HomeHostWinSys::SetHomeAutoReborn(bool on) { SGPrefs::SetBool(rebornKey, on); }

// An unknown ticket or map is dropped without a word; a known ticket that the player doesn't own
// gets a message.
void HomeHostWinSys::OpenMapHostWin(std::uint32_t ticket, const RewardAndWords& map) {
    if (std::ranges::count(tickets, ticket) == 0 || !KnownRow<ResMapData>("map", map.mapId)) return;
    if (Net().GetItemNum(ticket) < 1) return MessageTipSys::ShowMessage(noTicketText);
    // The window has a button for more runs, but does not open without one.
    if (Net().GetLastMapHostNum() < 1 && AdController::Instance()->LastNum(AdType::HomeHost) > 0)
        return OfferVideo(PageText(moreRunsText, RunsForVideo()), AdType::HomeHost, AddRuns);
    // Ticket and map are captured by value, so the step doesn't lean on the caller's `map` still
    // existing when it runs. The fields are set before the window opens, because SysEnter already
    // starts a run from them.
    LeaveMapFor([ticket, map] {
        HomeHostWinSys& window = *Instance();
        window.ticket = ticket;
        window.mapId = map.mapId;
        window.affixes = map.affixs;
        CGameRoot::OpenIndependentState(SystemEnum::HomeHostWin);
    });
}

void HomeHostWinSys::SysEnter() {
    // Cleared before UseItem, which may find nothing left and set it again at once.
    ranOut = false;
    Page::SysEnter();
    UseItem();
}

void HomeHostWinSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Host_HomeUpdate, [this] { Draw(); });
    scope.Listen(Pb::CNetMsgID::E_Host_HomeUpdateMap, [this] { Draw(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] {
        const MapSceneSys& maps = *MapSceneSys::Instance();
        // Arriving in an area map is the run itself, and a map merely passed through is no return;
        // only other arrivals start the next run.
        if (!maps.IsPassingThrough() && std::ranges::count(areaKinds, maps.MapType()) == 0) UseItem();
    });
}

void HomeHostWinSys::BindFunc() {
    panel.Open(scope, CtrlUI->Panel);
    const auto watchForMore = [] { AdController::Instance()->ShowPosAds(AdType::HomeHost, AddRunsAndGoOn); };
    Bind({{CtrlUI->Panel->EndBtn, ClickSound::Close, Close},
          {CtrlUI->Panel->OnlineAddTime, ClickSound::Button, watchForMore}});
    // Set silently and before listening, so that showing the stored choice doesn't store it again.
    CtrlUI->Condition->SetOnSilently(HomeAutoReborn());
    ShowRevivePrice(*CtrlUI->Condition);
    scope.Listen(CtrlUI->Condition->onValueChanged, SetHomeAutoReborn);
}

// The last run may have ended during the video, and the window with it. Nothing begins for a player who has ended it.
void HomeHostWinSys::AddRunsAndGoOn() {
    AddRuns();
    // `ranOut` tells a window that closed for want of runs from one the player closed. Off any
    // map, reopening goes through SysEnter, which checks runs and tickets afresh.
    if (Instance()->ranOut && MapSceneSys::Instance()->MapType() == MapTypeEnum::E_OffMap)
        CGameRoot::OpenIndependentState(SystemEnum::HomeHostWin);
}

void HomeHostWinSys::Draw() {
    const Rec<ResMapData> map = GetRecordById<ResMapData>(mapId);
    const int owned = Net().GetItemNum(ticket);
    CtrlUI->MapTitel->SetText(map ? PageText(mapTitleText, map->name(), map->level) : "");
    CtrlUI->Panel->TimeLabel->SetText(PageText(runsLeftText, Net().GetLastMapHostNum()));
    // With no ticket left an empty item takes the cell, rather than a ticket with count 0.
    ShowHostGrid(*CtrlUI->Panel->OnScrollLooper, {owned > 0 ? ItemBase(ticket, owned) : ItemBase()},
                 GridTap::OnlySelects, false);
}

void HomeHostWinSys::UseItem() {
    // Arrivals may be reported while the page has no view, and Draw needs one.
    if (!CtrlUI || CloseWhenUsedUp()) return;
    Draw();
    // Drops a run still waiting, so two calls within the 0.3 seconds spend one ticket, not two.
    nextRun.Stop();
    nextRun = UseItemMap();
}

bool HomeHostWinSys::CloseWhenUsedUp() {
    // Runs are looked at first: with 0 runs and 0 tickets the player reads about the runs. Zero
    // stands for no reason to close, so neither text may have the id 0.
    const int why = Net().GetLastMapHostNum() < 1 ? noRunsText : Net().GetItemNum(ticket) < 1 ? noTicketText : 0;
    if (!why) return false;
    MessageTipSys::ShowMessage(why);
    Close();
    ranOut = true;
    return true;
}

Routine HomeHostWinSys::UseItemMap() {
    // Nothing is paid during this wait, so closing the window in time costs neither ticket nor
    // run.
    co_await Seconds(secondsToChangeHisMind);
    // The counts may have changed during the wait, so they are checked again right before paying.
    if (CloseWhenUsedUp()) co_return;
    Net().ReduceHomeHostCount(ticket);
    EnterPlayMap(mapId, affixes);
}

void HomeHostWinSys::SysLeave() {
    // Stopped first, or a waiting run could still pay and enter a map after the window has gone.
    nextRun.Stop();
    panel.Close();
    Page::SysLeave();
}
