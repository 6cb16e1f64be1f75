#pragma once
// The navigation bar. The root never switches to it: it comes with each of the six main pages, marks that page's tab,
// and leaves with it.
#include "game/core/resources/PageSys.h"
#include "views/uimainpage/UIMainGamePage.h"

class MainGamePageSys : public PageSys<MainGamePageSys, UIMainGamePageView> {
public:
    static void Describe(Class<MainGamePageSys>& c);
    void StateEnter();
    void StateLeave() { _SysLeave(); }

protected:
    void SysInit() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;

private:
    void ShowRedDots();
    void OfferGuideSteps();

    bool hasNewPiece = false;  // as of this second
};
