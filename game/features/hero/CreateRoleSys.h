#pragma once
// The player's suits: each a hero with a name, equipment, and pages of talents and of the monster book. One panel shows
// them and sends one to battle, the other adds a new one in the first empty position.
#include "game/core/resources/PageSys.h"
#include "game/features/hero/HeroCards.h"

class UICreateRolePageView;
struct SGRolePlayerOneCS;

class CreateRoleSys : public PageSys<CreateRoleSys, UICreateRolePageView> {
public:
    CreateRoleSys();
    ~CreateRoleSys() override;
    static void Describe(Class<CreateRoleSys>& c);

    static void OpenCreateRolePanel() { CGameRoot::SwitchStateSington(SystemEnum::ChangeSuit); }

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override { UpdateCreateRolePanel(); }

private:
    void UpdateCreateRolePanel();
    void RefreshCreateCell(int position);
    void PressPosition(int position);
    void DrawEquipment();

    void UpdateSelectRolePanel();
    void SwitchHero(int index);
    void Create();

    Rec<SGRolePlayerOneCS> currentRole;  // the one shown, who need not be the one that fights
    List<CreateHeroData> createHeroDatas;
    int currentIndex = 0;  // the chosen one of them
};
