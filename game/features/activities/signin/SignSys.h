#pragma once
// The window of the monthly sign-in: thirty days and four milestones. Its rules are SignCalendar.
#include "game/core/resources/PageSys.h"

class UISignPageView;

class SignSys : public OverlapPageSys<SignSys, UISignPageView> {
public:
    SignSys();
    ~SignSys() override;
    static void Describe(Class<SignSys>& c);

    static void OpenSignSys() { CGameRoot::OverlapState(SystemEnum::Sign); }
    static bool SignRed() { return Instance() && Instance()->red; }  // as of the last update
    void UpdateRedPoint();

protected:
    void SysInit() override { UpdateRedPoint(); }
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    int shownDays = 0;  // that had begun when it was drawn
    bool red = false;
};
