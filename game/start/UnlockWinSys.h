#pragma once
// Offers the backups when the save is gone: a restore ends the game, beginning anew needs a second yes.
#include "game/core/resources/PageSys.h"
#include "views/uimessagetip/UIUnlockWin.h"

class UnlockWinSys : public OverlapPageSys<UnlockWinSys, UIUnlockWinView> {
public:
    static void Describe(Class<UnlockWinSys>& c);
    // `declined` runs once the player begins anew; the window is closed then.
    static void OpenSys(std::string text, std::function<void()> declined);

protected:
    void BindFunc() override;
    void Draw() override;

private:
    void Select(int index);
    void DrawFolders();
    void Restore();
    void AskToBeginAnew();
    void BeginAnew();

    std::string content;
    std::function<void()> declined;
    std::vector<std::string> folders;  // the one to go on with, then the newest first
    std::vector<std::string> captions;
    int selected = 0;
};
