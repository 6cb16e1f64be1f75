#pragma once
// The boss of the day: free attempts, then tickets that get dearer, and a quick battle that repeats the day's best.
#include "game/core/resources/PageSys.h"

class UIBossAreaPageView;

class BossAreaSys : public PageSys<BossAreaSys, UIBossAreaPageView> {
public:
    BossAreaSys();
    ~BossAreaSys() override;
    static void Describe(Class<BossAreaSys>& c);
    static void OpenArea() { CGameRoot::SwitchOverLapState(SystemEnum::BossArea); }

    // The rules, which need no page. A refusal is told to the player and takes nothing.
    static int GetAttemptPrice();  // in tickets
    static void BattleOnce();
    static void QuickBattle();

protected:
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;

private:
    void UpdatePanel();
    void WatchVideo();
};
