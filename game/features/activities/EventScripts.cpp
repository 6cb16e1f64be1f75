// What scripts and pages see of events, tasks and the notice board.
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Rewards.h"
#include "game/core/tables/Stories.h"
#include "game/features/activities/ActivitySys.h"
#include "game/features/activities/PartySys.h"
#include "game/features/activities/events/Activity7DaySys.h"
#include "game/features/activities/events/ActivityRedRainSys.h"
#include "game/features/activities/events/FastRewardSys.h"
#include "game/features/activities/events/FestivalSys.h"
#include "game/features/activities/events/NewbieSys.h"
#include "game/features/activities/events/TurnTableSys.h"
#include "game/features/activities/tasks/AchieveSys.h"
#include "game/features/activities/tasks/TaskSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/activities/YearMonster.h"

// These numbers are what the names stand for on the script side, so renumbering the enum means
// changing this list as well.
DESCRIBED_ENUM(ActivityType, {{"None", 0}, {"GiftActivity", 1}, {"SwapActivity", 2}});
// The numbers repeat those of the enum in PartySys.h and have to change together with them.
DESCRIBED_ENUM(PartyType, {{"NewerParty", 0}, {"HotParty", 1}, {"RechargeParty", 2}});

namespace {
// Days count from 0; a tab is a TabType.
template <const DayEvent& event, class Sys>
void DescribeDays(Class<Sys>& c) {
    // Scripts get the GoalState as a number that also sorts: an unclaimed goal at 3 of 5 gives 1,
    // at 5 of 5 gives 2, and a taken one gives 0 whatever was reached. Sorted downwards, claimable
    // goals come first.
    c.function("Priority", &StateOfGoal);
    // The event is a template argument because the lambdas here are turned into plain function
    // pointers by the +, and those cannot capture anything. whichDay points to a method of Net();
    // when it returns 2, days 0, 1 and 2 are unlocked and day 3 is not.
    c.function(
        "DayUnLock", +[](int day) { return day <= (Net().*event.whichDay)(); });
    // The first tab gives 0 and the one after it 1. The range is not checked, so a tab of another
    // event gives a negative or too large day; TabFilter tells which tabs belong here.
    c.function(
        "GetDayIndex", +[](int tab) { return tab - int(event.firstTab); });
    // The tabs of an event must follow each other without gaps, since the range is the first tab
    // and the mostDays - 1 after it.
    c.function(
        "TabFilter",
        +[](int tab) { return tab >= int(event.firstTab) && tab < int(event.firstTab) + DayEvent::mostDays; });
    // The boxes are fetched anew at each call, so the answer follows the current score and claims.
    c.function(
        "ProcessRed", +[] { return event.GetBoxes().HasClaimable(); });
    c.function(
        "DaysRed", +[] {
            // Days that are still locked are asked too, so it is up to DayRed to answer for them.
            // The first red day ends the search.
            for (int day = 0; day < DayEvent::mostDays; ++day)
                if (event.DayRed(day)) return true;
            return false;
        });
}
}  // namespace

void ActivityGiftData::Describe(Class<ActivityGiftData>& c) {
    // Scripts can build one from the record of a single gift activity.
    c.constructor<Rec<SGActivityGiftOneCS>>()
        .field("version", &ActivityGiftData::version)
        .field("awards", &ActivityGiftData::awards)
        .field("data", &ActivityGiftData::data)
        .method("UpdateData", &ActivityGiftData::UpdateData)
        .method("CheckRedNode", &ActivityGiftData::CheckRedNode);
}
DESCRIBED(ActivityGiftData);

void ActivitySwapData::Describe(Class<ActivitySwapData>& c) {
    // The version goes by swap_version here, while the gift data calls it version; scripts that
    // handle both kinds can read it from ActivityData instead.
    c.constructor<Rec<SGActivitySwapOneCS>>()
        .field("swap_version", &ActivitySwapData::swap_version)
        .field("awards", &ActivitySwapData::awards)
        .method("CheckRedNode", &ActivitySwapData::CheckRedNode);
}
DESCRIBED(ActivitySwapData);

