// The page of the story's tasks: the chosen one above, the list of all below.
#include "engine/device/Preferences.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/StorySys.h"
#include "game/features/activities/tasks/TaskConditions.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "twins/activities.h"
#include "views/uibag/UIBagItem.h"
#include "views/uitask/UITaskItem.h"
#include "views/uitask/UITaskPage.h"

namespace {
constexpr int leastCells = 6;
constexpr int missingTaskText = 804850;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::Task); }

// The save keeps only the ids of completed tasks.
Rec<SGTaskCS> MakeCompleted(std::uint32_t taskId) {
    // The conditions are rebuilt from the table with have_count equal to count, so that they read
    // as fulfilled. If the table no longer has the task, it keeps its id and no conditions.
    auto task = Rec<SGTaskCS>::Make();
    task->id = taskId;
    if (const Rec<ResTaskData> row = TaskSys::GetResTaskData(taskId))
        for (const ResConditionData& one : row->conditionData)
            task->progress.Add(Rec<SGTaskProgressCS>::Make(
                SGTaskProgressCS{.id = one.data.id, .have_count = one.count, .count = one.count, .type = one.type}));
    return task;
}

struct Cell {
    ItemBase item;
    std::string count;  // in place of the item's own, unless it is empty
};

void ShowCells(GridLayoutHelper& grid, List<Cell> cells, bool taken) {
    // Two cells are filled up to six with empty ones, while eight stay eight.
    cells.resize(std::max<std::size_t>(cells.size(), leastCells));
    grid.BindDataSource(cells.Count(), [cells, taken](Node& node, int index) {
        const Cell& cell = cells[std::size_t(index)];
        UIBagItemView& view = *node.Get<UIBagItemView>();
        RewardRow::Fill(view, cell.item, {.taken = taken});
        // An empty cell loses its press, as there is no item to tell about.
        if (cell.item.IsNullData()) OnPress(node, nullptr);
        // The count is written after Fill so that it replaces the number Fill has set.
        if (!cell.count.empty()) view.Num_Text->SetText(cell.count);
    });
}

List<Cell> GetRequests(const TaskData& task) {
    List<Cell> cells;
    for (const Rec<SGTaskProgressCS>& condition : task.taskCs->progress)
        if (GetRecordById<ResItemData>(condition->id))
            cells.Add({ItemBase(condition->id, 1), TaskConditions::GetProgressText(*condition, task.isComplete)});
    return cells;
}

List<Cell> GetAwards(const ResTaskData& row) {
    List<Cell> cells;
    for (const SGReward& reward : row.reward)
        if (GetRecordById<ResItemData>(reward.id)) cells.Add({ItemBase(reward)});
    return cells;
}

void FillLine(Ref<ScrollViewCell> cell, int) {
    const TaskData task = cell->GetData<TaskData>();
    UITaskItemView& view = *cell->GetNode().Get<UITaskItemView>();
    const std::string name = task.taskInfo ? task.taskInfo->name() : "";
    view.Content_Text->SetText(task.isComplete ? GameItemHelper::GetStrWithColor(name, TextColor::Normal_Gray) : name);
    view.Done->Show(task.isComplete);
    view.Held->Show(!task.isComplete);
    const Ref<Node> light = view.HightLight_Image;
    // The light is put out at each filling, so that a cell used again for another task does not
    // start lit.
    light->Show(false);
    UIEventListener& pointer = *UIEventListener::Get(cell);
    pointer.onEnter = [light] { light->Show(true); };
    pointer.onExit = [light] { light->Show(false); };
}
}  // namespace

// The parameter has been moved from by the time the body runs, which is why the body reads taskCs.
// An empty record leaves the id at 0 and taskInfo absent.
TaskData::TaskData(Rec<SGTaskCS> stored, bool complete) : isComplete(complete), taskCs(std::move(stored)) {
    if (!taskCs) return;
    taskID = taskCs->id;
    taskInfo = TaskSys::GetResTaskData(taskID);
}

TaskSys::TaskSys() = default;
TaskSys::~TaskSys() = default;

void TaskSys::OpenOrCloseTask() {
    if (CGameRoot::SystemIsOn(SystemEnum::Task)) return Close();
    CGameRoot::SwitchOverLapState(SystemEnum::Task);
}

// The hero fights on behind the page.
void TaskSys::AddListener() {
    // Progress made while the page is open redraws it, with false so that the list does not jump
    // back to its start.
    scope.Listen(Pb::CNetMsgID::E_UpdateTask, [this] { RefreshUI(false); });
}

void TaskSys::BindFunc() {
    const auto complete = [this] {
        // The id is passed by value, because a refresh rebuilds m_datalist and a reference into it
        // would not survive. The selected index stays, so the line now in that place is shown
        // next.
        Complete(m_datalist[std::size_t(m_selectedIndex)].taskID);
        RefreshUI(true);
    };
    Bind({{CtrlUI->CloseImg_Button, SoundId::pageClose, Close},
          {CtrlUI->CloseBG, SoundId::pageClose, Close},
          {CtrlUI->ButtonOK, ClickSound::Button, complete}});
    ScrollViewLooper& list = *CtrlUI->TaskLooper;
    list.onCellInit = FillLine;
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) { SetSelectedIndex(index); };
    list.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool selected) {
        cell->GetNode().Get<UITaskItemView>()->Select_Image->Show(selected);
    };
}

