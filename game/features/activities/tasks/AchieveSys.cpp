/*
 * Shows the open daily tasks and achievements and pays out those that are reached. FindOpenRows
 * picks the rows from the table, Progress measures each against the player's counter, and
 * GetOpenGoals sorts them for ShowGoals. A press ends in Take, which asks Net() to complete the
 * row and then refreshes the panel. Notices of changed counts only clear the cached dots and mark
 * the page stale, so the work is done at the next SysUpdate or the next question about the dots.
 */
#include "game/features/activities/tasks/AchieveSys.h"

#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Rewards.h"
#include "game/features/activities/Goals.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/activities.h"
#include "views/uiachieve/UIAchieve.h"
#include "views/uiachieve/UIAchieveItem.h"
#include "views/uiachieve/UIScoreBoxes.h"
#include "views/uibag/UIBagItem.h"

namespace {
constexpr int boxStep = 20;

bool IsDaily(const ResAchieveData& row) { return row.task_type == TaskTypeEnum::E_DailyTask; }

// How far the player is with a row that he has not taken.
struct Progress {
    // A row without a counter keeps the defaults below: nothing counted, not reached and no dot.
    explicit Progress(const ResAchieveData& row) {
        const Rec<SGAchieveOneCS> counter = Net().GetAchieveOne(row.type, IsDaily(row));
        if (!counter) return;
        const bool counted = StateOfGoal(false, counter->own, row.data.need_num) == GoalState::Claimable;
        const bool isChapter = row.type == AchieveEnum::E_Chapter;
        // A chapter is reached by comparing the id in its counter with the map of the row, whereas
        // other kinds go by the count.
        reached = isChapter ? counter->id >= row.data.map : counted;
        // For a chapter this is stricter than reached: its button can show while the dot stays
        // dark, because the count has to be claimable too.
        lightsDot = reached && counted;
        count = isChapter ? reached : counter->own;
        // With 30 of 20 the ratio is 1.5, and with 5 of 20 it is 0.25. A chapter has only 0 or 1,
        // and so has a row that needs nothing, which would otherwise divide by zero.
        ratio = isChapter || row.data.need_num <= 0 ? float(reached) : float(count) / float(row.data.need_num);
    }
    int count = 0;
    float ratio = 0;  // may pass 1
    bool reached = false, lightsDot = false;
};

// Of each kind the first row that is not taken, in the order of the table.
List<Rec<ResAchieveData>> FindOpenRows(bool daily) {
    List<Rec<ResAchieveData>> rows;
    const List<std::uint32_t>& taken = Net().GetAchieveCompleteList(daily);
    // If a kind has three rows and the first is taken, the second is listed and the third is held
    // back until the second is taken too. This rests on the table keeping the rows of a kind in
    // their proper order.
    for (const Rec<ResAchieveData>& row : GetAllRecord<ResAchieveData>())
        if (IsDaily(*row) == daily && !taken.Contains(row->data.id) &&
            !RecordWith(rows, &ResAchieveData::type, row->type))
            rows.Add(row);
    return rows;
}

bool HasDot(bool daily) {
    return std::ranges::any_of(FindOpenRows(daily), [](const auto& row) { return Progress(*row).lightsDot; });
}

// The boxes read the score now, but ask whether a box is taken only when the callback runs, so a
// reward taken in between is noticed.
ScoreBoxes GetDayBoxes() {
    return {boxStep, Net().GetDailyScore(),
            [](int box) { return Net().GetDailyTakeRewards().Contains(std::uint32_t(box)); },
            [](int box) { Net().TakeDailyScoreReward(std::uint32_t(box)); }};
}

// The reward of a daily task is its points, which the authority adds.
void Take(const ResAchieveData& row) {
    // Progress is measured anew at the press, since the cell may have been filled some time ago.
    // Net() is asked to complete the row only when it is reached, and its answer decides whether
    // anything is paid.
    const bool paid = Progress(row).reached && Net().AchieveComplete(row.data.id, IsDaily(row));
    PlayClaimSound(!paid);
    if (paid && !IsDaily(row)) {
        Net().AddItemOne(row.rewards.id, row.rewards.count);
        MessageTipSys::ShowMessage(GoodsText::gained,
                                   {GameItemHelper::GetItemNameColorByItemId(row.rewards.id), row.rewards.count});
    }
    // This runs after a refusal as well, so a button that was out of date is drawn again from the
    // present state.
    AchieveSys::Instance()->UpdatePanel();
}

void FillGoal(Ref<ScrollViewCell> cell, int) {
    const auto row = cell->GetData<Rec<ResAchieveData>>();
    const Progress progress(*row);
    UIAchieveItemView& view = *cell->GetNode().Get<UIAchieveItemView>();
    RewardRow::Fill(*view.UIBagItem, ItemBase(row->rewards.id, row->rewards.count));
    view.DescText->SetText(row->desc());
    // The text gives the true count, such as 30/20, while the bar below stops at full.
    view.ProgressText->SetText(Format("{0}/{1}", progress.count, row->data.need_num));
    view.Fill->SetFill(std::min(progress.ratio, 1.f));
    view.BtnGet->Show(progress.reached);
    view.NotFinished->Show(!progress.reached);
    // The button has no click sound of its own because Take plays one that depends on the outcome.
    OnPress(view.BtnGet, ClickSound::None, [row] { Take(*row); });
}
}  // namespace

