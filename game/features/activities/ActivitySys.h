#pragma once
// The page of the gift and exchange activities, one at a time with a strip of tabs to the others. Open or not, it keeps
// the list of those that run, and starts the red-packet rain on the hour.
#include "game/core/resources/PageSys.h"
#include "game/features/activities/ActivityData.h"
#include "game/features/common/TabSet.h"

class UIActivityPageView;

class ActivitySys : public PageSys<ActivitySys, UIActivityPageView> {
public:
    ActivitySys();
    ~ActivitySys() override;
    static void Describe(Class<ActivitySys>& c);

    static void OpenSys(ActivityType type, std::uint32_t version);    // closes again when that one does not run
    static Rec<ActivityData> GetActivityData(std::uint32_t version);  // none unless it runs
    static bool GetActivityIsOpen(std::uint32_t version);
    static bool ActivityRed();
    static void NewDayCome();
    static bool CheckGiftActivityInData(Rec<ActivityGiftData> gifts) { return gifts && gifts->IsRunning(); }
    static bool CheckSwapActivityInData(Rec<ActivitySwapData> exchanges) { return exchanges && exchanges->IsRunning(); }

    std::int64_t TodayTotalCostDiamond = 0;  // kept for scripts

protected:
    void SysInit() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    Routine FollowSchedule();
    void InitCachedData();
    void HandleRefreshPanel();
    void UpdatePanel(bool backToStart);
    void CreateMenu();
    void Choose(const ActivityData& activity);

    List<Rec<ActivityData>> m_cacheActivitys;  // gifts first
    Rec<ActivityData> m_cachedDt;              // on show
    ActivityType currentActivityType = ActivityType::None;
    std::uint32_t currentActivityVersion = 0;
    TabSet menu;
    Scope menuScope, lifeScope;
};
