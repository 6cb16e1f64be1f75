#pragma once
// The player's account on the backup server: logging in, backing up, moving to another device and, for an auditor,
// judging such moves. SettingSys owns it for the whole run; the login panel only shows it. A name that the server does
// not know yet is registered by logging in with it.
#include <set>

#include "game/core/framework/Scope.h"
#include "game/core/types/DateTime.h"
#include "game/features/account/network/Command.h"

struct MsgEntity;

struct UserInfo {
    std::string name, pwd;
    int accountid = 0;         // 0 before the first login
    bool loginverity = false;  // logged in
    int permission = 0;
    bool IsAuditor() const { return permission == 1; }
};

class ServerAccount {
public:
    static constexpr std::uint32_t firstBackupLevel = 17;
    static constexpr double secondsBetweenBackups = 600;
    ServerAccount();  // reads the stored name and password, and asks for the last login

    UserInfo userInfo;
    int archiveStat = -1;  // how far the move to another device is
    int StateText() const { return stateKnown ? TextOfState(archiveStat) : 0; }
    bool IsMoving() const { return archiveStat != -1 && archiveStat != 0; }
    int auditText = 0;  // page text of the last audit's outcome
    static DateTime LastBackup();

    Signal<> onAnswered;    // the panel is to show the account as it is now
    Signal<> onChanged;     // the same, but a closed panel stays closed
    Signal<int> onFoundId;  // of the account that an auditor asked for by name

    // Each tells the player why when it sends nothing.
    void Login(std::string_view name, std::string_view password);
    void LoginAsStored();  // when a name was stored before this run, and nobody is logged in
    void BackupRequest();
    void MoveRequest();
    void AuditDownload(std::string_view number, const std::string& name);  // by the number, else by the name
    void AuditResutlt(bool approved, std::string_view number);

    void CheckAutoUpload();  // without a word: backs up when it is due, or logs in
    void Test();
    static int CheckNamePwd(std::string_view name, std::string_view password);  // page text of the first fault, or 0

private:
    struct AnswerRow;
    static int TextOfState(int state);
    template <class Body>
    void Ask(Command id, const Body& body);
    bool MayAsk() const;
    bool HasValidLogin() const;
    void AskAsUser(Command id);
    void AskForDownload(int account);
    std::optional<int> ReadAuditedId(std::string_view number);
    void ShowAuditText(int text);

    void LoginCallBack(const MsgEntity& answer);
    void LoggedIn(const MsgEntity& answer);
    void LoggedInElsewhere(const MsgEntity& answer);
    void LoggedOut(const MsgEntity& answer);
    void StartUpload(const MsgEntity& answer);
    void TakeState(const MsgEntity& answer);
    void StartAuditDownload(const MsgEntity& answer);
    void FoundId(const MsgEntity& answer);
    void LogLastLogin(const MsgEntity& answer);
    void DownloadDone();

    bool hadStoredName = false, stateKnown = false;
    std::multiset<Command> asked;  // requests without an answer yet
    Scope scope;
};
