#pragma once
// The lucky wheel: a ticket a spin, and the prize comes through the reward preview. A spin belongs to the system and
// goes on when the page is closed; a prize that is paid for waits until it is taken, also over a restart.
#include "game/core/resources/PageSys.h"
#include "game/core/types/SGReward.h"

class UITurnTablePageView;

// One field of the wheel.
struct TurnTableData {
    int index = 0;                   // its row
    int minRate = 0, maxRate = 0;    // the drawn numbers that win it, both included
    int minAngel = 0, maxAngel = 0;  // degrees at which the wheel may stop, the second excluded
    SGReward prize;
};

class TurnTableSys : public PageSys<TurnTableSys, UITurnTablePageView> {
public:
    TurnTableSys();
    ~TurnTableSys() override;
    static void Describe(Class<TurnTableSys>& c);

    static void OpenSys() { CGameRoot::OverlapState(SystemEnum::ActivityTurnTable); }
    static bool RedNode() { return Instance() && Instance()->hasTicket; }  // false until the bag first changes
    static bool HasWaitingPrize() { return Instance() && Instance()->waitingPrize; }
    void RefreshPanel();

protected:
    void SysInit() override;
    void BindFunc() override;
    void Draw() override { RefreshPanel(); }
    void SysUpdate() override;

private:
    void InitData();
    void Spin();
    Routine StartTurnTable(TurnTableData field);
    void KeepPrize(const TurnTableData* field);  // null once it is taken
    void OfferPrize();

    List<TurnTableData> tablist;
    bool hasTicket = false, spinning = false;
    Rec<SGReward> waitingPrize;
    Scope lifeScope;
};
