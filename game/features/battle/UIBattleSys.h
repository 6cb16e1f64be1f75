#pragma once
// The battle screen: the current page while a map is played, and the way to most others. It shows the fight
// (BattleCourse) and passes presses on; what it shows is drawn by the panels in screen/.
#include <memory>

#include "game/core/resources/PageSys.h"
#include "views/uibattle/UIBattle.h"

class UIBattleSys : public PageSys<UIBattleSys, UIBattleView> {
public:
    static void Describe(Class<UIBattleSys>& c);
    UIBattleSys();
    ~UIBattleSys() override;

    static void SetmapFog(bool on);       // off: the world is not drawn, also where no page covers it
    void OpenOrCloseBtnPanel(bool open);  // the fold-out column; nothing while the screen is left
    static bool IsAutoBoss();             // a choice that is kept for scripts
    static void SetAutoBoss(bool on);

protected:
    void SysInit() override;
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdate() override;
    void SysUpdateOne() override;
    void SysLeave() override;

private:
    struct Panels;
    void EnterMap();
    void UpdateAdBuff();

    // Buttons (UIBattleSysButtons.cpp).
    void BindCameraDrag();
    void UpdateAutoUI();  // shows those that are unlocked and not folded away
    void ShowRedDots();
    void OfferGuideSteps();
    void HideSkillDesc();

    std::unique_ptr<Panels> panels;  // while it is entered
    Scope guideScope;                // the steps whose buttons this map shows
    bool IsEntered = false;          // since the game started
};
