#pragma once
// The developer page: grants money, experience and items. Only scripts open it.
#include "game/core/resources/PageSys.h"

class UIGMPageView;

class GMSys : public OverlapPageSys<GMSys, UIGMPageView> {
public:
    GMSys();
    ~GMSys() override;
    static void Describe(Class<GMSys>& c);

protected:
    void BindFunc() override;

private:
    void GrantItem();
};
