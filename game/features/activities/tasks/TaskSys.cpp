/*
 * Moves the story from one task to the next. A change of map or a completed task leads to
 * ContinueStory, which picks the follower of the last completed task, hands it to AddTask and then
 * credits maps already passed. CompleteTask takes the requested items first, then records the
 * task, pays its reward, changes the company and continues the story, and this order matters.
 * SetDialogTip keeps one marker over the person concerned and moves or removes it as the story
 * goes on.
 */
#include "game/features/activities/tasks/TaskSys.h"

#include "game/core/records/SGPetOneCS.h"
#include "game/core/resources/GopoolMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/Stories.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/tasks/TaskConditions.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Npc2D.h"
#include "game/player/CNetSys.h"
#include "twins/activities.h"

namespace {
constexpr std::uint32_t firstTask = 1, mainLine = 1;
constexpr std::uint32_t markerResource = 11200003;
constexpr float markerHeight = 2;
constexpr int newTaskText = 806310, newPetText = 806311, completedText = 100006;

const List<Rec<SGTaskCS>>& HeldTasks() { return Net().tasklistDataCS->task_list; }

Ref<Plant2D> FindPlaced(std::uint32_t id) {
    const Ref<MapData> layout = SceneLoader::Layout();
    // The id 0 stands for nobody, and there may be no layout; both give null, which callers have
    // to expect.
    return id != 0 && layout ? layout->GetPlantById(id) : nullptr;
}

void SendAway(std::uint32_t personId) {
    const Ref<Plant2D> placed = FindPlaced(personId);
    // Only a placed thing with an Npc2D is removed, so another plant under the same id stays where
    // it is.
    if (placed && placed->GetNode().Get<Npc2D>()) placed->Clean();
}

// A map of the main line cannot be entered again once it is won, and the one behind the last lamp never: it is reached
// when that lamp burns.
bool IsPassed(std::uint32_t mapId) {
    const std::uint32_t next = Net().GetMainMapId();
    // If the next main map is 5, a normal map 4 is passed, 5 is passed only if no map follows it,
    // and 6 is not, without even being looked up.
    const auto map = mapId <= next ? GetRecordById<ResMapData>(mapId) : nullptr;
    return map && map->map_type == MapTypeEnum::E_NormalMap && (mapId < next || map->next_id == 0);
}

// A task may ask for a map that was won before the task came. Its whole count is added at once,
// since another visit could not supply it.
void CountPassedMaps() {
    for (const Rec<SGTaskCS>& task : HeldTasks())
        for (const Rec<SGTaskProgressCS>& condition : task->progress)
            if (TaskType(condition->type) == TaskType::E_ToScene && IsPassed(condition->id))
                Net().AddTaskProgress(condition->id, condition->count);
}

void ContinueStory() {
    const Rec<ResTaskData> last = TaskSys::GetResTaskData(Net().GetLastTaskId());
    // After a completed task its follower comes, and an id of 0 at the end of the line adds
    // nothing. With no completed task the first one is given, unless a task is already held.
    TaskSys::AddTask(last ? last->data.next_task_id : Net().IsHasTask() ? 0 : firstTask);
    // This has to follow AddTask so that the conditions of a task just received are credited too.
    CountPassedMaps();
}

void ChangeCompany(const ResTaskData::Row& row) {
    if (row.get_pet != 0) {
        Net().AddPet(row.get_pet);
        const Rec<SGPetOneCS> pet = Net().GetTopPetByPetid(row.get_pet);
        // The new pet takes place 0 only when there is no main pet, so the player's own choice is
        // not replaced.
        if (pet && !Net().GetPetMain()) Net().PetFightComeIn(0, pet->id);  // no dot would lead to the empty place
        MessageTipSys::ShowMessage(newPetText, row.get_pet, 0);
    }
    if (row.npc_follow != 0) Net().ChangeFollow(row.npc_follow);
    // Whoever has just joined should not also remain standing on the map. Ids of 0 are harmless
    // here, because FindPlaced finds nothing for them.
    SendAway(row.get_pet);
    SendAway(row.npc_follow);
    if (row.npc_leave != 0) Net().ChangeLeave(row.npc_leave);
}
}  // namespace

void TaskSys::SysInit() {
    // A second SysInit would otherwise listen twice and continue the story twice at each change of
    // map.
    lifeScope.End();
    lifeScope.Listen(Pb::CNetMsgID::E_ChangeMap, [] { ContinueStory(); });
}

