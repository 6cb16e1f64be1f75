/*
 * Draws the month of signing in and passes presses on to SignCalendar. Draw renews everything at
 * once: the dot, the day cells, the total and the milestones. It runs again when E_UpdateMonthSign
 * arrives or when SysUpdateOne finds that the number of begun days has changed. The dot is kept in
 * a field, so SignRed answers cheaply but only as freshly as the last UpdateRedPoint.
 */
#include "game/features/activities/signin/SignSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/widgets/ItemLists.h"
#include "game/features/activities/signin/SignCalendar.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/popups/ItemSelectSys.h"
#include "game/features/items/tip/ItemTipSys.h"
#include "game/player/CNetSys.h"
#include "twins/activities.h"
#include "views/uibag/UIBagItem.h"
#include "views/uisign/UISignItem.h"
#include "views/uisign/UISignPage.h"
#include "views/uisign/UISignSelectCell.h"

DESCRIBED(SignSys);

namespace {
constexpr int signedDaysText = 10315, milestoneText = 805208;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Sign); }

void FillDay(UISignItemView& cell, const Rec<SGMonthSignOneCS>& day) {
    using enum SignCalendar::DayState;
    // The state is taken once and steers the whole cell, so the marks and buttons cannot
    // contradict each other if midnight passes while it is filled.
    const SignCalendar::DayState state = SignCalendar::GetState(*day);
    // The index counts from 0 and the player from 1, so index 0 reads as day 1.
    cell.DayText->SetText(PageText(TextId::day, day->index + 1));
    const ItemBase reward(SignCalendar::GetReward(*day));
    RewardRow::Fill(*cell.Reward, reward, {.taken = state == Signed});
    if (state == Today || state == Missed) OnPress(cell.Reward, nullptr);  // buttons lie over it
    Show(cell.Locked, state == Locked);
    Show(cell.Taked, state == Signed);
    Show(cell.TodayMark, state == Today);
    Show(cell.SignUpBtn, state == Today);
    Show(cell.AdSignUpBtn, state == Missed);
    Show(cell.TipBtn, state == Missed);
    // The three presses are bound whatever the state, and the visibility set above decides which
    // can be reached. They capture by value, since they run long after this function has returned.
    OnPress(cell.SignUpBtn, [day] { SignCalendar::OfferToday(*day); });
    OnPress(cell.AdSignUpBtn, [day] { SignCalendar::WatchForMissed(*day); });
    OnPress(cell.TipBtn, [reward] { ItemTipSys::OpenItemTip(reward); });
}

void FillMilestone(UISignSelectCellView& cell, const SignMilestone& milestone) {
    const ItemBase shown(milestone.shownItem, 1);
    const bool taken = milestone.IsTaken();
    SetPicture(cell.QualityImg, GameItemHelper::GetQualityGemFlagStr(int(shown.ItemQuality())));
    SetItemIcon(cell.IconImg, shown.ItemID);
    // Gray means not yet earned. With 10 signed days the milestone of 7 keeps its colours and that
    // of 15 is gray; a taken one is not grayed but gets the SaleOut mark below.
    for (const Ref<Image>& image : {cell.QualityImg, cell.IconImg})
        CUility::TurnUI2Gray(image, !taken && !milestone.IsReached());
    cell.ItemNum->SetText(shown.ItemName());
    cell.Days->SetText(PageText(milestoneText, milestone.days));
    // Ten signed days fill the milestone of 15 to about 0.67. Twenty would fill that of 7 to 2.86,
    // hence the limit of 1. Both numbers become floats first, as whole division would give 0 until
    // the goal is reached.
    cell.FillImg->SetFill(std::min(float(Net().GetSignDays()) / float(milestone.days), 1.f));
    Show(cell.FillImg, !taken);
    Show(cell.FxObj, milestone.IsWaiting());
    Show(cell.SaleOut, taken);
}

void PressMilestone(const SignMilestone& milestone) {
    // Taken is tested before reached, because a taken milestone normally counts as reached too and
    // would otherwise offer its gems a second time.
    if (milestone.IsTaken())
        MessageTipSys::ShowMessage(TextId::takenAlready);
    else if (milestone.IsReached())
        ItemSelectSys::OpenItemsPreview(ItemSelectType::SignSelect, milestone.index, milestone.GetGems(), nullptr);
    else
        ItemTipSys::OpenItemTip(ItemBase(milestone.shownItem, 1), TipFlags::Reward());
}

// A new month forgets the milestones of the old one, so a gem that was earned is chosen first.
void StartNewMonth() {
    const auto waiting = std::ranges::find_if(SignCalendar::milestones, &SignMilestone::IsWaiting);
    // The press then only opens the choice, and the month stays as it is. With two gems waiting
    // the one of fewer days comes first, and the reset button has to be pressed again after each
    // choice.
    if (waiting != std::end(SignCalendar::milestones)) return PressMilestone(*waiting);
    Net().ReStartNewMonth();
}
}  // namespace

SignSys::SignSys() = default;
SignSys::~SignSys() = default;

void SignSys::Describe(Class<SignSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSignSys", &SignSys::OpenSignSys)
        .function("SignRed", &SignSys::SignRed)
        .method("UpdateRedPoint", &SignSys::UpdateRedPoint);
}

// SignRed returns this stored value, so whatever changes the sign-in without a redraw has to call
// this for the dot to follow.
void SignSys::UpdateRedPoint() { red = SignCalendar::IsAnythingWaiting(); }

void SignSys::AddListener() {
    scope.Listen(GameMsgID::E_UpdateMonthSign, [this] { Draw(); });
}

void SignSys::BindFunc() {
    Bind({{CtrlUI->CloseBgImg, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->ResetBtn, ClickSound::Button, StartNewMonth}});
    // The index of a milestone is also its place in CtrlUI->Milestones, so the two must stay in
    // step. Capturing by reference is sound here because the array is a static constant that
    // outlives the window.
    for (const SignMilestone& milestone : SignCalendar::milestones)
        Bind({{CtrlUI->Milestones[milestone.index]->BgImg, SoundId::choose,
               [&milestone] { PressMilestone(milestone); }}});
}

void SignSys::SysUpdateOne() {
    // This catches a new day that begins while the window is open. The test is for a difference
    // and not for growth, so a count that falls, as from 30 to 1, also redraws.
    if (CtrlUI && shownDays != SignCalendar::CountBegun()) Draw();
}

void SignSys::Draw() {
    UpdateRedPoint();
    // Without this note SysUpdateOne would see a difference at each call and keep redrawing.
    shownDays = SignCalendar::CountBegun();
    const List<Rec<SGMonthSignOneCS>> days = Net().GetSignRewards();
    // The callback holds its own copy of the list, so a cell that is filled later still finds the
    // rows that were counted here.
    CtrlUI->CellGrid->RefreshDataSource(days.Count(), [days](Node& cell, int index) {
        FillDay(*cell.Get<UISignItemView>(), days[std::size_t(index)]);
    });
    CtrlUI->TotalDay->SetText(PageText(signedDaysText, Net().GetSignDays()));
    Show(CtrlUI->ResetBtn, !Net().CheckInSignDays());
    for (const SignMilestone& milestone : SignCalendar::milestones)
        FillMilestone(*CtrlUI->Milestones[milestone.index], milestone);
}
