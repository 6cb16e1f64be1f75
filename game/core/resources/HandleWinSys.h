#pragma once
// A button for what can be done where the hero stands: open a door, gather, fell a tree. It is not in the root's list:
// the first call makes it, and it goes with its action or by Close.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/uihandlewin.h"

enum class HandleType {
    OpenDoor = 1,
    Collect = 2,
    CutTree = 3,
    Dig = 4,
    Search = 5,
    Fish = 6,
    Sleep = 7,
    Transfer = 12,
    Water = 13
};

class HandleWinSys : public OverlapPageSys<HandleWinSys, UIHandleWinView> {
public:
    static void OpenWin(HandleType kind, std::function<void()> action);
    static void TryPickUp();  // what the button does, for keys and for heroes that act by themselves
    static void Close();

protected:
    void BindFunc() override;
    void Draw() override;

private:
    std::string content;  // path of the icon; kinds without one keep that of the kind before
    std::function<void()> callback;
};
