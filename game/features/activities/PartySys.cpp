/*
 * Draws the notice board from one constant table. Each row ties an item of the page to its group
 * and to either functions of its own or an activity that ActivitySys looks up by version. Binding,
 * drawing and the dot queries walk the same table, so a new entry needs a row here and an item in
 * the view. Models are looked up at each use and never kept.
 */
#include "game/features/activities/PartySys.h"

#include "engine/ui/Layout.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/Goals.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/events/FestivalSys.h"
#include "game/features/activities/events/NewbieSys.h"
#include "game/features/activities/events/TurnTableSys.h"
#include "game/features/activities/signin/SignSys.h"
#include "game/features/common/RedDots.h"
#include "game/features/common/names/FunctionId.h"
#include "game/player/CNetSys.h"
#include "views/uishop/UIPartyItem.h"
#include "views/uishop/UIPartyPage.h"

namespace {
constexpr int newerTitle = 804800, hotTitle = 804801;

bool Always() { return true; }

// Both events of days stay after their end for as long as their dots light the main page.
bool IsNewbieShown() {
    return GameItemHelper::CheckFuncUnlock(FunctionId::signIn) && (!Net().IsNewbieOver() || NewbieSys::RedPoint());
}
std::string NewbieTime() {
    return Net().IsNewbieOver() ? "" : GameItemHelper::GetPartyLastTime(Net().GetNewbieEndTime());
}

// Tickets that are left over light no dot until the wheel is back; a prize that was won keeps it on the board.
bool IsWheelShown() {
    return ActivitySys::GetActivityIsOpen(ActivityVersion::diamonds) || TurnTableSys::HasWaitingPrize();
}
// A waiting prize is enough by itself; the wheel's own dot counts only while the wheel is shown.
bool IsWheelRed() { return TurnTableSys::HasWaitingPrize() || (TurnTableSys::RedNode() && IsWheelShown()); }

bool IsFestivalShown() { return AreGoalsUnlocked() && (Net().IsInFestival() || FestivalSys::RedPoint()); }
std::string FestivalTime() {
    const DateTime end = Net().GetFestivalEndTime();
    // A festival that is over can still be on the board because of its dot, and then has no time
    // to tell.
    if (Net().IsFestivalOver()) return {};
    return IsOpenForGood(end) ? OpenForGoodText() : GameItemHelper::GetPartyLastTime(end);
}
}  // namespace

// What an entry leaves empty is answered by its activity.
struct PartySys::Entry {
    Ref<UIPartyItemView> UIPartyPageView::*view;
    PartyType group;
    ActivityType activityType = ActivityType::None;
    std::uint32_t version = 0;
    // When null, the entry is shown while ActivitySys says that its version is open.
    bool (*isShown)() = nullptr;
    // When null, the text is the LastDate of the activity, or empty when there is no model.
    std::string (*timeLeft)() = nullptr;
    // When null, the redNode of the activity decides, and without a model there is no dot.
    bool (*red)() = nullptr;
    // When null, a press opens the activity page with activityType and version, so such an entry
    // needs both.
    void (*open)() = nullptr;
};

