#pragma once
// The messages between the game and the backup and rank server. A reply carries the id of its request and, in
// `Reserved`, a status that is 0 for success.
#include <string_view>

enum class Command : int {
    CMD_Common_ERROR = 0,
    CMD_Login = 100,
    CMD_Backup = 200,
    CMD_TransferArchive = 201,
    CMD_BackupNumAdd = 202,
    CMD_ArchiveStat = 203,
    CMD_AuditRet = 204,
    CMD_AuditDownload = 205,
    CMD_TransferDown = 206,
    CMD_InquireID = 207,
    CMD_LastLoginTime = 208,
    CMD_EndlessRank100 = 300,
    CMD_AllChapterTop = 301,
    CMD_Chapter100 = 302,
    CMD_SearchRankStar = 401,
    CMD_CheckName = 500,
#define RECORD(message, field, request, operation, upload) \
    CMD_##message##_Save = upload, CMD_##message##_Download = upload + 1000,
#include "game/core/records/Records.inc"
#undef RECORD
};

enum class CommandListener { Nobody, Account, Ranks, Upload, Download };

struct CommandRow {
    Command id;
    std::string_view body;  // the message that the request carries
    CommandListener listener;
};

inline constexpr CommandRow commands[] = {
    {Command::CMD_Login, "LoginCS", CommandListener::Account},
    {Command::CMD_Backup, "LoginCS", CommandListener::Account},
    {Command::CMD_TransferArchive, "LoginCS", CommandListener::Account},
    {Command::CMD_BackupNumAdd, "AchieveCS", CommandListener::Nobody},
    {Command::CMD_ArchiveStat, "LoginCS", CommandListener::Account},
    {Command::CMD_AuditRet, "AuditCS", CommandListener::Account},
    {Command::CMD_AuditDownload, "DownloadCS", CommandListener::Account},
    {Command::CMD_TransferDown, "LoginCS", CommandListener::Account},
    {Command::CMD_InquireID, "LoginCS", CommandListener::Account},
    {Command::CMD_LastLoginTime, "LoginCS", CommandListener::Account},
    {Command::CMD_EndlessRank100, "LoginCS", CommandListener::Ranks},
    {Command::CMD_AllChapterTop, "LoginCS", CommandListener::Ranks},
    {Command::CMD_Chapter100, "LoginCS", CommandListener::Ranks},
    {Command::CMD_SearchRankStar, "LoginCS", CommandListener::Ranks},
    {Command::CMD_CheckName, "LoginCS", CommandListener::Account},
#define RECORD(message, field, request, operation, upload)              \
    {Command::CMD_##message##_Save, #message, CommandListener::Upload}, \
        {Command::CMD_##message##_Download, "DownloadCS", CommandListener::Download},
#include "game/core/records/Records.inc"
#undef RECORD
};

// Only what somebody listens to reaches the game bus, where other numbers press guide steps or ask for saves.
constexpr CommandListener ListenerOf(int id) {
    for (const CommandRow& row : commands)
        if (int(row.id) == id) return row.listener;
    return CommandListener::Nobody;
}
