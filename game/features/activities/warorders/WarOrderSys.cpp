/*
 * Drives one page with a tab for each row of `tracks`, reading what it shows from Net() and the
 * tables. BindFunc gives each tab a fill that ends in ShowTrack and a red point from IsRed; Draw
 * opens the first tab, and a war order message refreshes the tabs. ShowTrack binds the list of
 * steps, and FillStep fills its cells. Waits is the rule behind both the red points and the place
 * the list jumps to, while FillStep decides for each of a step's two reward rows on its own.
 */
#include "game/features/activities/warorders/WarOrderSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/FindRow.h"
#include "game/core/tables/Activities.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "twins/settings.h"
#include "views/uiwarorder/UIWarOrder.h"
#include "views/uiwarorder/WoRewardCell.h"
#include "views/uiwarorder/WoTrack.h"

DESCRIBED(WarOrderSys);

namespace {
// Ties a tab to its track number and its widgets. The widgets are pointers to members, so the
// table stays constant and is applied to the view at hand, as in (*CtrlUI).*track.panel. Draw
// opens the first row.
constexpr struct Track {
    TabType type;
    std::uint32_t number;
    Ref<TabTypeBtn> UIWarOrderView::*tab;
    Ref<WoTrackView> UIWarOrderView::*panel;
} tracks[] = {
    {TabType::WarorderLevel, AppHelper::LEVELWO_INT, &UIWarOrderView::LevelTab, &UIWarOrderView::LevelPanel},
    {TabType::WarorderActive, AppHelper::ACTIVEWO_INT, &UIWarOrderView::ActiveTab, &UIWarOrderView::ActivePanel},
    {TabType::WarorderPet, AppHelper::PETWO_INT, &UIWarOrderView::PetTab, &UIWarOrderView::PetPanel},
};

bool IsUnlocked() { return GameItemHelper::CheckFuncUnlock(FunctionId::events); }

// The condition must be met, and then either the base rewards are left, or the track is bought and
// its further ones are. A step whose base was taken on an unbought track does not wait, but begins
// to wait again once the track is bought.
bool Waits(const SGWarorderOneCS& order, const SGWarorderRewardOne& step) {
    return order.condition_overseas >= step.condition_overseas && (!step.basetaked || (order.buy && !step.moretaked));
}

bool IsRed(const Track& track) {
    const Rec<SGWarorderOneCS> order = Net().GetWoSGOne(track.number);
    return order && std::ranges::any_of(order->list, [&](const auto& step) { return Waits(*order, *step); });
}

// The first step with something to take, which may lie far below those that were taken; 0 without one.
int FirstWaiting(std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = Net().GetWoSGOne(track);
    const auto row = FindRow<ResWarorderData>("war order", track);
    if (!order || !row) return 0;
    const auto waits = [&](const ResConditionId& one) {
        // Steps are looked up by their condition, not by their place; one without a state is
        // passed over.
        const Rec<SGWarorderRewardOne> step = Net().GetWoStep(track, float(one.condition));
        return step && Waits(*order, *step);
    };
    // The place counts from 0: with the first four steps emptied and the fifth reached, the result
    // is 4.
    const auto found = std::ranges::find_if(row->condition_rewards, waits);
    return found == row->condition_rewards.end() ? 0 : int(found - row->condition_rewards.begin());
}

// A press on any reward that waits takes all that its step has to give.
void FillRewards(RewardRow& row, const List<SGReward>& rewards, bool earned, bool taken,
                 std::function<void(int)> take) {
    // The mark for taken also needs `earned`, so the further rewards of an unbought track show
    // neither mark, whatever their flag says.
    const bool waits = earned && !taken;
    row.Show(rewards, {.red = waits, .taken = earned && taken, .onTap = waits ? take : nullptr});
}

void FillStep(WoRewardCellView& cell, std::uint32_t track, const List<ResConditionId>& steps, int index) {
    const ResConditionId& step = steps[index];
    const float progress = Net().WoCondition(track), threshold = float(step.condition);
    const bool reached = progress >= threshold, hasNext = index + 1 < steps.Count();
    cell.TargetTxt->SetText(ToText(step.condition));
    Show(cell.ProcessIconPoint, reached);
    Show(cell.ProcessBg, hasNext);
    // The cover depends on the next step, the icon on this one. With steps at 10, 20 and 30 and a
    // progress of 20, the first two icons show, but only the first cover does.
    Show(cell.ProcessCover, hasNext && progress >= float(steps[index + 1].condition));

    const Rec<SGWarorderRewardOne> state = Net().GetWoStep(track, threshold);
    const auto row = FindRow<ResWarorderRewardData>("war order's reward", step.id);
    // Holds copies of the track and the threshold, because a tap comes long after this call has
    // returned. The place of the tapped reward is ignored.
    const auto take = [track, threshold](int) { Net().TakeWoReward(track, threshold); };
    // Without a state nobody knows what was taken, so the step counts as not earned and neither
    // row can be tapped.
    const bool earned = reached && state;
    FillRewards(*cell.BaseLayout, row ? row->bases : List<SGReward>(), earned, state && state->basetaked, take);
    FillRewards(*cell.MoreLayout, row ? row->more : List<SGReward>(), earned && Net().WoStat(track),
                state && state->moretaked, take);
}

// Stands apart from ShowTrack so that SysUpdateOne can renew the countdown without binding the
// list again. A track that is over hides the message and leaves its text as it was.
void ShowTimeLeft(WoTrackView& panel, std::uint32_t track) {
    const Rec<SGWarorderOneCS> order = Net().GetWoSGOne(track);
    if (!order) return;
    Show(panel.MsgObj, !CNetSys::IsWoOver(*order));
    if (CNetSys::IsWoOver(*order)) return;
    const std::string left = CNetSys::IsWoHasDatetimeLimit(*order)
                                 ? CUility::FormatTimeSecond(CNetSys::GetWoLeftTime(*order))
                                 : PageText(TextId::noLimit);
    panel.RefreshTimeText->SetText(PageText(TextId::timeLeft, left));
}

void ShowTrack(WoTrackView& panel, std::uint32_t track) {
    const auto row = FindRow<ResWarorderData>("war order", track);
    if (!row) return;
    const bool bought = Net().WoStat(track);
    panel.Name->SetText(row->desc());
    // The cast cuts the fraction off for display only, so 12.9 reads 12; FillStep compares the
    // full value.
    panel.Condition->SetText(ToText(int(Net().WoCondition(track))));
    panel.PriceTxt->SetText(GameItemHelper::PlatMoneyStr(row->money()));
    Show(panel.BuyLock, !bought);
    Show(panel.BuyBar, !bought && CurrentPlatform() != GamePlatform::Platform_China);
    ShowTimeLeft(panel, track);
    // Set before the data is bound, so that cells filled by the binding already use this track's
    // handler.
    panel.ScrollLooper->onCellInit = [track, row](Ref<ScrollViewCell> cell, int index) {
        FillStep(*cell->GetNode().Get<WoRewardCellView>(), track, row->condition_rewards, index);
    };
    panel.ScrollLooper->BindDataSource(row->condition_rewards, false);
}
}  // namespace

