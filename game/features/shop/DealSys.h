#pragma once
// The travelling merchant, met in the town and on the road. Her goods come in packs and are paid with other goods.
#include "game/core/resources/PageSys.h"
#include "views/uishop/UIDealPage.h"

class DealSys : public PageSys<DealSys, UIDealPageView> {
public:
    static void Describe(Class<DealSys>& c);
    static void OpenDealWin() { CGameRoot::OverlapState(SystemEnum::Deal); }

protected:
    void SysInit() override;
    void BindFunc() override;

private:
    Scope lifetime;
};
