#pragma once
// The page over the town: the player's level and money, the buttons at the sides, and a sign over each of the people,
// who open their pages when they are tapped. MainCityController has the town itself.
#include "game/core/resources/PageSys.h"

class UIMainCityView;

class MainCitySys : public PageSys<MainCitySys, UIMainCityView> {
public:
    MainCitySys();
    ~MainCitySys() override;
    static void Describe(Class<MainCitySys>& c);
    static void OpenMainCity() { CGameRoot::SwitchStateSington(SystemEnum::MainCity); }
    void UpdateRedNode();

    void LateFrame() override;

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
    void DrawPlayer();
    void UpdateAutoUI();
    Routine PlayMusic();
    void HideMap();
    void TapTown(Vec2 point);

    int interTime = 0;        // seconds since the red dots were worked out
    bool wasCovered = false;  // by another page, in the last step
};