void TaskSys::AddTask(std::uint32_t taskId) {
    // This guard lets ContinueStory run at each change of map without replacing the task that is
    // held.
    if (taskId == 0 || !HeldTasks().empty()) return;
    Net().SetCurrentTask(taskId);
    const Rec<ResTaskData> row = GetResTaskData(taskId);
    if (!row) return;
    MessageTipSys::ShowMessage(newTaskText, {row->name()});
    Instance()->SetDialogTip(row->data.end_npc_id);
}

void TaskSys::TryAddTaskProgress(std::uint32_t id, std::uint32_t count) { Net().AddTaskProgress(id, count); }

void TaskSys::CompleteTask(std::uint32_t taskId, bool complete) {
    const Rec<ResTaskData> row = GetResTaskData(taskId);
    if (!complete || !row || IsTaskEmpty(taskId)) return;
    List<SGReward> handedIn;
    // Only conditions marked is_sub cost the player anything. Kills and visits, for example, need
    // no payment unless their row is marked.
    for (const ResConditionData& condition : row->conditionData)
        if (condition.data.is_sub) handedIn.emplace_back(condition.data.id, condition.count);
    // Payment comes before any change, so a player who lacks the items keeps his task and gets no
    // reward.
    if (!Net().Pay(handedIn)) return;
    // The task must be recorded before ContinueStory, which asks for the last completed id and can
    // add nothing while a task is held.
    Net().CompleteTask(taskId);
    Net().AddItems(row->reward, true);
    ChangeCompany(row->data);  // told after the goods, since a low screen cuts off the first of many messages
    MessageTipSys::ShowMessage(completedText);
    // ContinueStory comes after this, so the end person of a new task takes over the marker.
    if (row->data.type == mainLine) Instance()->SetDialogTip(row->data.end_npc_id);
    ContinueStory();
}

bool TaskSys::IsTaskComplete(std::uint32_t taskId) {
    // People judge by the forPeople column, while CanCompleteHeldTask uses that of the page, so
    // the two can differ for the same task.
    const Rec<SGTaskCS> task = Net().GetTaskCS(taskId);
    return task && TaskConditions::AreMet(*task);
}

bool TaskSys::CanCompleteHeldTask() {
    return std::ranges::any_of(HeldTasks(), [](const Rec<SGTaskCS>& task) {
        const Rec<ResTaskData> row = GetResTaskData(task->id);
        return row && TaskConditions::AreMetOnPage(*task, *row);
    });
}

bool TaskSys::IsTaskEmpty(std::uint32_t taskId) { return taskId == 0 || !Net().IsContainTask(taskId); }

bool TaskSys::IsTaskNpc(std::uint32_t taskId, std::uint32_t personId) {
    const Rec<ResTaskData> row = GetResTaskData(taskId);
    return row && row->data.end_npc_id == personId;
}

bool TaskSys::TryTaskNpc(std::uint32_t personId) {
    return std::ranges::any_of(HeldTasks(), [personId](const Rec<SGTaskCS>& task) {
        // The end person has something to say either when the task can be finished or when it has
        // an opening dialog to tell.
        return IsTaskNpc(task->id, personId) && (IsTaskComplete(task->id) || GetTaskBeginDialogId(task->id) != 0);
    });
}

std::uint32_t TaskSys::GetTaskBeginDialogId(std::uint32_t taskId) {
    const Rec<ResTaskData> row = GetResTaskData(taskId);
    return row ? row->data.begin_dialog_id : 0;
}

std::uint32_t TaskSys::GetTaskEndDialogId(std::uint32_t taskId) {
    const Rec<ResTaskData> row = GetResTaskData(taskId);
    return row ? row->data.end_dialog_id : 0;
}

Rec<ResTaskData> TaskSys::GetResTaskData(std::uint32_t taskId) { return GetRecordById<ResTaskData>(taskId); }

void TaskSys::SetDialogTip(std::uint32_t personId) {
    const Ref<Plant2D> person = FindPlaced(personId);
    if (!person) return HideDialogTip();
    // The marker is made once and then moved. It is made anew if its object has gone in the
    // meantime.
    if (!taskCompleteRes || !taskCompleteRes->obj()) taskCompleteRes = ResMgr::CreateGoRes(markerResource);
    if (!taskCompleteRes) return;
    Node& marker = *taskCompleteRes->obj();
    marker.SetParent(&SceneLoader::Instance()->GetNode());
    marker.SetPosition(person->GetNode().GetPosition() + Vec3(0, markerHeight, 0));
}

void TaskSys::HideDialogTip() {
    // The field is emptied as the marker is handed over, so a second call does nothing and the
    // next SetDialogTip makes a new one.
    if (taskCompleteRes) ResMgr::UnloadCreate(std::exchange(taskCompleteRes, nullptr));
}
