// The offline tab of the hosting page. Hosting is idle, running, or ended with its rewards waiting; it ends only when
// the player stops it or a video skips the rest.
#include "game/core/framework/CUility.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/ads/AdController.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"
#include "views/uimap/UIMapHostPage.h"

using namespace MapNumbers;

namespace {
constexpr int timeLeftText = 10331, totalCostText = 10332;
constexpr int onTheWayText = 804224, isBackText = 804245, callBackText = 804227, seeLootText = 804246;
constexpr int underWayText = 100119, takeFirstText = 100120, backAlreadyText = 100126, nothingChosenText = 100127;
constexpr int cleaningText = 10340;
constexpr std::size_t mostDots = 6;
constexpr double dotSeconds = 0.3;

// Two flags make the three states: neither in hosting nor ended is idle, in hosting but not ended
// is running, and both together is OfflineMapRed, with the rewards waiting.
bool IsRunning() { return Net().GetInOfflineHost() && !Net().GetEndOfflineHost(); }

void SpeedUp() {
    if (MapHostSys::HasHeroReturned()) return MessageTipSys::ShowMessage(backAlreadyText);
    AdController::Instance()->ShowPosAds(AdType::OfflineHost, [] { Net().WatchOfflineHostAd(); });
}
}  // namespace

bool MapHostSys::OfflineMapRed() { return Net().GetInOfflineHost() && Net().GetEndOfflineHost(); }

// GetOfflineLeftTime gives 0 for whatever is not running, so this holds both after the end and
// when the time of a running hosting is spent. The first test keeps the idle state out, where the
// time left is 0 too.
bool MapHostSys::HasHeroReturned() { return Net().GetInOfflineHost() && GetOfflineLeftTime() == 0; }

int MapHostSys::GetOfflineLeftTime() {
    const DateTime start = DateTime::FromBinary(Net().GetInOfflineLastDieTime());
    // A running hosting without a start time also gives 0, and so counts as returned.
    if (!IsRunning() || start.IsNil()) return 0;
    // The spawn time is in minutes and the time passed in seconds: 30 minutes, begun 600 seconds
    // ago, leave 1800 - 600 = 1200. Clamping comes before the cast, so an overdue return gives 0
    // and a huge value cannot overflow the int.
    const double left = Net().GetInOfflineSpawnTime() * 60.0 - (PlatformTime::Now() - start);
    return int(std::clamp(left, 0.0, double(std::numeric_limits<int>::max())));
}

void MapHostSys::BindOffline() {
    const auto take = [this] {
        // Plainer pieces come packed, but a legend would be lost to a full bag.
        if (!Net().CheckRoomFor(ToRewards(Net().GetOfflineHostRewards()))) return;
        Net().TakeOutOfflineHostRewards();
        // The listener reloads the slots only while hosting is on, which may be over once the
        // rewards are taken. Without this they could go on showing the old booking.
        LoadBookedMaps();
    };
    Bind({{CtrlUI->OfflineStartBtn, ClickSound::Button, [this] { StartOffline(); }},
          {CtrlUI->OfflineStopBtn, ClickSound::Button, [] { Net().EndOfflineHost(); }},
          {CtrlUI->OfflineTakeBtn, ClickSound::Button, take},
          {CtrlUI->TimeUpBtn, ClickSound::Button, SpeedUp}});
    // Each handler keeps its own copy of quality; a reference would outlive the loop variable.
    for (int quality = white; quality <= pink; ++quality)
        Bind(
            {{CtrlUI->QualityCells[quality - white]->Cell, ClickSound::Button, [=, this] { ChooseOffline(quality); }}});
}

void MapHostSys::OpenOfflineTab() {
    // Coming from the online tab, its choice is handed over first. The slots are then loaded
    // afresh, so an offline choice that was never started does not survive this call.
    SaveRealOnlineMaps();
    LoadBookedMaps();
    UpdateOfflinePanel(true);
}

void MapHostSys::LoadBookedMaps() {
    // Overwrites every slot from white to pink, so call it only where a choice in the making may
    // be dropped.
    for (int quality = white; quality <= pink; ++quality)
        offlineChoices[std::size_t(quality - white)] = MapChoice(Net().GetOfflineHostMaps(quality));
}

