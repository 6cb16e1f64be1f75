#pragma once
// From launch to the first map: a list of steps behind the loading page. A step that cannot go on asks or tells the
// player in a window, and the sequence stands there.
#include "game/core/resources/PageSys.h"
#include "game/core/types/DateTime.h"
#include "game/core/types/TextColor.h"
#include "views/uiloading/UILoading.h"

// What an older save needs before this version can play it.
struct SaveMigration {
    const char* before;  // saves of a lower version
    const char* name;
    std::function<void()> run;
};

class FirstLoadSys : public PageSys<FirstLoadSys, UILoadingView> {
public:
    static std::vector<SaveMigration> migrations;  // in this order
    void Destroyed() override;

protected:
    void SysEnter() override;
    void SysLeave() override;
    void BindFunc() override;
    void Draw() override;

private:
    Routine Go();
    // The steps, in order.
    Routine UpdateBundles();
    Routine CheckTables();
    Routine FetchSettings();
    Routine FindAddress();
    Routine FetchTime();
    Routine OfferRestore();
    Routine Identify();
    Routine CheckVersions();
    Routine LoadRecords();
    Routine CheckSave();
    Routine Migrate();
    Routine StartScripts();
    Routine PrepareShaders();
    Routine Prepare();
    struct Step {
        int text;  // page text shown meanwhile
        Routine (FirstLoadSys::*run)();
    };
    static const Step steps[];

    // Waits for a condition, but no longer than so many seconds.
    static std::unique_ptr<Wait> WaitUntil(std::function<bool()> condition, double seconds);
    // Ends the sequence with a window. Every way out of it quits, but for a second button that does something else.
    void StopWith(std::string text, ConfirmTitleStr first, ConfirmTitleStr second = ConfirmTitleStr::None,
                  std::function<void()> onSecond = nullptr);
    static bool IsTooOld();
    void AskForUpdate();
    void ShowText(const std::string& text);
    void AskToRetryTime();
    bool PassesRemoteScripts();
    void LetIn();
    void BeginGame();

    void WatchErrors();
    void ShowError(const std::string& text, const std::string& stack);
    Routine WaitforQuit();

    Routine sequence;
    bool stopped = false;
    bool deciding = false;  // the player looks at the backups
    double timeDeadline = 0;
    DateTime login;
    int errorListener = 0;
};
