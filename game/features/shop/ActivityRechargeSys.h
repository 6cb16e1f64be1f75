#pragma once
// The steps of thanks for what was bought at the market (RechargeTotal), and the way to the market itself.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/player/shop/Market.h"
#include "views/uiactivityrecharge/UIActivityRecharge.h"

class ActivityRechargeSys : public OverlapPageSys<ActivityRechargeSys, UIActivityRechargeView> {
public:
    static void Describe(Class<ActivityRechargeSys>& c);
    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::ActivityRecharge); }
    static bool RedPoint() { return RechargeTotal::AnyHasStepToTake(); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    void DrawSteps(const RechargeTotal& total);
    TabSet tabs;
};