void MapHostSys::UpdateOfflinePanel(bool backToStart) {
    for (int quality = white; quality <= pink; ++quality) {
        UIStoneUseCellView& cell = *CtrlUI->QualityCells[quality - white];
        // Chapter 1 merely lends its item for the picture: for pink, which is 4, ItemOf gives
        // 600000 + 10 + 4 = 600014.
        SetHostStoneView(cell, {ItemOf(1, quality), 1});
        Show(cell.Cell->EquipStage, false);  // the cell stands for the maps of every chapter
        cell.Count->SetText(ToText(offlineChoices[std::size_t(quality - white)].CountAll()));
    }
    ShowHostGrid(*CtrlUI->OfflineScrollLooper, ItemsOf(Net().GetOfflineHostRewards()), GridTap::OpensTip, backToStart);

    // Exactly one of the three buttons is shown: start when idle, stop while running, take after
    // the end.
    const bool idle = !Net().GetInOfflineHost();
    Show(CtrlUI->OfflineStartBtn, idle);
    Show(CtrlUI->OfflineStopBtn, IsRunning());
    Show(CtrlUI->OfflineTakeBtn, OfflineMapRed());
    // Called back before his first map was done, he brings nothing but the maps.
    Show(CtrlUI->OfflineMask, !idle && !Net().GetHasOfflineHostRewards());
    Show(CtrlUI->StartState, idle);
    Show(CtrlUI->GoState, !idle);
    for (const Ref<Node>& plus : CtrlUI->PlusSigns) plus->Show(idle);

    // The choice is already taken off the day's minutes: 600 left and three maps of 30 show 510.
    // The selection window shows the same text offline; online, ShowSelection sets its own.
    const std::string minutesLeft = PageText(TextId::minutesLeft, Net().GetOfflineLastMinutes() - GetTotalCostTime());
    CtrlUI->TotalCostTime->SetText(PageText(totalCostText, GetTotalCostTime()));
    CtrlUI->TodayLastTime->SetText(minutesLeft);
    CtrlUI->SelTodayLastTime->SetText(minutesLeft);
    RefreshOfflineTime();
}

// Called on each update of the page, so it touches only texts and the grey of the video button.
// When the time runs out the stop button therefore stays, with seeLootText on it, and a press
// still ends the hosting, after which the take button can follow.
void MapHostSys::RefreshOfflineTime() {
    const bool back = HasHeroReturned();
    CtrlUI->OfflineLastTime->SetText(back ? PageText(isBackText)
                                          : PageText(timeLeftText, CUility::FormatTimeSecond(GetOfflineLeftTime())));
    CtrlUI->OfflineMaskText->SetText(PageText(back ? isBackText : onTheWayText));
    CtrlUI->OfflineStopText->SetText(PageText(back ? seeLootText : callBackText));
    CtrlUI->TimeUpBtn->Get<Image>()->SetGrey(back);
}

void MapHostSys::ChooseOffline(int quality) {
    // Asked first, because a returned hero is still in hosting and the next test would catch him
    // with the wrong message.
    if (HasHeroReturned()) return MessageTipSys::ShowMessage(takeFirstText);
    if (Net().GetInOfflineHost()) return MessageTipSys::ShowMessage(underWayText);
    m_openQuality = quality;
    ShowSelection(true);
}

void MapHostSys::StartOffline() {
    // CountAll itself is the test, where any count but 0 is true, so this refuses only when every
    // slot is empty.
    if (std::ranges::none_of(offlineChoices, &MapChoice::CountAll))
        return MessageTipSys::ShowMessage(nothingChosenText);
    const auto& [whites, greens, blues, pinks] = offlineChoices;
    Net().StartOfflineHostMaps(whites.GetLines(), greens.GetLines(), blues.GetLines(), pinks.GetLines());
}

void MapHostSys::OpenCleanMask() {
    if (!CtrlUI) return;
    // An earlier routine must stop first, or two would write the same text in turn.
    dots.Stop();
    CtrlUI->CleanScenes->Show(true);
    dots = CleanScenes();
}

void MapHostSys::CloseCleanMask() {
    // CleanScenes uses CtrlUI without asking whether it is there, so its routine has to stop
    // before the view goes. SysLeave calls this first for that reason.
    dots.Stop();
    if (CtrlUI) CtrlUI->CleanScenes->Show(false);
}

Routine MapHostSys::CleanScenes() {
    // Shows no dot once, then 1 to 6 over and over: 5 % 6 + 1 = 6, then 6 % 6 + 1 = 1. The loop
    // has no end of its own and runs until dots is stopped.
    for (std::size_t count = 0;; count = count % mostDots + 1) {
        CtrlUI->CleanTxt->SetText(PageText(cleaningText) + std::string(count, '.'));
        co_await Seconds(dotSeconds);
    }
}

std::int64_t MapHostSys::GetTotalCostTime() const {
    std::int64_t minutes = 0;
    for (int quality = white; quality <= pink; ++quality)
        minutes +=
            GameItemHelper::GetOfflineMapCostTime(quality) * offlineChoices[std::size_t(quality - white)].CountAll();
    return minutes;
}

std::int64_t MapHostSys::CountThatFitsToday(int quality) const {
    // The division drops the rest: 100 free minutes at 30 a map give 3. A cost of 0 is raised to 1
    // so that nothing is divided by zero. If more is chosen than the day holds, the result is 0 or
    // less, and Put refuses any further map.
    return (Net().GetOfflineLastMinutes() - GetTotalCostTime()) /
           std::max(GameItemHelper::GetOfflineMapCostTime(quality), 1);
}
