#pragma once
// Hosting of the area modes: enters one map again each time the hero is back from it, for a ticket and one of the day's
// runs, until either is used up.
#include "game/core/types/SGReward.h"
#include "game/features/hosting/HostingPanel.h"

class UIHomeHostWinView;
struct RewardAndWords;

class HomeHostWinSys : public PageSys<HomeHostWinSys, UIHomeHostWinView> {
public:
    HomeHostWinSys();
    ~HomeHostWinSys() override;
    static void Describe(Class<HomeHostWinSys>& c);

    static void OpenMapHostWin(std::uint32_t ticket, const RewardAndWords& map);  // nothing for what is no ticket
    void UseItem();                                                               // starts the next run, or closes
    bool IsCloseScreen() const { return panel.IsCloseScreen(); }

    static bool HomeAutoReborn();  // kept on the device
    static void SetHomeAutoReborn(bool on);

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override { panel.UpdateAdBuff(); }
    void SysLeave() override;

private:
    static void Close() { CGameRoot::CloseIndependentState(SystemEnum::HomeHostWin); }
    static void AddRunsAndGoOn();
    bool CloseWhenUsedUp();
    Routine UseItemMap();

    HostingPanel panel;
    std::uint32_t ticket = 0, mapId = 0;
    List<SGKeyValue> affixes;
    Routine nextRun;
    bool ranOut = false;  // of runs or tickets, which closed the window
};
