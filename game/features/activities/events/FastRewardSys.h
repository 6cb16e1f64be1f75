#pragma once
// An hour's coins and experience of the best offline map, at once: a few times a day for diamonds, and half as much
// again for a video.
#include "game/core/resources/PageSys.h"

class UIFastRewardPageView;
struct SGKeyValue;

class FastRewardSys : public PageSys<FastRewardSys, UIFastRewardPageView> {
public:
    FastRewardSys();
    ~FastRewardSys() override;
    static void Describe(Class<FastRewardSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::ActivityFastReward); }
    void UpdatePanel();

protected:
    void BindFunc() override;
    void Draw() override { UpdatePanel(); }
    void SysUpdateOne() override { ShowTakesLeft(); }

private:
    void ShowTakesLeft();
    void Buy();
    void WatchVideo();

    List<Rec<SGKeyValue>> coins, adcoins;  // what the page shows is what is paid; empty without a map
};
