/*
 * Holds the rules of an event of days and the panel that shows them. Each DayEvent carries
 * pointers to the CNetSys members that read or change its own progress, so the same code serves
 * both events. The dots and GetTerms read that progress afresh at every call and join it to the
 * table rows. DayEventPanel binds a tab to each day, and opening a tab leads to UpdatePanel, which
 * fills the boxes and the list; pressing a button in a cell calls back into CNetSys.
 */
#include "game/features/activities/events/DayEvent.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "twins/settings.h"
#include "views/uiachieve/UIScoreBoxes.h"
#include "views/uinewbie/NewbieCell.h"
#include "views/uinewbie/UIDayEvent.h"

const DayEvent DayEvent::festival{.firstTab = TabType::Jieri_Day1,
                                  .rewardRow = 2,
                                  .termsLightDotAfterEnd = true,
                                  .days = &CNetSys::GetFestivalDays,
                                  .whichDay = &CNetSys::FestivalWhichDay,
                                  .score = &CNetSys::GetFestivalScore,
                                  .takenBoxes = &CNetSys::GetFestivalTaked,
                                  .takeTerm = &CNetSys::TakeFestivalDayItermReward,
                                  .takeBox = &CNetSys::TakeFestivalScoreReward};
const DayEvent DayEvent::newbie{.firstTab = TabType::NewBie_Day1,
                                .rewardRow = 3,
                                .termsLightDotAfterEnd = false,
                                .days = &CNetSys::GetNewbieDays,
                                .whichDay = &CNetSys::NewbieWhichDay,
                                .score = &CNetSys::GetNewbieScore,
                                .takenBoxes = &CNetSys::GetNewbieTaked,
                                .takeTerm = &CNetSys::TakeNewbieDayItermReward,
                                .takeBox = &CNetSys::TakeNewbieScoreReward};

namespace {
constexpr int boxStep = 30;
constexpr int dayNotComeText = 100240, progressText = 804830;

GoalState StateOf(const SGTermOneCS& term, const ResTermData& row) {
    return StateOfGoal(term.taked, term.num, row.need_num);
}

bool HasClaimable(const SGDayOneCS& day) {
    return std::ranges::any_of(day.terms, [](const Rec<SGTermOneCS>& term) {
        // A term that is taken needs no table lookup, and one whose row is gone never lights a
        // dot.
        const auto row = term->taked ? nullptr : GetRecordById<ResTermData>(term->id);
        return row && StateOf(*term, *row) == GoalState::Claimable;
    });
}

void FillTerm(NewbieCellView& view, const DayEvent& event, const DayEvent::Term& term) {
    const ResTermData& row = *term.row;
    view.CellName->SetText(Format(row.desc(), row.need_num));
    // Progress is cut at the goal: 7 of 5 is shown as 5 of 5.
    view.ProcessTxt->SetText(PageText(progressText, std::min(term.stored->num, row.need_num), row.need_num));
    view.Rewards->Show(row.rewards, {.taken = term.state == GoalState::Taken});
    view.ConditionNoReached->Show(term.state == GoalState::Short);
    view.TakeBtn->Show(term.state == GoalState::Claimable);
    view.TakeOver->Show(term.state == GoalState::Taken);
    // The id is copied because the cell may later show another term. The event is held by
    // reference, which works because both events are static.
    OnPress(view.TakeBtn, ClickSound::None, [&event, id = row.id] { (Net().*event.takeTerm)(id); });
}

// With half of its neighbour, which shows that the strip goes on.
void BringIntoSight(ScrollView& strip, Node& tab) {
    const Area shown = strip.GetViewport().GetWorldArea(), own = tab.GetRect()->GetWorldArea();
    const float left = own.x - own.width / 2, right = own.x + own.width * 1.5f;
    // One of the two parts is 0 unless the tab is wider than the view allows. With a view from 0
    // to 600 and a tab at 550 that is 100 wide, right is 700, so the strip moves by -100.
    const float way = std::max(shown.x - left, 0.f) + std::min(shown.x + shown.width - right, 0.f);
    // The strip may move between this and 0. A content of 1500 in a view of 600 gives -900; a
    // content narrower than the view gives 0 and stays where it is.
    const float farthest = std::min(shown.width - strip.content->GetWidth(), 0.f);
    strip.Stop();
    strip.content->SetAnchoredPosition({std::clamp(strip.content->GetAnchoredPosition().x + way, farthest, 0.f), 0});
}
}  // namespace

