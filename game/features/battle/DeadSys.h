#pragma once
// The hero has fallen: he stands up for a coin, diamonds or a video, or gives up. What either does is the caller's;
// how often and at what price is the fight's (Revives). Closed from outside, the page counts as giving up.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIDeadPage.h"

class DeadSys : public OverlapPageSys<DeadSys, UIDeadPageView> {
public:
    static void Describe(Class<DeadSys>& c);
    using ConfirmWindowCallback = std::function<void()>;

    // At most one of the two runs, once. After so many seconds he gives up by himself; 0 is no count-down.
    static void OpenByHeroDie(ConfirmWindowCallback giveUp, ConfirmWindowCallback revive, int seconds);
    void Reset();  // closes the page without either

protected:
    void SysInit() override;
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;
    void SysLeave() override;

private:
    void DrawPrice();
    void GiveUp();
    void WatchVideo();
    void PayForRevive();
    void Revive();
    Routine DecideForHosting();
    Routine ShowAfterFall();

    ConfirmWindowCallback GiveUpCallBack, ReviveCallBack;
    int mLeftTime = 10;
    double beginTime = 0;  // unscaled time at which the count-down ends
    Routine showing, decision;
};
