#pragma once
// The story's tasks, of which the player holds one at a time: the first comes with his first map, each next one when he
// completes the last. TaskSys.cpp has the rules, which run without the page, and TaskSysPage.cpp the page.
#include "game/core/resources/PageSys.h"

class GopoolRes;
class UITaskPageView;
struct ResTaskData;
struct SGTaskCS;

// One line of the page's list.
struct TaskData {
    TaskData(Rec<SGTaskCS> taskCs, bool isComplete);
    std::uint32_t taskID = 0;
    bool isComplete;
    Rec<SGTaskCS> taskCs;
    Rec<ResTaskData> taskInfo;  // may be absent
};

class TaskSys : public OverlapPageSys<TaskSys, UITaskPageView> {
public:
    TaskSys();
    ~TaskSys() override;
    static void Describe(Class<TaskSys>& c);

    static void OpenOrCloseTask();
    static void AddTask(std::uint32_t taskId);                              // nothing while one is held
    static void TryAddTaskProgress(std::uint32_t id, std::uint32_t count);  // the id of a monster, map, item or hero
    // Needs the held task and the items that it takes away. Its other conditions are the caller's to test.
    static void CompleteTask(std::uint32_t taskId, bool complete);

    static bool IsTaskComplete(std::uint32_t taskId);  // it is held and its conditions are met
    static bool CanCompleteHeldTask();                 // the page would offer its button
    static bool IsTaskEmpty(std::uint32_t taskId);
    static bool IsTaskNpc(std::uint32_t taskId, std::uint32_t personId);
    static bool TryTaskNpc(std::uint32_t personId);  // whether he has something to say about a held task
    static std::uint32_t GetTaskBeginDialogId(std::uint32_t taskId);
    static std::uint32_t GetTaskEndDialogId(std::uint32_t taskId);
    static Rec<ResTaskData> GetResTaskData(std::uint32_t taskId);

    void SetDialogTip(std::uint32_t personId);  // the sign over a person of this map; it goes when he is not there
    void HideDialogTip();

    void RefreshUI(bool backToStart);
    int GetSelectedIndex() const { return m_selectedIndex; }
    void SetSelectedIndex(int index);

protected:
    void SysInit() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void InitTaskData();
    void OnRefreshTaskUI(const TaskData& task);
    static void Complete(std::uint32_t taskId);
    static void TellOpening(const TaskData& task);

    List<TaskData> m_datalist;  // the held task, then the completed ones from the newest
    int m_selectedIndex = 0;
    Ref<GopoolRes> taskCompleteRes;
    Scope lifeScope;
};
