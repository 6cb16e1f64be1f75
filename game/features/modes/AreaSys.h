#pragma once
// The places that are entered for a ticket. Each is a system of its own, and all show the same page.
#include "game/core/resources/PageSys.h"

class UIAreaPageView;

// Fills and binds the page for one place; it lasts while that is open.
class AreaPanel;

template <class Self, SystemEnum id>
class AreaSys : public PageSys<Self, UIAreaPageView> {
public:
    AreaSys();
    ~AreaSys() override;

protected:
    static void Open() { CGameRoot::SwitchOverLapState(id); }
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    std::unique_ptr<AreaPanel> panel;
};

class DremwickAreaSys : public AreaSys<DremwickAreaSys, SystemEnum::DremwickArea> {  // the Lost Ruins
public:
    DremwickAreaSys();
    ~DremwickAreaSys() override;
    static void Describe(Class<DremwickAreaSys>& c);
    static void OpenDremwickArea() { Open(); }
};

class SkarnowAreaSys : public AreaSys<SkarnowAreaSys, SystemEnum::SkarnowArea> {  // the Tower of the Lost
public:
    SkarnowAreaSys();
    ~SkarnowAreaSys() override;
    static void Describe(Class<SkarnowAreaSys>& c);
    static void OpenSkarnowArea() { Open(); }
};

class GodAreaSys : public AreaSys<GodAreaSys, SystemEnum::GodArea> {  // the Gods' Monument
public:
    GodAreaSys();
    ~GodAreaSys() override;
    static void Describe(Class<GodAreaSys>& c);
    static void OpenArea() { Open(); }
};

class AncientTreeSys : public AreaSys<AncientTreeSys, SystemEnum::AncientTree> {
public:
    AncientTreeSys();
    ~AncientTreeSys() override;
    static void Describe(Class<AncientTreeSys>& c);
    static void OpenAncientTree() { Open(); }
};
