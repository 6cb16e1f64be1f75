#pragma once
// Seven gifts for a new player, one a day. A missed one costs a video, until his fifteenth day is over.
#include "game/core/resources/PageSys.h"

class UI7DayPageView;
struct ResRewardData;

class Activity7DaySys : public PageSys<Activity7DaySys, UI7DayPageView> {
public:
    Activity7DaySys();
    ~Activity7DaySys() override;
    static void Describe(Class<Activity7DaySys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::Activity7Days); }
    static bool CheckOpen();
    static bool CheckRedpoint();                             // also while only missed days are left
    static std::string GetTimeLeft();                        // until the last day on which a gift can be had
    static void GetReward(int day, Rec<ResRewardData> tab);  // nothing for a day that is claimed
    void UpdateGroup();

protected:
    void BindFunc() override;
    void Draw() override { UpdateGroup(); }
    void SysUpdateOne() override;

private:
    int shownDay = 0;
};