std::span<const PartySys::Entry> PartySys::Entries() {
    using V = UIPartyPageView;
    using enum PartyType;
    using enum ActivityType;
    // Static, because the handlers and dots keep references to these rows after the call that made
    // them. The wheel has no activity type but carries the diamonds version: it opens its own
    // page, yet its time left comes from that activity.
    static constexpr Entry entries[] = {
        {&V::Activity7DayItem, NewerParty, None, 0, Activity7DaySys::CheckOpen, Activity7DaySys::GetTimeLeft,
         Activity7DaySys::CheckRedpoint, Activity7DaySys::OpenSys},
        {&V::ActivityNewerItem, NewerParty, GiftActivity, ActivityVersion::newcomer},
        {&V::Activity15DayItem, NewerParty, None, 0, IsNewbieShown, NewbieTime, NewbieSys::RedPoint,
         NewbieSys::OpenSys},
        {&V::ActivityMainMapItem, NewerParty, GiftActivity, ActivityVersion::mainMap, Always, OpenForGoodText},
        {&V::ActivityDragonItem, HotParty, SwapActivity, ActivityVersion::dragon},
        {&V::ActivityDiamondItem, HotParty, GiftActivity, ActivityVersion::diamonds},
        {&V::ActivityTurnTableItem, HotParty, None, ActivityVersion::diamonds, IsWheelShown, nullptr, IsWheelRed,
         TurnTableSys::OpenSys},
        {&V::ActivitySignItem, HotParty, None, 0, Always, OpenForGoodText, SignSys::SignRed, SignSys::OpenSignSys},
        {&V::ActivityFestivalItem, HotParty, None, 0, IsFestivalShown, FestivalTime, FestivalSys::RedPoint,
         FestivalSys::OpenSys},
    };
    return entries;
}

PartySys::PartySys() = default;
PartySys::~PartySys() = default;

void PartySys::OpenSys(PartyType partyType) {
    // Set before the page opens, since Draw picks title and entries by it.
    Instance()->currentType = partyType;
    CGameRoot::OverlapState(SystemEnum::Party);
}

bool PartySys::HasRed(PartyType group) {
    // The instance is tested first because the entry's HasRed is a member. Locked goals keep every
    // dot of the board off for the callers outside.
    return Instance() && AreGoalsUnlocked() && std::ranges::any_of(Entries(), [&](const Entry& entry) {
               return entry.group == group && Instance()->HasRed(entry);
           });
}

bool PartySys::HasRed(const Entry& entry) const {
    if (entry.red) return RedDots::Ask(entry.red);
    const Rec<ActivityData> model = ModelOf(entry);
    return model && model->redNode();
}

// Asked for anew, because a claim replaces the models.
Rec<ActivityData> PartySys::ModelOf(const Entry& entry) const { return ActivitySys::GetActivityData(entry.version); }

void PartySys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::Party); };
    Bind({{CtrlUI->BackBtn, ClickSound::Close, close}, {CtrlUI->CloseBG, ClickSound::Close, close}});
    for (const Entry& entry : Entries())
        Bind({{((*CtrlUI).*entry.view)->BgImg, ClickSound::Button,
               [&entry] { entry.open ? entry.open() : ActivitySys::OpenSys(entry.activityType, entry.version); }}});
}

void PartySys::Draw() {
    // Any type other than NewerParty gets the hot title.
    CtrlUI->TitleText->SetText(PageText(currentType == PartyType::NewerParty ? newerTitle : hotTitle));
    for (const Entry& entry : Entries()) {
        const Rec<ActivityData> model = ModelOf(entry);
        UIPartyItemView& view = *((*CtrlUI).*entry.view);
        // An isShown of the entry replaces the check by version and is not combined with it.
        const bool runs = entry.isShown ? entry.isShown() : ActivitySys::GetActivityIsOpen(entry.version);
        // Entries of the other group are hidden but still filled in below.
        view.GetNode().Show(runs && entry.group == currentType);
        view.LastText->SetText(entry.timeLeft ? entry.timeLeft() : model ? model->LastDate() : "");
        // The dot asks the same HasRed as the group's dot outside, so the two follow one rule.
        RedDots::Show(scope, {{view.RedNode, {[this, &entry] { return HasRed(entry); }}}});
    }
    Rect& frame = CtrlUI->Board->GetRect();
    // The rim is what the frame has around its content, and must be measured before the frame is
    // resized. With a frame of 600 and a content of 500 it is 100; if the shown entries then want
    // 300, the frame becomes 400.
    const float rim = frame.GetHeight() - CtrlUI->Content->GetNode().GetRect()->GetHeight();
    frame.SetHeight(rim + CtrlUI->Content->GetLayoutSize(1).wanted);
}
