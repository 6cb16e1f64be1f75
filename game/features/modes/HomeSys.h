#pragma once
// The picture of the places beside the road, from which the play modes are reached.
#include "game/core/resources/PageSys.h"

class UIHomeView;

class HomeSys : public PageSys<HomeSys, UIHomeView> {
public:
    HomeSys();
    ~HomeSys() override;
    static void Describe(Class<HomeSys>& c);
    static void OpenHome() { CGameRoot::SwitchStateSington(SystemEnum::Home); }

protected:
    void BindFunc() override;
};