AchieveSys::AchieveSys() = default;
AchieveSys::~AchieveSys() = default;

Rec<ResAchieveData> AchieveSys::GetAchieveData(std::uint32_t id) { return GetRecordById<ResAchieveData>(id); }

List<Rec<ResAchieveData>> AchieveSys::GetOpenGoals(bool daily) {
    List<Rec<ResAchieveData>> rows = FindOpenRows(daily);
    // The ratio is negated so that the largest comes first: 1.5 before 1, and 1 before 0.25. Equal
    // ratios are ordered by id, which keeps the rows from changing places between refreshes.
    std::ranges::sort(rows, {}, [](const auto& row) { return std::pair(-Progress(*row).ratio, row->data.id); });
    return rows;
}

bool AchieveSys::RedPoint() {
    // The dot may be asked for before the system exists or while goals are still locked, and both
    // cases answer false.
    if (!Instance() || !AreGoalsUnlocked()) return false;
    const Dots& lit = Instance()->GetDots();
    return lit.day || lit.achievements;
}

// The result is kept until a notice or UpdatePanel clears it. The day's dot also lights for a
// score box that can be opened, even when no task is ready.
const AchieveSys::Dots& AchieveSys::GetDots() {
    if (!dots) dots = Dots{HasDot(true) || GetDayBoxes().HasClaimable(), HasDot(false)};
    return *dots;
}

void AchieveSys::SysInit() {
    // Ending the scope first keeps a repeated SysInit from listening twice.
    lifeScope.End();
    for (const Pb::CNetMsgID notice : {Pb::CNetMsgID::E_UpdateAchieve, Pb::CNetMsgID::E_Time_NewDay})
        lifeScope.Listen(notice, [this] {
            // Only marks are set here, so a burst of notices costs one refresh at the next
            // SysUpdate instead of one for each.
            dots.reset();
            pageIsStale = true;
        });
}

void AchieveSys::BindFunc() {
    const auto close = [] { CGameRoot::CloseOverlapState(SystemEnum::Achieve); };
    Bind({{CtrlUI->CloseBgImg, ClickSound::Close, close}, {CtrlUI->CloseBtn, ClickSound::Close, close}});
    CtrlUI->DayScrollLooper->onCellInit = CtrlUI->AchieveScrollLooper->onCellInit = FillGoal;
    tabs.Bind(scope, {{TabType::DayTask, CtrlUI->ButtonDay, CtrlUI->DayTaskPanel, [this] { ShowGoals(true); },
                       [this] { return GetDots().day; }},
                      {TabType::AchieveTask, CtrlUI->ButtonTask, CtrlUI->AchieveTaskPanel, [this] { ShowGoals(false); },
                       [this] { return GetDots().achievements; }}});
}

void AchieveSys::Draw() {
    PlayClick(SoundId::tab);
    // Forgetting the shown list makes the first ShowGoals after this count as an opening.
    shownList.reset();
    tabs.Open(TabType::DayTask);
}

void AchieveSys::SysUpdate() {
    if (pageIsStale) UpdatePanel();
}

void AchieveSys::UpdatePanel() {
    // The dots are cleared before the tabs refresh, because the tabs read them through GetDots and
    // would otherwise get the old ones. Without a page the marks are still cleared, and the dots
    // are worked out when next asked for.
    dots.reset();
    pageIsStale = false;
    if (CtrlUI) tabs.Refresh();
}

void AchieveSys::ShowGoals(bool daily) {
    if (!AreGoalsUnlocked()) return;
    if (daily) GetDayBoxes().Show(*CtrlUI->Score);
    const List<Rec<ResAchieveData>> rows = GetOpenGoals(daily);
    // The exchange stores the new list and returns the old one. After Draw it is empty and differs
    // from either value, so opens is true, as it is after a change of tab; a refresh of the same
    // tab gives false.
    const bool opens = std::exchange(shownList, daily) != daily;  // what can be claimed stands first
    (daily ? CtrlUI->DayScrollLooper : CtrlUI->AchieveScrollLooper)->BindDataSource(rows, opens);
    CtrlUI->AllDone->Show(rows.empty());
}
