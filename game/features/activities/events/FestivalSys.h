/*
 * Joins the festival's row of DayEvent to a page. The panel member fills the page while it is
 * open; RedPoint asks the row directly and needs no page.
 */
#pragma once
// The page of the festival, whose dates are in the tables.
#include "game/core/resources/PageSys.h"
#include "game/features/activities/events/DayEvent.h"

class UIFestivalView;

class FestivalSys : public OverlapPageSys<FestivalSys, UIFestivalView> {
public:
    FestivalSys();
    ~FestivalSys() override;
    static void Describe(Class<FestivalSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::Festival); }
    static bool RedPoint() { return DayEvent::festival.QuickRed(); }

protected:
    void BindFunc() override;
    void Draw() override;

private:
    DayEventPanel panel{DayEvent::festival};
};
