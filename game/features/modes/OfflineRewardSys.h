#pragma once
// The page that pays for the time away. What it pays is worked out by OfflineRewards; this page keeps the package that
// it shows, so that exactly this one is taken, once in an opening.
#include "game/core/resources/PageSys.h"
#include "game/core/types/SGReward.h"

class UIOfflineRewardView;
struct MapEccectItem;

class OfflineRewardSys : public OverlapPageSys<OfflineRewardSys, UIOfflineRewardView> {
public:
    OfflineRewardSys();
    ~OfflineRewardSys() override;
    static void Describe(Class<OfflineRewardSys>& c);
    static void OpenOfflineSys(bool withMapList);  // true goes on to the list of maps, to show a new record
    void TakeRewards();

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    void UpdatePanel();
    void FollowClock();
    void Take(bool withBonus);
    void DrawMap(const MapEccectItem& map);
    void DrawTime();
    void RaiseLimit();
    void TakeWithBonus();
    Routine OpenMapListSoon();

    List<SGReward> package;
    int shownMinutes = 0;     // away, when the package was drawn
    bool takeReward = false;  // in this opening
};
