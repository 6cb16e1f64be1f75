/*
 * Shows the steps of a recharge total and lets the player take those that are reached. BindFunc
 * ties two tabs to the two totals; opening one calls DrawSteps, which binds that total's steps to
 * the shared list, and FillStep then fills each cell. A press goes to the player's data through
 * the total's own take function, and the notices heard in AddListener redraw the open tab.
 * SysUpdateOne writes the time line on its own, apart from the tabs.
 */
#include "game/features/shop/ActivityRechargeSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/tables/Activities.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/shop/RechargeSys.h"
#include "game/player/CNetSys.h"
#include "twins/account.h"
#include "twins/settings.h"
#include "views/uirecharge/RechargeCell.h"

DESCRIBED(ActivityRechargeSys);

namespace {
namespace text {
constexpr int progress = 10609, fairIsOver = 805743;
}
constexpr int mostDaysCounted = 3650;  // a later end stands for none
constexpr std::string_view reachedColor = "#00ff57", shortColor = "#FB1146";

using Step = MarketEntry<SGWarorderRewardOne>;

// The press handler keeps a reference to the total, so the total must outlive the cell; the two in
// use are static constants. The amount is copied, and it is also what names the step when it is
// taken.
void FillStep(RechargeCellView& cell, const RechargeTotal& total, const Step& step) {
    const float sum = total.State().money_overseas, amount = step.terms->condition;
    const bool reached = total.IsReached(*step.stored), taken = step.stored->basetaked;
    // A sum held as 29.999998 is shown as 30. Only the text uses the rounded value; whether the
    // step is reached is asked of the total itself.
    const float shownSum = std::round(sum * 100) / 100;  // sums of cents drift in single precision
    cell.CellName->SetText(Format(step.terms->desc(), amount));
    cell.ProcessTxt->SetText(PageText(text::progress, reached ? reachedColor : shortColor, shownSum, amount));
    cell.Rewards->Show(step.terms->rewards);
    // Of the three parts below one is shown at a time: the way to the market, the button, or the
    // mark of a taken step. A step that is taken but not reached still shows the way to the
    // market.
    cell.ConditionNoReached->Show(!reached);
    cell.TakeBtn->Show(reached && !taken);
    cell.TakeOver->Show(reached && taken);
    OnPress(cell.TakeBtn, [&total, amount] { (Net().*total.take)(amount); });
    OnPress(cell.ConditionNoReached, RechargeSys::OpenSys);
}

// The market is a page of its own, so its tab here never stays lit.
bool OpenMarket() {
    // A market that is already open is left as it is, so the press has no effect on it.
    if (!CGameRoot::SystemIsOn(SystemEnum::Recharge)) RechargeSys::OpenSys();
    return false;
}
}  // namespace

void ActivityRechargeSys::Describe(Class<ActivityRechargeSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("RedPoint", &RedPoint);
}

void ActivityRechargeSys::AddListener() {
    // A card adds to the totals as well, and tells it with the war orders' notice.
    for (const Pb::CNetMsgID notice : {Pb::CNetMsgID::E_Recharge, Pb::CNetMsgID::E_Warorder})
        scope.Listen(notice, [this] { tabs.Refresh(); });
}

void ActivityRechargeSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::ActivityRecharge); }}});
    const auto tab = [this](TabType type, Ref<TabTypeBtn> button, Widget head, const RechargeTotal& total) {
        // The total is captured by reference in both functions, which run long after this call.
        // The second one tells the tab whether a step waits to be taken.
        return TabSet::Row{type, button, head, [this, &total] { DrawSteps(total); },
                           [&total] { return total.HasStepToTake(); }};
    };
    tabs.Bind(scope,
              {tab(TabType::ActivityCumulativeRecharge, CtrlUI->FairTab, CtrlUI->FairHead, RechargeTotal::fair),
               tab(TabType::ForeverCumulativeRecharge, CtrlUI->ForeverTab, CtrlUI->ForeverHead, RechargeTotal::forever),
               {.type = TabType::BuyDiamond, .button = CtrlUI->MarketTab, .mayOpen = OpenMarket}});
}

// The page opens on the fair even when its tab is gone, so that steps reached in time can still be taken.
void ActivityRechargeSys::Draw() {
    tabs.Open(TabType::ActivityCumulativeRecharge);
    Show(CtrlUI->FairTab, !Net().IsRechargeOver());
    // Writes the time line at once, so the page does not open with the text of an earlier showing.
    SysUpdateOne();
}

void ActivityRechargeSys::DrawSteps(const RechargeTotal& total) {
    if (!GameItemHelper::CheckFuncUnlock(FunctionId::events)) return;
    // Both tabs use this one list, so the handler is replaced at each draw, and before the data is
    // bound; otherwise cells could be filled for the other total.
    CtrlUI->Steps->onCellInit = [&total](Ref<ScrollViewCell> cell, int) {
        FillStep(*cell->GetNode().Get<RechargeCellView>(), total, cell->GetData<Step>());
    };
    CtrlUI->Steps->BindDataSource(total.GetSteps(), true);
}

void ActivityRechargeSys::SysUpdateOne() {
    // Updates can come while there is no view to write to.
    if (!CtrlUI) return;
    const CNetSys& net = Net();
    if (net.IsRechargeOver()) return CtrlUI->RefreshTimeText->SetText(PageText(text::fairIsOver));
    // An end 4000 days ahead reads as no limit, one 30 days ahead as the time left.
    const bool endless = net.GetRechargeEndTime() > PlatformTime::Now().AddDays(mostDaysCounted);
    const std::string left = endless ? PageText(TextId::noLimit) : CUility::FormatTimeSecond(net.GetRechargeLeftTime());
    CtrlUI->RefreshTimeText->SetText(PageText(TextId::timeLeft, left));
}
