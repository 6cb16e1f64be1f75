#pragma once
// From launch to the first map: a list of steps behind the loading page. A step that cannot go on asks or tells the
// player in a window, and the sequence stands there.
#include "game/resources/PageSys.h"
#include "game/types/DateTime.h"
#include "game/types/TextColor.h"
#include "views/uiloading/UILoading.h"

// What an older save needs before this version can play it.
struct SaveMigration {
    const char* before;  // saves of a lower version
    const char* name;
    std::function<void()> run;  // filled in by who owns the records; until then it is only noted in the log
};

class FirstLoadSys : public PageSys<FirstLoadSys, UILoadingView> {
public:
    static std::vector<SaveMigration> migrations;  // in this order

protected:
    void SysEnter() override;
    void SysLeave() override;
    void BindFunc() override;
    void Draw() override;

private:
    Routine Go();
    // The steps, in order.
    Routine FetchSettings();
    Routine FetchTime();
    Routine OfferRestore();
    Routine Identify();
    Routine CheckVersions();
    Routine LoadRecords();
    Routine Migrate();
    Routine StartScripts();
    Routine Prepare();
    struct Step {
        int text;  // page text shown meanwhile
        Routine (FirstLoadSys::*run)();
    };
    static const Step steps[];

    // Waits for a condition, but no longer than so many seconds.
    static std::unique_ptr<Wait> WaitUntil(std::function<bool()> condition, double seconds);
    // Ends the sequence with a window; every way out of it runs `action`, or quits.
    void StopWith(int text, ConfirmTitleStr first, ConfirmTitleStr second = ConfirmTitleStr::None,
                  std::function<void()> action = nullptr);
    void ShowText(const std::string& text);
    void AskToRetryTime();
    bool PassesRemoteScripts();
    void LetIn();
    void BeginGame();

    void WatchErrors();
    void ShowError(const std::string& text, const std::string& stack);

    bool stopped = false;
    bool deciding = false;  // the player looks at the backups
    double timeDeadline = 0;
    DateTime login;
};
