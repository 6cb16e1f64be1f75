/*
 * Plays the task list, its dialogues and the achievement pages in the running game. The long story
 * test carries one save through all ten main tasks, collecting the lines heard and comparing them
 * with the tables at the end. The shorter tests take one rule each and often rewrite a table row
 * to reach it. Such rows are shared, so they are copied or put back afterwards.
 */
#include <gmock/gmock.h>

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Stories.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/tasks/TaskConditions.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/fight/maps/MapData.h"
#include "game/fight/maps/SceneLoader.h"
#include "game/fight/maps/placed/Plant2D.h"
#include "game/fight/roles/Companions.h"
#include "game/fight/roles/Hero.h"
#include "game/fight/roles/RoleManager.h"
#include "tests/game/features/activities/EventTest.h"
#include "tests/game/support/FakeAnalytics.h"
#include "twins/account.h"
#include "twins/activities.h"

namespace {
class Tasks : public EventTest {
protected:
    using Lines = std::vector<std::string>;
    // What is being said, pressed away line by line.
    Lines Listen() {
        Lines heard;
        // The line is read before the tap that moves on, so each is recorded once. The limit of
        // 100 ends a dialogue that would never close.
        for (; IsOpen(SystemEnum::Story) && heard.size() < 100; Tap("OkBtn_Button"))
            heard.push_back(TextOf("Content_Label"));
        return heard;
    }
    static void AddTale(Lines& lines, std::uint32_t first) {
        // Follows next_id from row to row until a number has none. A task without a dialogue
        // therefore adds nothing.
        for (auto row = GetRecordById<ResStoryData>(first); row; row = GetRecordById<ResStoryData>(row->data.next_id))
            lines.push_back(row->desc());
    }
};

TEST_F(Tasks, TheStoryIsPlayedFromItsFirstTaskToItsLast) {
    constexpr std::uint32_t lastLamp = 132010;
    LaunchOn(3, 1);
    const auto progress = [] { return Net().GetTaskCS(1)->progress[0]->have_count; };
    ASSERT_TRUE(RunUntil([&] { return progress() > 0; }, 120)) << "the hero's own kills count";
    // The progress must come back from the save, and a task that is merely begun lights no dot.
    Restart();
    CloseAll();
    EXPECT_GT(progress(), 0u);
    EXPECT_FALSE(Sees("TaskRed"));
    Lines heard, written;
    const auto listen = [&] { std::ranges::copy(Listen(), std::back_inserter(heard)); };
    // The first opening plays the task's opening words. They are heard here, before Pictures,
    // which may open the page twice.
    Tap("BtnTask");
    listen();
    CloseAll();
    Pictures("task-first", [this] { Tap("BtnTask"); });

    for (std::uint32_t id = 1; id <= 10; ++id) {
        SCOPED_TRACE(id);
        ASSERT_EQ(Net().GetMainTaskId(), id);
        EXPECT_FALSE(Sees("ButtonOK"));
        EXPECT_TRUE(Sees("TaskReqContent_Text") && !Sees("RequestContent"));
        const ResConditionData condition = TaskSys::GetResTaskData(id)->conditionData[0];
        if (TaskType(condition.type) == TaskType::E_Hunting) {
            // Hunting tasks are given their full count directly, while the others are fulfilled by
            // really going to the map or lighting its lamp.
            TaskSys::TryAddTaskProgress(condition.data.id, condition.count);
        } else {
            if (id == 5) Pictures("task-reach", [this] { CloseAll(), Tap("BtnTask"); });
            CloseAll();
            if (id == 10) {
                // Arriving is not enough for the last task. Only the lamp passed below makes it
                // ready.
                GoToMap(lastLamp);
                EXPECT_FALSE(TaskSys::CanCompleteHeldTask()) << "it does not burn yet";
            }
            // The third task asks only for being on the map. The others need the lamp there, and
            // the tenth uses the last lamp in place of its condition's number.
            id == 3 ? GoToMap(condition.data.id) : PassLamp(id == 10 ? lastLamp : condition.data.id);
            CloseAll();
            Tap("BtnTask");
            EXPECT_FALSE(IsOpen(SystemEnum::Story)) << "he has heard it";
        }
        RunFrames(2);
        if (id == 8) Picture("task-ready");
        EXPECT_TRUE(Sees("TaskRed"));
        EXPECT_TRUE(TapPays("ButtonOK"));
        CGameRoot::CloseOverlapState(SystemEnum::PetGain);
        if (id == 3) Picture("task-last-words");
        // After a reward this hears the closing words of the task and the opening words of the
        // next. The opening of the first was heard before the loop, so the whole comes in the
        // order that is written down here: begin 1, end 1, begin 2 and so on.
        listen();
        AddTale(written, TaskSys::GetTaskBeginDialogId(id));
        AddTale(written, TaskSys::GetTaskEndDialogId(id));
        EXPECT_EQ(Net().accountCS->follower != 0, id == 7) << "one task sends somebody along, the next takes him back";
    }
    EXPECT_EQ(heard, written);
    EXPECT_EQ(Net().GetMainTaskId(), 0u);
    EXPECT_EQ(Net().rolePlayerCS->pet->pet_pools.Count(), 1);
    Tap("Cell#2");
    EXPECT_EQ(TextOf("TaskName"), TaskSys::GetResTaskData(9)->name());
    EXPECT_NE(TextOf("TaskReqContent_Text").find("1/1"), std::string::npos);
    EXPECT_FALSE(Sees("ButtonOK"));
    Picture("task-done");

    const std::uint64_t diamonds = Net().GetDiamond();
    // The tenth task was completed in the loop, so asking again has to leave the diamonds alone.
    TaskSys::CompleteTask(10, true);
    EXPECT_EQ(Net().GetDiamond(), diamonds) << "a task that is not held pays nothing";
    Restart();
    EXPECT_EQ(Net().GetMainTaskId(), 0u);
}

TEST_F(Tasks, TheFirstPetOfATaskFightsAtOnceAndALaterOneWaits) {
    LaunchOn(3, 1);
    std::uint32_t withPet = 1;
    while (TaskSys::GetResTaskData(withPet)->data.get_pet == 0) ++withPet;
    ASSERT_FALSE(Net().GetPetMain());
    std::int64_t first = 0;
    for (const int pets : {1, 2}) {
        // The list is emptied so that the same task can be held, completed and rewarded a second
        // time.
        Net().tasklistDataCS->task_list.clear();
        TaskSys::AddTask(withPet);
        TaskSys::CompleteTask(withPet, true);
        ASSERT_EQ(Net().GetPets().Count(), pets);
        if (pets == 1) first = Net().GetPets()[0]->id;
        // The first pet becomes the main one at once. After the second arrives, the main pet must
        // still be the first.
        EXPECT_EQ(Net().GetPetMainId(), first);
    }
    CloseAll();
    EXPECT_TRUE(RunUntil([] { return bool(RoleManager::Instance()->mainRole->m_rolePet->petRole); }));
}

TEST_F(Tasks, ALineLightsUpUnderThePointerAndIsChosenByAPress) {
    LaunchOn(3, 1);
    // The second task is marked as done without being played, which puts a finished line into the
    // list.
    Net().tasklistDataCS->task_complete_list.Add(2);
    Tap("BtnTask");
    Node& line = *Ref(Find("Done"))->GetParent();
    for (const PointerEvent::Kind kind : {PointerEvent::Enter, PointerEvent::Exit}) {
        Pointers::Send(&line, {.kind = kind});
        EXPECT_EQ(Sees("HightLight_Image"), kind == PointerEvent::Enter);
        if (kind == PointerEvent::Enter) Picture("task-hover");
    }
    Pointers::Send(&line, {.kind = PointerEvent::Click});
    EXPECT_EQ(TextOf("TaskName"), TaskSys::GetResTaskData(2)->name());
}

TEST_F(Tasks, ATaskThatTakesItemsNeedsThemAll) {
    LaunchOn(3, 1);
    const Rec<ResTaskData> row = TaskSys::GetResTaskData(1);
    // The first task now asks for 5 scales. The old conditions are kept and written back at the
    // end, since the row is shared with the other tests.
    const auto shipped = std::exchange(row->conditionData, {{int(TaskType::E_Require), 5, {scale, 0, true}}});
    Net().SetTaskProgress(Net().GetTaskCS(1), 1);
    Net().AddItemOne(scale, 4);
    Tap("BtnTask");
    EXPECT_TRUE(Sees("RequestContent") && !Sees("TaskReqContent_Text"));
    Picture("task-items");
    // With 4 of 5 scales nothing may happen: the task stays held and no scale is taken.
    TaskSys::CompleteTask(1, true);
    EXPECT_EQ(Net().GetMainTaskId(), 1u);
    EXPECT_EQ(Net().GetItemNum(scale), 4);

    // Now there are 6. Completing takes 5, leaves 1 and moves on to the second task.
    Net().AddItemOne(scale, 2);
    EXPECT_TRUE(TaskSys::IsTaskComplete(1));
    TaskSys::CompleteTask(1, true);
    EXPECT_EQ(Net().GetMainTaskId(), 2u);
    EXPECT_EQ(Net().GetItemNum(scale), 1);
    row->conditionData = shipped;
}

TEST_F(Tasks, ThePageAndThePeopleJudgeSomeKindsDifferently) {
    LaunchOn(3, 1);
    // None of these tasks has any progress. For the page, kind 1 passes unless somebody is named
    // to end it, while kind 6 passes even then. The people accept only kind 12 of those listed.
    const struct {
        int type;
        std::uint32_t endPerson;
        bool onPage, forPeople;
    } cases[] = {
        {1, 0, true, false}, {1, 7, false, false}, {6, 7, true, false}, {9, 0, false, false}, {12, 0, true, true}};
    for (const auto& one : cases) {
        // A copy of the row is changed, so the table itself stays as it is.
        ResTaskData row = *TaskSys::GetResTaskData(1);
        row.data.end_npc_id = one.endPerson;
        SGTaskCS task;
        task.progress.Add(Rec<SGTaskProgressCS>::Make(SGTaskProgressCS{.count = 1, .type = std::uint32_t(one.type)}));
        EXPECT_EQ(TaskConditions::AreMetOnPage(task, row), one.onPage) << one.type;
        EXPECT_EQ(TaskConditions::AreMet(task), one.forPeople) << one.type;
    }
}

TEST_F(Tasks, OnlyWhoEndsTheHeldTaskSpeaksOfItAndWithoutAnOpeningWordOnlyWhenItIsDone) {
    LaunchOn(3, 1);
    constexpr std::uint32_t person = 7;
    ResTaskData::Row& row = TaskSys::GetResTaskData(1)->data;
    const ResTaskData::Row shipped = row;
    row.end_npc_id = person;
    // With opening words the person speaks even while the task is unfinished. Once they are set to
    // 0, he does so only after the conditions below are filled.
    row.begin_dialog_id = 2001;
    EXPECT_TRUE(TaskSys::TryTaskNpc(person));
    EXPECT_FALSE(TaskSys::TryTaskNpc(person + 1));
    row.begin_dialog_id = 0;
    EXPECT_FALSE(TaskSys::TryTaskNpc(person));
    for (const auto& condition : Net().GetTaskCS(1)->progress)
        TaskSys::TryAddTaskProgress(condition->id, condition->count);
    EXPECT_TRUE(TaskSys::TryTaskNpc(person));
    row = shipped;
}

TEST_F(Tasks, TheSignFloatsOverWhoIsPlacedAndGoesWhenHeIsNot) {
    LaunchOn(3, 1);
    const auto& placed = SceneLoader::Layout()->mapDataDic;
    // The person is picked from what the current map has placed, so the test depends on no fixed
    // number.
    const std::uint32_t id = (*std::ranges::find_if(placed, [](auto& one) { return one->plantId != 0; }))->plantId;
    TaskSys::Instance()->SetDialogTip(id);
    const Node* sign = SceneLoader::Instance()->GetNode().Find("task");
    ASSERT_TRUE(sign);
    EXPECT_NEAR(sign->GetPosition().y, SceneLoader::Layout()->GetPlantById(id)->GetNode().GetPosition().y + 2, 0.01);
    TaskSys::Instance()->SetDialogTip(0);
    EXPECT_FALSE(SceneLoader::Instance()->GetNode().Find("task"));
}

TEST_F(Tasks, TheDaysTasksOpenBoxesAchievementsPayAndMidnightRenewsTheDay) {
    LaunchOn(3);
    Net().ReportProgress(AchieveEnum::E_KillMonster, 60000);
    RunFrames(2);
    EXPECT_TRUE(Sees("AchieveRed"));
    Pictures("goals-day", [this] { Tap("BtnAchieve"); });
    EXPECT_EQ(AchieveSys::GetOpenGoals(true)[0]->data.need_num, 100) << "the furthest comes first";
    // Claiming a day's task adds score and opens no popup, which is why TapPays must be false
    // here. The counter ends the loop if a button never goes away.
    for (int left = 20; Sees("BtnGet") && left > 0; --left) EXPECT_FALSE(TapPays("BtnGet"));
    const int score = int(Net().GetDailyScore());
    EXPECT_GE(score, 30);
    EXPECT_EQ(TextOf("TotalNum"), ToText(score));
    EXPECT_TRUE(Sees("ButtonDay/Red"));
    Picture("goals-box");
    FakeAnalytics analytics;
    // There is a box for every 20 points, rounded down: a score of 30 opens one and 45 would open
    // two.
    EXPECT_EQ(ClaimAll({"OpenTweenImage"}), score / 20);
    EXPECT_EQ(std::ranges::count(analytics.Take(), "达成20成就 Flag=1"), 1);
    EXPECT_FALSE(Sees("ButtonDay/Red"));

    Net().ReportProgress(AchieveEnum::E_OpenAlienBoxNum, 20);
    Tap("ButtonTask");
    Picture("goals-all");
    const Rec<ResAchieveData> first = AchieveSys::GetOpenGoals(false)[0];
    const std::int64_t before = Net().GetNum(first->rewards.id);
    // Cleared so that the tip found below can only come from this one press.
    tips.clear();
    Tap("BtnGet");
    EXPECT_EQ(Net().GetNum(first->rewards.id) - before, first->rewards.count);
    EXPECT_THAT(tips, testing::Contains(testing::EndsWith(Format("×{0}", first->rewards.count))));
    EXPECT_EQ(analytics.Take(), FakeAnalytics::Reports{first->desc()});
    for (int left = 60; Sees("BtnGet") && left > 0; --left) Tap("BtnGet");
    RunFrames(2);
    EXPECT_FALSE(AchieveSys::RedPoint());

    Tap("ButtonDay");
    // The page stays open on the day's tab while midnight passes, so it has to show the new day's
    // zero without being opened again.
    Sleep(day);
    EXPECT_EQ(TextOf("TotalNum"), "0");
    EXPECT_FALSE(Sees("OpenImage"));
}
}  // namespace