// Unlike the boxes, the dot reads the scores of the rows.
bool DayEvent::QuickRed() const {
    if (!AreGoalsUnlocked()) return false;
    const CNetSys& net = Net();
    const auto boxes = GetRecordById<ResFestivalRewardData>(rewardRow);
    // Without its row of boxes the event shows no dot at all, not even for a term that could be
    // claimed.
    if (!boxes || boxes->scoreRewards.empty()) return false;
    for (int box = 0; box < boxes->scoreRewards.Count(); ++box) {
        const int needed = boxes->scoreRewards[std::size_t(box)].score;
        if (StateOfGoal((net.*takenBoxes)().Contains(box), (net.*score)(), needed) == GoalState::Claimable) return true;
    }
    const List<Rec<SGDayOneCS>>& all = (net.*days)();
    const int today = (net.*whichDay)();
    // Only the terms fall silent after the end; a box that can be claimed has already returned
    // true above. Days count from 0, so with 7 days this begins when today is 8.
    if (today > all.Count() && !termsLightDotAfterEnd) return false;
    for (int day = 0; day <= today && day < all.Count(); ++day)
        if (HasClaimable(*all[std::size_t(day)])) return true;
    return false;
}

// The dot of a single tab. It looks at neither the boxes nor the end of the event; the day must
// not be negative.
bool DayEvent::DayRed(int day) const {
    const List<Rec<SGDayOneCS>>& all = (Net().*days)();
    return day < all.Count() && day <= (Net().*whichDay)() && HasClaimable(*all[std::size_t(day)]);
}

List<DayEvent::Term> DayEvent::GetTerms(int day) const {
    List<Term> terms;
    const List<Rec<SGDayOneCS>>& all = (Net().*days)();
    if (day < 0 || day >= all.Count()) return terms;
    for (const Rec<SGTermOneCS>& term : all[std::size_t(day)]->terms)
        if (const auto row = GetRecordById<ResTermData>(term->id)) terms.Add({row, term, StateOf(*term, *row)});
    // The order rests on the numbers behind GoalState: the highest state comes first, and equal
    // states go by row id. Changing the order of that enum changes the page.
    std::ranges::sort(terms, {}, [](const Term& term) { return std::pair(-int(term.state), term.row->id); });
    return terms;
}

ScoreBoxes DayEvent::GetBoxes() const {
    // The score is read once, here, while the taken boxes are looked up at each call. The
    // functions keep a pointer to this event, so it must outlive them.
    return {boxStep, (Net().*score)(), [this](int box) { return (Net().*takenBoxes)().Contains(box); },
            [this](int box) { (Net().*takeBox)(box); }};
}

DayEventPanel::DayEventPanel(const DayEvent& event) : event(event) {}
DayEventPanel::~DayEventPanel() = default;

void DayEventPanel::Open(Scope& scope, Ref<UIDayEventView> newView) {
    view = newView;
    // No day is shown yet, so the first UpdatePanel counts as a change of day but leaves the strip
    // alone.
    shownDay = -1;
    view->DayScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        FillTerm(*cell->GetNode().Get<NewbieCellView>(), event, cell->GetData<DayEvent::Term>());
    };
    // The panel listens to this one message for either event, whatever its name says.
    scope.Listen(Pb::CNetMsgID::E_UpdateFestival, [this] { tabs.Refresh(); });
    BindTabs(scope);
    view->TopPanel->GetRect()->SetAnchoredPosition(Vec2(0));
    PlayClick(SoundId::tab);
    tabs.Open(event.firstTab);
}

void DayEventPanel::BindTabs(Scope& scope) {
    std::vector<TabSet::Row> rows;
    for (int day = 0; day < view->Days.Count(); ++day) {
        const Ref<TabTypeBtn> tab = view->Days[std::size_t(day)];
        const bool exists = day < (Net().*event.days)().Count();
        Show(tab, exists);
        if (day > 0 && !exists) continue;  // an event without days shows an empty first one
        // Asked anew at each call, so a day that comes while the page is open unlocks its tab.
        const auto hasCome = [this, day] { return day <= (Net().*event.whichDay)(); };
        const auto mayOpen = [hasCome, day] {
            if (!hasCome()) MessageTipSys::ShowMessage(dayNotComeText, {day + 1});
            return hasCome();
        };
        tab->ExtraTxt1->SetText(PageText(TextId::day, day + 1));
        // The lock is driven like a red dot, with the condition turned round: it shows while the
        // day has not come.
        RedDots::Show(scope, {{PartOf(*tab, "Lock"), {[hasCome] { return !hasCome(); }}}});
        // The tab types of the days must be consecutive values, as each is the first one plus the
        // day.
        rows.push_back({TabType(int(event.firstTab) + day), tab, nullptr, [this, day] { UpdatePanel(day); },
                        [this, day] { return event.DayRed(day); }, mayOpen});
    }
    tabs.Bind(scope, std::move(rows));
}

void DayEventPanel::UpdatePanel(int day) {
    if (!AreGoalsUnlocked()) return;
    event.GetBoxes().Show(*view->Score);
    if (day != shownDay && shownDay >= 0)
        BringIntoSight(*view->Day_ScrollView, view->Days[std::size_t(day)]->GetNode());
    // The flag is true only when the day changes. Opening day 0 passes true, a refresh of it
    // false, and going on to day 3 true again, that time with the strip moved.
    view->DayScrollLooper->BindDataSource(event.GetTerms(day), std::exchange(shownDay, day) != day);
}
