// The story's tasks, and the log of notable operations.
#include "game/core/tables/Stories.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "twins/activities.h"

namespace {
// Keeps the story's running tasks with their progress, the ids of finished ones, and a log of
// operations. SetCurrentTask adds a task and SetTaskProgress copies its conditions from the table;
// AddTaskProgress raises their counts and CompleteTask moves the id to the finished list. The log
// is part of the daily data: Record appends to it and cuts it, and GetRecordStr turns it into text
// with the newest line first.
constexpr std::uint32_t mainLine = 1;
constexpr int logLineText = 10433;  // date, message
constexpr int mostLogLines = 110, ruleLength = 77;

void Changed(CNetSys& net) {
    net.LocalSaveTaskData();
    Announce(Pb::CNetMsgID::E_UpdateTask);
}
}  // namespace

void CNetSys::SetCurrentTask(std::uint32_t taskId) {
    if (IsContainTask(taskId)) return Log::Error("任务添加错误！已经有相同id的任务存在");
    // Tested before the list grows, so an id without a row leaves no empty task behind.
    if (!KnownRow<ResTaskData>("task", taskId)) return;
    // The blank record joins the list first because SetTaskProgress saves at its end; filled
    // outside the list, the task would miss that save.
    tasklistDataCS->task_list.Add(Rec<SGTaskCS>::Make());
    SetTaskProgress(tasklistDataCS->task_list.back(), taskId);
}

void CNetSys::SetTaskProgress(const Rec<SGTaskCS>& task, std::uint32_t taskId) {
    task->id = taskId;
    // The same record can be given another task, so the old conditions must go. If the row is
    // missing, the task is left with none.
    task->progress.clear();
    if (const auto row = GetRecordById<ResTaskData>(taskId))
        for (const ResConditionData& condition : row->conditionData)
            task->progress.Add(Rec<SGTaskProgressCS>::Make(SGTaskProgressCS{.id = condition.data.id,
                                                                            .count = condition.count,
                                                                            .story_id = condition.data.story_id,
                                                                            .type = condition.type}));
    Changed(*this);
}

// Returns the ids of tasks that have a condition on the target, including those whose condition
// was already full.
List<std::uint32_t> CNetSys::AddTaskProgress(std::uint32_t targetId, std::uint32_t count) {
    List<std::uint32_t> concerned;
    if (targetId == 0 || count == 0) return concerned;
    for (const Rec<SGTaskCS>& task : tasklistDataCS->task_list) {
        const Rec<SGTaskProgressCS> condition = RecordWith(task->progress, &SGTaskProgressCS::id, targetId);
        if (!condition) continue;
        concerned.Add(task->id);
        // The counts are unsigned, so the subtraction below relies on full conditions being
        // skipped here. With 8 of 10 and a report of 5, it adds min(5, 2) = 2.
        if (condition->have_count >= condition->count) continue;
        condition->have_count += std::min(count, condition->count - condition->have_count);
        Changed(*this);
    }
    return concerned;
}

void CNetSys::CompleteTask(std::uint32_t taskId) {
    // For an id that is not running, GetTaskCS gives null and Remove finds nothing, so the
    // finished list gets no entry. The counts of the conditions are not looked at.
    if (!tasklistDataCS->task_list.Remove(GetTaskCS(taskId))) return;
    tasklistDataCS->task_complete_list.Add(taskId);
    Changed(*this);
}

Rec<SGTaskCS> CNetSys::GetTaskCS(std::uint32_t taskId) const {
    return RecordWith(tasklistDataCS->task_list, &SGTaskCS::id, taskId);
}

bool CNetSys::IsContainTask(std::uint32_t taskId) const { return bool(GetTaskCS(taskId)); }

std::uint32_t CNetSys::GetLastTaskId() const {
    // The list is in order of completion, so its back is the latest; 0 stands for none.
    return tasklistDataCS->task_complete_list.empty() ? 0 : tasklistDataCS->task_complete_list.back();
}

std::uint32_t CNetSys::GetMainTaskId() const {
    for (const Rec<SGTaskCS>& task : tasklistDataCS->task_list)
        if (const auto row = GetRecordById<ResTaskData>(task->id); row && row->data.type == mainLine) return task->id;
    return 0;
}

bool CNetSys::IsHasTask() const {
    const SGTaskListCS& tasks = *tasklistDataCS;
    // Finished tasks count too, so this stays true between two tasks. main_task may be null and is
    // tested before its id is read.
    return !tasks.task_complete_list.empty() || !tasks.task_list.empty() ||
           (tasks.main_task && tasks.main_task->id != 0);
}

bool CNetSys::IsContainTaskProgressPropId(std::uint32_t targetId) const {
    return std::ranges::any_of(tasklistDataCS->task_list, [&](const Rec<SGTaskCS>& task) {
        return bool(RecordWith(task->progress, &SGTaskProgressCS::id, targetId));
    });
}

void CNetSys::Record(std::uint32_t op, const std::string& message) {
    const DateTime now = Now();
    auto line = Rec<SGGameRecordOneCS>::Make();
    line->op = op;
    // The balances are those at the time of the call: whether they include the operation depends
    // on calling Record before or after it.
    line->coin = GetCoin();
    line->diamond = GetDiamond();
    line->msg = message;
    line->time = now.ToBinary();
    line->date =
        Format("{0}/{1}/{2}-{3}:{4}:{5}", now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second());
    auto& lines = dailyCS->recordlist;
    lines.Add(line);
    // Keeps the newest 111 lines, one more than GetRecordStr lists. With 112, the range to erase
    // holds just the oldest.
    if (lines.Count() > mostLogLines + 1) lines.erase(lines.begin(), lines.end() - mostLogLines - 1);
    LocalSaveDailyData();
}

std::string CNetSys::GetRecordStr() const {
    const auto& lines = dailyCS->recordlist;
    std::string text;
    for (int number = 1; number <= lines.Count(); ++number) {
        // Number 1 is the back of the list and the highest number its front, so the text runs from
        // new to old.
        const SGGameRecordOneCS& line = *lines[std::size_t(lines.Count() - number)];
        text += Format("{0}、", number) + Format(GameItemHelper::GetPageValue(logLineText), line.date, line.msg) + "\n";
        // A rule stands between lines, so none follows the oldest.
        if (number < lines.Count()) text += std::string(ruleLength, '-') + "\n";
        if (number == mostLogLines) return text + ".......";
    }
    return text;
}