// Both are defined here because the header only declares UIWarOrderView, which is a complete type
// in this file.
WarOrderSys::WarOrderSys() = default;
WarOrderSys::~WarOrderSys() = default;

void WarOrderSys::Describe(Class<WarOrderSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &WarOrderSys::OpenSys).function("RedPoint", &WarOrderSys::RedPoint);
}

bool WarOrderSys::RedPoint() { return IsUnlocked() && std::ranges::any_of(tracks, IsRed); }

void WarOrderSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Warorder, [this] { tabs.Refresh(); });
}

void WarOrderSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::WarOrder); }}});
    std::vector<TabSet::Row> rows;
    // The handlers keep references to `track` and `panel` beyond this loop. The first is an
    // element of a static table; the second belongs to the view, so the handlers must not outlive
    // it.
    for (const Track& track : tracks) {
        WoTrackView& panel = *((*CtrlUI).*track.panel);
        Bind({{panel.BuyBtn, ClickSound::Close, [&track] { Net().BuyWo(track.number); }}});
        rows.push_back({track.type, (*CtrlUI).*track.tab, panel.GetNode(),
                        [this, &panel, &track] {
                            ShowTrack(panel, track.number);
                            // Jumps only when another track comes up. A refresh of the same track
                            // finds its own type in `shown` and leaves the list where the player
                            // scrolled it.
                            if (std::exchange(shown, track.type) != track.type)
                                panel.ScrollLooper->JumpTo(FirstWaiting(track.number));
                        },
                        [&track] { return IsRed(track); }});
    }
    tabs.Bind(scope, std::move(rows));
}

void WarOrderSys::Draw() {
    Show(CtrlUI->Tracks, IsUnlocked());
    Show(CtrlUI->Locked, !IsUnlocked());
    if (!IsUnlocked()) return CtrlUI->LockedText->SetText(GameItemHelper::GetFuncUnlockTip(FunctionId::events));
    for (const Track& track : tracks) Show((*CtrlUI).*track.tab, Net().IsthisWoShow(track.number));
    PlayClick(SoundId::tab);
    // Forgets the track of the last visit, so that opening the page jumps to a waiting step even
    // if the same tab comes up. It has to precede tabs.Open.
    shown = TabType::Null;
    tabs.Open(tracks[0].type);
}

void WarOrderSys::SysUpdateOne() {
    // Touches the open track alone, and nothing while there is no view.
    for (const Track& track : tracks)
        if (CtrlUI && track.type == tabs.GetOpen()) ShowTimeLeft(*((*CtrlUI).*track.panel), track.number);
}
