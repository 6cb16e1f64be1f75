#pragma once
// An event of days, each with a few goals (terms) whose rewards add to a score that opens five boxes. The festival and
// the newcomer's event are two rows of what differs, and share these rules and one panel.
#include "game/features/activities/Goals.h"
#include "game/features/common/TabSet.h"

class CNetSys;
class UIDayEventView;
struct ResTermData;
struct SGDayOneCS;
struct SGTermOneCS;

struct DayEvent {
    static const DayEvent festival, newbie;
    static constexpr int mostDays = 15;  // as many as there are tabs

    struct Term {
        Rec<ResTermData> row;
        Rec<SGTermOneCS> stored;
        GoalState state;
    };
    bool QuickRed() const;  // is asked at every step
    bool DayRed(int day) const;
    List<Term> GetTerms(int day) const;  // days count from 0; what can be claimed comes first, what was claimed last
    ScoreBoxes GetBoxes() const;

    TabType firstTab;
    std::uint32_t rewardRow;  // of the boxes
    bool termsLightDotAfterEnd;
    const List<Rec<SGDayOneCS>>& (CNetSys::*days)() const;
    int (CNetSys::*whichDay)() const;
    int (CNetSys::*score)() const;
    const List<int>& (CNetSys::*takenBoxes)() const;
    void (CNetSys::*takeTerm)(std::uint32_t termId);
    void (CNetSys::*takeBox)(int box);
};

// The score boxes, the tabs of the days and the terms of the chosen day. A member of the event's system.
class DayEventPanel {
public:
    explicit DayEventPanel(const DayEvent& event);
    ~DayEventPanel();
    void Open(Scope& scope, Ref<UIDayEventView> view);  // on the first day; it follows the event until the scope ends

private:
    void BindTabs(Scope& scope);
    void UpdatePanel(int day);

    const DayEvent& event;
    Ref<UIDayEventView> view;
    TabSet tabs;
    int shownDay = -1;
};