void ActivityData::Describe(Class<ActivityData>& c) {
    // No constructor is described, so scripts are given no way here to build one. The members
    // under readOnly include functions, as PartySys calls redNode() and LastDate(); they are
    // registered as values to read and not as methods.
    c.field("activityType", &ActivityData::activityType)
        .field("giftData", &ActivityData::giftData)
        .field("swapData", &ActivityData::swapData)
        .readOnly("version", &ActivityData::version)
        .readOnly("redNode", &ActivityData::redNode)
        .readOnly("menu_icon", &ActivityData::menu_icon)
        .readOnly("menu_txt", &ActivityData::menu_txt)
        .readOnly("activity_bg", &ActivityData::activity_bg)
        .readOnly("msg_id", &ActivityData::msg_id)
        .readOnly("dateMsg", &ActivityData::dateMsg)
        .readOnly("LastDate", &ActivityData::LastDate)
        .readOnly("InActivity", &ActivityData::InActivity);
}
DESCRIBED(ActivityData);

void ActivitySys::Describe(Class<ActivitySys>& c) {
    // In these descriptions function takes static functions and lambdas that need no object, while
    // method takes members that are called on one. The last three entries belong to YearMonster,
    // yet scripts find them under ActivitySys, so moving them would break the calls.
    c.base<CGameSystem>()
        .field("TodayTotalCostDiamond", &ActivitySys::TodayTotalCostDiamond)
        .function("OpenSys", &OpenSys)
        .function("GetActivityData", &GetActivityData)
        .function("GetActivityIsOpen", &GetActivityIsOpen)
        .function("ActivityRed", &ActivityRed)
        .function("NewDayCome", &NewDayCome)
        .function("CheckGiftActivityInData", &CheckGiftActivityInData)
        .function("CheckSwapActivityInData", &CheckSwapActivityInData)
        .function("IsyearOpen", &YearMonster::IsyearOpen)
        .function("IsyearMap", &YearMonster::IsyearMap)
        .function("RefreshYear", &YearMonster::RefreshYear);
}
DESCRIBED(ActivitySys);

void PartySys::Describe(Class<PartySys>& c) {
    // Both dot functions are static and answer false as long as there is no instance or the goals
    // are locked, so scripts may ask at any time.
    c.base<CGameSystem>()
        .function("OpenSys", &OpenSys)
        .function("RedNewNode", &RedNewNode)
        .function("RedHotNode", &RedHotNode);
}
DESCRIBED(PartySys);

void Activity7DaySys::Describe(Class<Activity7DaySys>& c) {
    // GetReward is wrapped because scripts know a row by its id and not by its record. An id
    // without a row arrives as null, and GetReward then returns without paying or marking the day.
    c.base<CGameSystem>()
        .function("OpenSys", &OpenSys)
        .function("CheckOpen", &CheckOpen)
        .function("CheckRedpoint", &CheckRedpoint)
        .function(
            "GetReward", +[](int day, std::uint32_t rowId) { GetReward(day, GetRecordById<ResRewardData>(rowId)); })
        .method("UpdateGroup", &Activity7DaySys::UpdateGroup);
}
DESCRIBED(Activity7DaySys);

void RedBagCtrl::Describe(Class<RedBagCtrl>& c) {
    // The base is Component and not CGameSystem, so this is a part of a node. Its values are plain
    // fields, which scripts can write as well as read.
    c.base<Component>()
        .field("speedY", &RedBagCtrl::speedY)
        .field("speedX", &RedBagCtrl::speedX)
        .field("endPosY", &RedBagCtrl::endPosY)
        .field("fallDown", &RedBagCtrl::fallDown)
        .method("SetArguments", &RedBagCtrl::SetArguments);
}
DESCRIBED(RedBagCtrl);

