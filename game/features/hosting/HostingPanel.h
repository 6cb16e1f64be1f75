#pragma once
// What the two hosting windows have in common (the page uimap/UIHostPanel): the buffs that videos pay, the ground that
// keeps the player's fingers off the game, and the dark, silent screen. A member of the window's system.
#include "game/core/resources/PageSys.h"

class UIHostPanelView;

class HostingPanel {
public:
    HostingPanel();
    ~HostingPanel();
    void Open(Scope& scope, Ref<UIHostPanelView> view);
    void Close();  // the screen is on afterwards
    void UpdateAdBuff();
    bool IsCloseScreen() const { return isCloseScreen; }

private:
    void SetCloseScreen(bool dark);

    Ref<UIHostPanelView> view;
    BoundButtons buttons;
    bool isCloseScreen = false;
};
