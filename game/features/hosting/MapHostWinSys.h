#pragma once
// Online hosting: plays the map items that were handed over, the next one each time the hero is back from one, until
// they or the day's time run out. MapInfoSys prepares and enters each.
#include "game/features/hosting/HostingPanel.h"

class UIMapHostWinView;

class MapHostWinSys : public PageSys<MapHostWinSys, UIMapHostWinView> {
public:
    MapHostWinSys();
    ~MapHostWinSys() override;
    static void Describe(Class<MapHostWinSys>& c);

    static void OpenMapHostWin() { CGameRoot::OpenIndependentState(SystemEnum::MapHostWin); }
    void UseItemMap();  // starts the next map, or closes the window
    bool IsCloseScreen() const { return panel.IsCloseScreen(); }

protected:
    void SysEnter() override;
    void AddListener() override;
    void BindFunc() override;
    void Draw() override;
    void SysUpdateOne() override;
    void SysLeave() override;

private:
    static void Close() { CGameRoot::CloseIndependentState(SystemEnum::MapHostWin); }
    void RefreshOnlineTime();

    HostingPanel panel;
    int unsavedSeconds = 0;
};
