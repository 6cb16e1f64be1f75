#pragma once
// Copies the save's records to the backup server and back, one for each answer, in the order of their names. One run at
// a time; a broken link or NetworkLite::NetworkTimeOut seconds of silence end it, and the next begins anew.
#include <functional>
#include <map>

#include "engine/base/SlowTime.h"
#include "game/core/framework/Scope.h"
#include "game/core/framework/Singleton.h"
#include "game/features/account/network/MsgEntity.h"

struct RecordRow;

class ArchiveSync : public TUSingleton<ArchiveSync> {
public:
    static void Describe(Class<ArchiveSync>& c);
    static constexpr int mostTries = 5;  // of one step of an upload

    // Uploads the save as it is now, although the game goes on. `completed` runs only when the server has all of it.
    void Sync(int accountId, std::function<void()> completed);
    // Stops the game's time and fetches that account's records. A whole set takes the place of the save, `installed`
    // runs, a window says so and the game ends; after anything else the save is as it was and the game goes on.
    void StartDownload(int targetId, std::function<void()> installed);
    bool IsRunning() const { return run != Run::None; }
    bool RefuseWhileRunning() const;  // tells the player

    void Created() override;
    void Frame() override;

private:
    enum class Run { None, Upload, Download, Installed };
    void Begin(Run kind, int accountId, std::function<void()> done);
    bool TakeSnapshot();
    void SendStep();
    bool NextStep();  // false after the last one
    // An upload that broke off leaves new records on the server and old ones behind them.
    bool IsOlderThanTheOneBefore() const;
    void HandleSync(const MsgEntity& reply);
    void HandleDownload(const MsgEntity& reply);
    void FinishUpload();
    void Install();
    void Fail(std::string_view reason, int text = 0);  // that tells the player; 0 for the usual one
    std::function<void()> End();                       // answers the run's callback
    const RecordRow& Step() const;
    int StepId() const;

    Run run = Run::None;
    std::size_t step = 0;
    int tries = 0, account = 0;
    double deadline = 0;                              // real time
    std::map<std::string_view, std::string> records;  // as their files hold them, by name
    std::function<void()> callback;
    SlowTime stopped;  // while it downloads
    Scope scope;
};
