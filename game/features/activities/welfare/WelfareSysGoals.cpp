// The tabs of rewards for minutes played and videos watched.
#include "game/core/rules/AppHelper.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/activities/welfare/WelfareSys.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"
#include "views/uishop/AdRewardCell.h"
#include "views/uishop/OnlineRewardCell.h"
#include "views/uishop/UIWelfarePage.h"

namespace {
constexpr int readyText = 10380, playedTodayText = 10381, progressText = 10385;
constexpr float pulseScale = 1.45f;
constexpr double pulseSeconds = 0.5;

// Cells are used again for other goals, so the running tween is stopped and the scale set back to
// 1 first; otherwise a pulse would go on under a goal that doesn't wait, or a new one would start
// from a half-grown icon. When on, the icon swings between 1 and 1.45 without end.
void SetPulse(Node& icon, bool on) {
    Tween::StopAll(icon);
    icon.SetLocalScale(1);
    if (on) Tween::Scale(icon, Vec3(pulseScale), pulseSeconds).Loops(-1, LoopKind::Yoyo);
}

void Fill(OnlineRewardCellView& cell, const WelfareOnlineData& goal) {
    // An icon id of 0 gives a null item, and then icon, quality picture and glow are all hidden
    // below.
    const ItemBase icon = goal.info->data.icon ? ItemBase(goal.info->data.icon, 1) : ItemBase();
    // "waits" means reached but not yet taken; it alone drives the glow, the red sign, the pulse
    // and the orange text.
    const bool hasIcon = !icon.IsNullData(), waits = goal.CanTake() && !goal.TakedFlag();
    if (hasIcon) {
        SetItemIcon(cell.ItemIcon, icon.ItemID);
        SetPicture(cell.FxImg, GameItemHelper::GetShopQualityPath(int(icon.ItemQuality())));
        cell.BlingFx->SetColor(GameItemHelper::GetImageColor(int(icon.ItemQuality())));
    }
    Show(cell.ItemIcon, hasIcon);
    Show(cell.FxImg, hasIcon);
    Show(cell.BlingFx, hasIcon && waits);
    Show(cell.SignRed, waits);
    Show(cell.TakeMask, goal.TakedFlag());
    SetPulse(cell.ItemIcon->GetNode(), waits);
    cell.NumText->SetText(Format("×{0}", goal.info->data.reward_num));
    cell.TimeTxt->SetText(waits ? GameItemHelper::GetStrWithColor(PageText(readyText), TextColor::Quality_Orange)
                                : goal.GetTitle());
}

void Fill(AdRewardCellView& cell, const WelfareAdData& goal, bool last) {
    // A taken goal counts as reached whatever CanTake says, so its row stays green after the
    // reward is collected.
    const bool taken = goal.TakedFlag(), reached = taken || goal.CanTake();
    const std::string progress = PageText(progressText, AdController::Instance()->TotalDayRealAd(), goal.GetNeeded());
    cell.Rewards->Show(goal.rewards);
    cell.CellName->SetText(goal.GetTitle());
    cell.ProcessTxt->SetText(reached ? GameItemHelper::GetStrWithColor(progress, TextColor::Normal_Green) : progress);
    // The last row has nothing after it to lead to: with three goals, index 2 shows neither
    // ProcessBg nor ProcessCover.
    Show(cell.ProcessBg, !last);
    Show(cell.ProcessCover, reached && !last);
    Show(cell.ProcessIconPoint, taken);
    // Exactly one of TakeBtn, TakeFlag and Waiting is shown: Waiting until the goal is reached,
    // then the button, then the flag.
    Show(cell.TakeBtn, reached && !taken);
    Show(cell.TakeFlag, taken);
    Show(cell.Waiting, !reached);
}
}  // namespace

void WelfareSys::BindGoals() {
    ScrollViewLooper& online = *CtrlUI->OnlineRewardScrollLooper;
    online.onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        Fill(*cell->GetNode().Get<OnlineRewardCellView>(), goals.online[index]);
    };
    online.onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        // The goal is looked up by index at the click, and the tab is redrawn only when Offer
        // calls back.
        goals.online[index].Offer([this] { RefreshTab(TabType::Welfare_Online); });
    };
    CtrlUI->AdWelfareScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        AdRewardCellView& view = *cell->GetNode().Get<AdRewardCellView>();
        Fill(view, goals.videos[index], index == goals.videos.Count() - 1);
        // The handler holds its own copy of the goal that this cell was filled with, so the press
        // doesn't depend on the index.
        OnPress(view.TakeBtn, [this, goal = goals.videos[index]] {
            goal.Take();
            RefreshTab(TabType::Welfare_AdReward);
        });
    };
}

void WelfareSys::UpdateOnlineRewardPanel() {
    // Filling goes through the onCellInit set in BindGoals, which must have run before. Those
    // handlers index the same list that is bound here, so the two have to stay the same.
    CtrlUI->OnlineRewardScrollLooper->BindDataSource(this, goals.online, false);
    // The cast drops any part of a minute, so only full minutes are shown.
    const GameDateTime played = GameItemHelper::MinutesToDate(int(Net().GetOnlineToday()), true);
    CtrlUI->OnlineTime->SetText(PageText(playedTodayText, played.hour, played.minute));
}

void WelfareSys::UpdateAdWelfarePanel() { CtrlUI->AdWelfareScrollLooper->BindDataSource(this, goals.videos, false); }
