/*
 * Covers the game during a video and moves a bar along with the expected length. Draw notes the
 * start and writes the texts, then SysUpdate calls ShowTime until the mask is closed from outside
 * or longestSeconds have passed. OpenAdMask and CloseAdMask only switch the overlap state; the
 * view itself is unloaded in SysLeave.
 */
#include "game/features/shop/AdMaskSys.h"

#include "engine/device/Settings.h"
#include "game/features/common/Widgets.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

DESCRIBED(AdMaskSys);

namespace {
constexpr int watchText = 10238, leftTodayText = 10239, untilFreeText = 10387;
constexpr double longestSeconds = 60;
}  // namespace

void AdMaskSys::Describe(Class<AdMaskSys>& c) {
    c.base<CGameSystem>()
        .function("OpenAdMask", &OpenAdMask)
        .function("CloseAdMask", &CloseAdMask)
        .function("ClosePage", &CloseAdMask)
        .function(
            "OpenAdMaskEditor", +[] { Instance()->OpenAdMaskEditor(); });
}

void AdMaskSys::OpenAdMask() { CGameRoot::OverlapState(SystemEnum::AdMask); }

void AdMaskSys::CloseAdMask() { CGameRoot::CloseOverlapState(SystemEnum::AdMask); }

Routine AdMaskSys::OpenAdMaskEditor() {
    OpenAdMask();
    co_await RealSeconds(2);
    // The mask may have been closed during the two seconds, and then nothing is completed.
    if (CtrlUI) AdController::Instance()->AdComplete(true, false);
}

void AdMaskSys::Draw() {
    startTime = Clock::Unscaled();
    // A counter of 3 gives 2, which shows the flag with the number; a counter of 2 gives 1, which
    // shows the flag of the next free one and its effect.
    const int untilFree = Net().GetAdCounter(AdCounter::AdNumOffset) - 1;  // videos, with this one
    CtrlUI->Content_Label2->SetText(PageText(watchText));
    CtrlUI->Content_Label3->SetText(PageText(leftTodayText, AdController::Instance()->adLastNum()));
    CtrlUI->TipFreeText->SetText(PageText(untilFreeText, untilFree));
    Show(CtrlUI->TipFreeFlag, untilFree > 1);
    Show(CtrlUI->NextFreeFlag, untilFree <= 1);
    Show(CtrlUI->BlingFx, untilFree <= 1);
    ShowTime();
}

void AdMaskSys::SysUpdate() {
    if (Clock::Unscaled() - startTime > longestSeconds) return CloseAdMask();
    if (CtrlUI) ShowTime();
}

// The local video has no picture, so the bar is all that the player sees of it.
void AdMaskSys::ShowTime() {
    // The lower bound of one second keeps the division below from dividing by zero when both
    // settings are 0. With 2 seconds of loading and 8 of video, the bar is half full after 5 and
    // stays full after 10.
    const double length = std::max(Settings::Number("video.loadSeconds") + Settings::Number("video.seconds"), 1.0);
    CtrlUI->TimeFill->SetFill(float(std::min((Clock::Unscaled() - startTime) / length, 1.0)));
}

void AdMaskSys::SysLeave() {
    Page::SysLeave();
    UIManager::Instance()->UnloadUI(UIAdMaskView::pagePath);
}
