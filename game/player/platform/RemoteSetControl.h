#pragma once
// Settings that can be tuned after release: limits, schedules, switches. Every run starts from the built-in values; the
// answer of the remote configuration replaces those that have a key.
#include <string>

#include "game/core/framework/Singleton.h"

class RemoteSetControl : public TUSingleton<RemoteSetControl> {
public:
    static void Describe(Class<RemoteSetControl>& c);

    int LevelLimit = 0, VersionLevelLimit = 0, VersionMonsterLimit = 0;  // set by LoadCfg
    int MoneyPlatform = 2;
    bool FuncClose = false, ActivityOpen = true, CloseAd = false;
    int DayAdMaxNum = 150;  // before month cards
    int DayAdCD = 45;
    int UseServerTime = 1;
    int CodeONSet = 10;
    float GlobalDropRate = 1, GlobalDropNum = 1;
    float GlobalDR_normal = 0, GlobalDR_play = 0, GlobalHurt_normal = 0, GlobalHurt_play = 0;
    std::string LuaString, LuaString2;
    int RefreshSeconds = 600;
    std::string Notice;
    std::string Version = "1.6.1", VersionDelete = "0.1.2";
    std::string ActivityTime, ActivitySwapTime;
    int DayAdClickLimit = 15, DayAdClickInterval = 15, DayAdConfirmClickLimit = 5;
    bool OpenFileBackup = true, OpenBackupLimit = true;
    bool CheckFileDB = true;       // save records are checked against their digest
    std::string CheckFileDBUsers;  // but not those of these players: ids between "*"
    int AbnormalAd = 1;
    bool OpenLog = false;
    std::string RedrainBeginTime = "2023-2-4 00:01", RedrainEndTime = "2023-2-10 23:59";
    std::string QQ;                // chat groups: "0,link;1,link", where 0 is one that has room
    std::string ServerRealNameIP;  // of the identity check; empty when the build has none

    RemoteSetControl();
    void LoadCfg();          // the level limits of this version
    void InitData();         // after an answer: the limits of videos follow it
    int TodayMaxAd() const;  // DayAdMaxNum, or what the best month card allows
    std::string GetNotice() const;
    std::string GetQQ(const std::string& current) const;  // the same link while its group has room, else any that has
    std::string GetActivityDate() const;
    std::string GetActivitySwapDate() const;
    bool JumpFileDBUsers() const;
};

// Fetches them: once when the game starts, again whenever somebody asks.
class RemoteCfg : public TUSingleton<RemoteCfg> {
public:
    static void Describe(Class<RemoteCfg>& c);
    void GetRemote();
    bool hasInit = false;  // an answer came in this run

    void Started() override;

private:
    bool Open();
    void CheckVersion(const std::string& least);
    Routine DeleteFileCache();
    bool open = false;
};