void ActivityRedRainSys::Describe(Class<ActivityRedRainSys>& c) {
    // Opening, closing and asking need no object; PopRedpackage, GameOver and the count belong to
    // an instance.
    c.base<CGameSystem>()
        .field("PickRedCount", &ActivityRedRainSys::PickRedCount)
        .function("IsredrainOpen", &IsredrainOpen)
        .function("OpenSys", &OpenSys)
        .function("CloseSys", &CloseSys)
        .method("PopRedpackage", &ActivityRedRainSys::PopRedpackage)
        .method("GameOver", &ActivityRedRainSys::GameOver);
}
DESCRIBED(ActivityRedRainSys);

void FastRewardSys::Describe(Class<FastRewardSys>& c) {
    // UpdatePanel needs the instance, OpenSys does not.
    c.base<CGameSystem>().function("OpenSys", &OpenSys).method("UpdatePanel", &FastRewardSys::UpdatePanel);
}
DESCRIBED(FastRewardSys);

void TurnTableSys::Describe(Class<TurnTableSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSys", &OpenSys)
        .function("RedNode", &RedNode)
        .method("RefreshPanel", &TurnTableSys::RefreshPanel);
}
DESCRIBED(TurnTableSys);

void FestivalSys::Describe(Class<FestivalSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("RedPoint", &RedPoint);
    // Adds the day functions bound to the festival. NewbieSys gets the same names for its own
    // event, so a change in DescribeDays reaches the scripts of both.
    DescribeDays<DayEvent::festival>(c);
}
DESCRIBED(FestivalSys);

void NewbieSys::Describe(Class<NewbieSys>& c) {
    c.base<CGameSystem>().function("OpenSys", &OpenSys).function("RedPoint", &RedPoint);
    // The same set of day functions, here with the tabs, days and boxes of the newbie event.
    DescribeDays<DayEvent::newbie>(c);
}
DESCRIBED(NewbieSys);

void AchieveSys::Describe(Class<AchieveSys>& c) {
    // UpdatePanel redraws through an instance, while the other entries are static and can be
    // called without the page.
    c.base<CGameSystem>()
        .function("OpenAchieveSys", &OpenAchieveSys)
        .function("GetAchieveData", &GetAchieveData)
        .function("RedPoint", &RedPoint)
        .method("UpdatePanel", &AchieveSys::UpdatePanel);
}
DESCRIBED(AchieveSys);

void TaskSys::Describe(Class<TaskSys>& c) {
    // Most entries pass straight through to static functions. GuideStep1002 has its body here and
    // closes the task page. SelectedIndex is a property, so an assignment from a script runs
    // SetSelectedIndex instead of writing a field.
    c.base<CGameSystem>()
        .function("OpenOrCloseTask", &OpenOrCloseTask)
        .function("AddTask", &AddTask)
        .function("TryAddTaskProgress", &TryAddTaskProgress)
        .function(
            "OnNotifyAddItem",
            +[](Rec<GameNotify> item) {
                // The count comes as a float and loses its fraction: 2.7 adds 2. Anything below 1
                // is dropped first, which skips empty progress and keeps negative numbers away
                // from the unsigned cast.
                if (item && item->floatContent >= 1)
                    TryAddTaskProgress(std::uint32_t(item->intContent), std::uint32_t(item->floatContent));
            })
        .function(
            "GuideStep1002", +[] { CGameRoot::CloseOverlapState(SystemEnum::Task); })
        .function("CompleteTask", &CompleteTask)
        .function("IsTaskComplete", &IsTaskComplete)
        .function("IsTaskEmpty", &IsTaskEmpty)
        .function("IsTaskNpc", &IsTaskNpc)
        .function("TryTaskNpc", &TryTaskNpc)
        .function("GetTaskBeginDialogId", &GetTaskBeginDialogId)
        .function("GetTaskEndDialogId", &GetTaskEndDialogId)
        .method("SetDialogTip", &TaskSys::SetDialogTip)
        .method("HideDialogTip", &TaskSys::HideDialogTip)
        .method("RefreshUI", &TaskSys::RefreshUI)
        .property("SelectedIndex", &TaskSys::GetSelectedIndex, &TaskSys::SetSelectedIndex);
}
DESCRIBED(TaskSys);
