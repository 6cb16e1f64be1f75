#pragma once
// The page of the day's free rewards, on six tabs. Their rules are the classes beside this one and run while the page
// is closed; each group of tabs is drawn by a source of its own.
#include "game/core/resources/PageSys.h"
#include "game/features/activities/welfare/DayWelfare.h"
#include "game/features/activities/welfare/FreeBoxes.h"
#include "game/features/activities/welfare/WelfareGoals.h"
#include "game/features/common/TabSet.h"

class UIWelfarePageView;
class WelfareTradeView;
struct MaterialTrade;

class WelfareSys : public PageSys<WelfareSys, UIWelfarePageView> {
public:
    WelfareSys();
    ~WelfareSys() override;
    static void Describe(Class<WelfareSys>& c);

    static bool RedPoint();  // asked at every step: it walks no bag and allocates nothing
    static void NewDayCome();
    static void AddWheelTickets();  // when the diamond days begin after today's rewards were listed

protected:
    void SysInit() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;

private:
    void RefreshTab(TabType type);  // if it is the one shown
    void LookForMaterials();

    // WelfareSysTimed.cpp. What time and videos change is shown anew at every step.
    void BindDayWelfare();
    void UpdateDayWelfarePanel();
    void ShowDayWelfareStates();
    void BindFreeBoxes();
    void UpdateFreeBoxPanel();

    // WelfareSysGoals.cpp
    void BindGoals();
    void UpdateOnlineRewardPanel();
    void UpdateAdWelfarePanel();

    // WelfareSysTrade.cpp
    void BindTrade(const MaterialTrade& trade, WelfareTradeView& panel);
    static void ShowTrade(const MaterialTrade& trade, WelfareTradeView& panel);

    DayWelfare day;
    FreeBoxes boxes;
    WelfareGoals goals;
    bool MaterialRedNode = false, OldMaterialRedNode = false;  // as of the last change of the bag
    TabSet tabs;
    Scope wholeRun;
};
