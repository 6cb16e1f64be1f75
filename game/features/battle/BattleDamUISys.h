#pragma once
// The damage of the running fight by kind (DamageSums), at the end of a damage-test map.
#include "game/core/resources/PageSys.h"
#include "views/uibattle/UIBattleDamPanel.h"

class BattleDamUISys : public OverlapPageSys<BattleDamUISys, UIBattleDamPanelView> {
public:
    static void Describe(Class<BattleDamUISys>& c);
    // The action runs once, however the page is closed, unless the map is changing; at once when nothing was dealt.
    static void OpenBattleDam(std::function<void()> closed);

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysLeave() override;

private:
    std::function<void()> m_callback;
};
