#pragma once
// The battle screen: what the hero owns, and the way to every other page.
#include "game/core/resources/PageSys.h"
#include "views/uibattle/UIBattle.h"

class UIBattleSys : public PageSys<UIBattleSys, UIBattleView> {
protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    // A page that is not there yet is answered with a tip.
    static void Open(SystemEnum id);
};
