#pragma once
// The market: diamonds, packs and lamp cards. The authority grants each at once; no payment is asked for, and the
// prices only count towards the two RechargeTotals.
#include "game/core/resources/PageSys.h"
#include "game/features/common/TabSet.h"
#include "game/player/shop/Market.h"
#include "views/uirecharge/UIRecharge.h"

class RechargeSys : public OverlapPageSys<RechargeSys, UIRechargeView> {
public:
    static void Describe(Class<RechargeSys>& c);
    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::Recharge); }
    static bool RedPoint() { return RechargeTotal::AnyHasStepToTake(); }

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override { tabs.Open(TabType::BuyDiamond); }

private:
    TabSet tabs;
};
