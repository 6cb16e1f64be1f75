#pragma once
// The town's shop. Open or closed, it keeps the hours: new goods, the year monster's maps and the hosting allowances.
#include "game/core/resources/PageSys.h"

#include "views/uishop/UIShop.h"

class ShopSys : public PageSys<ShopSys, UIShopView> {
public:
    static void Describe(Class<ShopSys>& c);
    static void OpenShopPanel() { CGameRoot::OverlapState(SystemEnum::Shop); }
    static void OnTimeOneHour(int hour);

protected:
    void SysInit() override;
    void BindFunc() override;

private:
    Scope lifetime;
};
