#pragma once
// The page of the event that runs from a new player's first day to his sixteenth.
#include "game/core/resources/PageSys.h"
#include "game/features/activities/events/DayEvent.h"

class UINewbieView;

class NewbieSys : public OverlapPageSys<NewbieSys, UINewbieView> {
public:
    NewbieSys();
    ~NewbieSys() override;
    static void Describe(Class<NewbieSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::Newbie); }
    static bool RedPoint() { return DayEvent::newbie.QuickRed(); }

protected:
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    DayEventPanel panel{DayEvent::newbie};
};