// Its last words come before the first ones of the next task.
void TaskSys::Complete(std::uint32_t taskId) {
    CompleteTask(taskId, true);
    const std::uint32_t lastWords = GetTaskEndDialogId(taskId);
    // CompleteTask returns nothing, so its success is read from the task no longer being held. If
    // the items could not be paid it is still there, and no last words are told.
    if (!IsTaskEmpty(taskId) || lastWords == 0) return;
    // While these words are on screen, TellOpening holds back the opening of the next task. The
    // refresh at their end reaches TellOpening again, and the opening is told then.
    StorySys::OpenStory(lastWords, [](bool) { Instance()->RefreshUI(false); });
}

// When the player first looks at a task that he holds.
void TaskSys::TellOpening(const TaskData& task) {
    constexpr const char* lastTold = "LastTaskTold";
    if (task.isComplete || CGameRoot::SystemIsOn(SystemEnum::Story)) return;
    const std::uint32_t firstWords = GetTaskBeginDialogId(task.taskID);
    // Only the id of the last told task is kept, which is enough because one task is held at a
    // time. Opening the page again does not repeat the words.
    if (firstWords == 0 || Preferences::GetInt(lastTold) == task.taskID) return;
    // The id is stored before the story opens, so a refresh in the meantime cannot start the same
    // words again.
    Preferences::SetInt(lastTold, task.taskID);
    StorySys::OpenStory(firstWords, nullptr);
}

void TaskSys::Draw() {
    // Place 0 is the held task if there is one, and otherwise the newest completed one.
    m_selectedIndex = 0;
    RefreshUI(true);
}

// With task 4 held and 1, 2 and 3 completed in that order, the list reads 4, 3, 2, 1.
// OnRefreshTaskUI and the button rely on its order being that of the drawn lines.
void TaskSys::InitTaskData() {
    const SGTaskListCS& stored = *Net().tasklistDataCS;
    m_datalist.clear();
    for (const Rec<SGTaskCS>& held : stored.task_list) m_datalist.emplace_back(held, false);
    for (auto id = stored.task_complete_list.rbegin(); id != stored.task_complete_list.rend(); ++id)
        m_datalist.emplace_back(MakeCompleted(*id), true);
}

void TaskSys::RefreshUI(bool backToStart) {
    // Notices and the end of a story can call this when no page is there to draw on.
    if (!CtrlUI) return;
    InitTaskData();
    CtrlUI->TaskLooper->BindDataSource(m_datalist, backToStart);
    CtrlUI->Content_Text->SetText("");
    // SetSelectedIndex leaves at once when the list is empty, so the details of an earlier task
    // have to be hidden here.
    if (m_datalist.empty()) CtrlUI->Details->Show(false);
    SetSelectedIndex(m_selectedIndex);
}

void TaskSys::SetSelectedIndex(int index) {
    // An index outside the list changes nothing, so m_selectedIndex keeps its last valid value.
    if (!CtrlUI || index < 0 || index >= m_datalist.Count()) return;
    m_selectedIndex = index;
    CtrlUI->TaskLooper->ClearSelectCell();
    CtrlUI->TaskLooper->SelectCell(index, false);
    OnRefreshTaskUI(m_datalist[std::size_t(index)]);
}

void TaskSys::OnRefreshTaskUI(const TaskData& task) {
    UITaskPageView& view = *CtrlUI;
    view.Details->Show(bool(task.taskInfo));
    view.Content_Text->SetText(task.taskInfo ? task.taskInfo->desc() : PageText(missingTaskText));
    if (!task.taskInfo) return;
    view.TaskName->SetText(task.taskInfo->name());
    const List<Cell> requests = GetRequests(task);
    // A hunt is described in words even if it also asks for items, and so is a task without any
    // item. Otherwise the item cells replace the text. Both are filled each time, and only one is
    // shown.
    const bool inWords = TaskConditions::NamesFoes(*task.taskCs) || requests.empty();
    view.TaskReqContent_Text->SetText(TaskConditions::GetText(*task.taskCs));
    Show(view.TaskReqContent_Text, inWords);
    // The requested items are not marked as taken even for a completed task, whereas the awards
    // below are.
    ShowCells(*view.RequestContent, requests, false);
    Show(view.RequestContent, !inWords);
    ShowCells(*view.AwardContent, GetAwards(*task.taskInfo), task.isComplete);
    // Exactly one of the three signs below shows: the button when a held task is ready, Unfinished
    // when it is not, and Finished for a completed one.
    const bool isReady = !task.isComplete && TaskConditions::AreMetOnPage(*task.taskCs, *task.taskInfo);
    view.ButtonOK->Show(isReady);
    view.Unfinished->Show(!isReady && !task.isComplete);
    view.Finished->Show(task.isComplete);
    // The story opens last, so the page behind it is already complete.
    TellOpening(task);
}
