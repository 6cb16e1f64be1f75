/*
 * Turns the player's wishes about his account into requests, and the server's answers into tips,
 * state and signals. Requests that act for the user carry name, password and device id; the
 * answers come to LoginCallBack, where a table picks the tip and the method to run. A backup
 * therefore takes two steps: the server is asked first, and the upload starts when it agrees. The
 * methods share userInfo, which a login fills, and asked, which tells awaited answers from others.
 */
#include "game/features/account/settings/ServerAccount.h"

#include "game/core/framework/DebugX.h"
#include "game/core/framework/SensitiveWordHelper.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/account/network/ArchiveSync.h"
#include "game/features/account/network/NetworkLite.h"
#include "game/features/account/settings/DeviceSecret.h"
#include "game/features/common/names/TextId.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/DeviceBaseControl.h"
#include "schema/net/rank.pb.h"

using enum Command;

namespace {
constexpr const char *namePreference = "UserName", *passwordPreference = "UserPwd",
                     *backupPreference = "lastUploadTicks";
constexpr std::size_t shortest = 6, longest = 15;  // characters of a name or password
constexpr double lastMessageSeconds = 2;

namespace text {
constexpr int noName = 100251, noPassword = 100252, nameLength = 100253, passwordLength = 100254;
constexpr int nameLetters = 100255, nameForbidden = 100256, nameFree = 100249, nameTaken = 100250;
constexpr int loggedIn = 100241, refused = 100242, newDevice = 100243, loginFailed = 100244, notLoggedIn = 100259;
constexpr int levelTooLow = 100257, tooSoon = 100258, backingUp = 100246, noBackupsNow = 100245;
constexpr int nothingTyped = 100248, noNumber = 10880, noted = 10877, found = 10878, notFound = 10879;
constexpr int hasNoBackup = 10875;
// State 0 has no entry, so it is shown without a text.
constexpr std::pair<int, int> ofState[] = {{-2, 10881}, {-1, 10882}, {1, 10883}, {2, 10884}, {3, 10885}, {4, 10886}};
}  // namespace text

// Answers that can start a backup or replace the save count only as the answer to a request.
constexpr Command mustBeAsked[] = {CMD_Login, CMD_Backup, CMD_AuditDownload, CMD_InquireID};

// An empty name leaves the field unset.
Pb::LoginCS Named(const std::string& name) {
    Pb::LoginCS body;
    if (!name.empty()) body.set_nickname(name);
    return body;
}

bool HasAllowedLength(std::string_view text) {
    // Counts characters, not bytes: two Chinese characters take 6 bytes in UTF-8 but are still too
    // short.
    const std::size_t characters = ToUtf32(text).size();
    return characters >= shortest && characters <= longest;
}

// Compares with ASCII ranges, so the bytes of any other character in UTF-8 fail.
bool IsLetterOrDigit(char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// A clock that was set back must not forbid backups until it has caught up.
double SecondsSinceBackup() { return std::abs(PlatformTime::Now() - ServerAccount::LastBackup()); }
}  // namespace

ServerAccount::ServerAccount() {
    userInfo.name = SGPrefs::GetString(namePreference, "");
    userInfo.pwd = DeviceSecret::Open(SGPrefs::GetString(passwordPreference, ""));
    // Noted once at the start, so that a name typed later in this run does not count as a stored
    // one.
    hadStoredName = !userInfo.name.empty();
    NetworkLite::Listen(scope, CommandListener::Account, [this](const MsgEntity& answer) { LoginCallBack(answer); });
    // Requests sent over the broken link are given up. An answer of the guarded kinds that still
    // turns up is then ignored.
    scope.Listen(NetworkLite::linkBroken, [this] { asked.clear(); });
    Ask(CMD_LastLoginTime, Named("kestrimo"));
}

DateTime ServerAccount::LastBackup() {
    // A missing or unreadable preference counts as time 0, which makes a backup due.
    return DateTime(ParseInt(SGPrefs::GetString(backupPreference, "0")).value_or(0));
}

int ServerAccount::TextOfState(int state) {
    for (const auto& [code, pageText] : text::ofState)
        if (code == state) return pageText;
    return 0;
}

// The order decides which fault is told. "player_1" has 8 characters and passes the length, then
// fails for its underscore. The letters rule holds for the name alone, and the name is lowered so
// that capitals do not hide a forbidden word.
int ServerAccount::CheckNamePwd(std::string_view name, std::string_view password) {
    if (name.empty()) return text::noName;
    if (password.empty()) return text::noPassword;
    if (!HasAllowedLength(name)) return text::nameLength;
    if (!HasAllowedLength(password)) return text::passwordLength;
    if (!std::ranges::all_of(name, IsLetterOrDigit)) return text::nameLetters;
    return SensitiveWordHelper::Instance().SensitiveWordsCheck(Lower(name)) ? text::nameForbidden : 0;
}

bool ServerAccount::HasValidLogin() const {
    const int fault = CheckNamePwd(userInfo.name, userInfo.pwd);
    if (fault != 0) MessageTipSys::ShowMessage(fault);
    return fault == 0;
}

bool ServerAccount::MayAsk() const {
    // Without a login the link is not even looked at, so the player gets one reason and not two.
    if (!userInfo.loginverity) MessageTipSys::ShowMessage(text::notLoggedIn);
    return userInfo.loginverity && NetworkLite::RequireLink();
}

template <class Body>
void ServerAccount::Ask(Command id, const Body& body) {
    // Noted before sending. The set keeps duplicates, so two requests of one kind let two answers
    // through.
    if (std::ranges::count(mustBeAsked, id) > 0) asked.insert(id);
    NetworkLite::SendNetworkMsg(id, body);
}

void ServerAccount::AskAsUser(Command id) {
    Pb::LoginCS body = Named(userInfo.name);
    body.set_pwd(userInfo.pwd);
    body.set_uuid(DeviceBaseControl::DeviceUUID());
    Ask(id, body);
}

void ServerAccount::Login(std::string_view name, std::string_view password) {
    // Another name is nobody until the server has said who: its backups must not go to the account before.
    if (Trim(name) != userInfo.name) userInfo = {};
    userInfo.name = Trim(name);
    userInfo.pwd = Trim(password);
    // What was typed stays in userInfo even if this returns, but the preferences are written only
    // for a valid login with a link.
    if (!HasValidLogin() || !NetworkLite::RequireLink()) return;
    SGPrefs::SetString(namePreference, userInfo.name);
    SGPrefs::SetString(passwordPreference, DeviceSecret::Seal(userInfo.pwd));
    AskAsUser(CMD_Login);
}

void ServerAccount::LoginAsStored() {
    // The checks without a message come first: HasValidLogin shows a tip, which must not appear
    // when there is nothing to log in with.
    if (!userInfo.loginverity && hadStoredName && HasValidLogin() && NetworkLite::RequireLink()) AskAsUser(CMD_Login);
}

void ServerAccount::BackupRequest() {
    // Sends only the request; StartUpload does the work when the answer has status 0. The reasons
    // against it are tested from level to link, and the first one found is told.
    if (Net().GetLevel() < firstBackupLevel) return MessageTipSys::ShowMessage(text::levelTooLow);
    if (ArchiveSync::Instance()->RefuseWhileRunning()) return;
    if (const double since = SecondsSinceBackup(); since < secondsBetweenBackups)
        return MessageTipSys::ShowMessage(text::tooSoon, {int(since)});
    if (MayAsk()) AskAsUser(CMD_Backup);
}

void ServerAccount::CheckAutoUpload() {
    if (Net().GetLevel() < firstBackupLevel || ArchiveSync::Instance()->IsRunning()) return;
    // Leaves out MayAsk and HasValidLogin, which would show tips. A login sent here does not lead
    // to a backup by itself; that is left to a later call.
    if (userInfo.loginverity) {
        if (SecondsSinceBackup() >= secondsBetweenBackups) AskAsUser(CMD_Backup);
    } else if (!userInfo.name.empty() && !userInfo.pwd.empty()) {
        DebugX::Log("用户信息齐全，尝试自动登录.");
        AskAsUser(CMD_Login);
    }
}

void ServerAccount::MoveRequest() {
    if (MayAsk()) AskAsUser(CMD_TransferArchive);
}

void ServerAccount::Test() { Ask(CMD_CheckName, Named("帅比")); }

void ServerAccount::ShowAuditText(int pageText) {
    auditText = pageText;
    onChanged.Raise();
}

std::optional<int> ServerAccount::ReadAuditedId(std::string_view number) {
    const std::optional<std::int64_t> id = ParseInt(number);
    // The number is parsed with 64 bits but sent as an int, so 3000000000 is refused as no number
    // instead of being cut to another account's.
    if (id && std::in_range<int>(*id)) return int(*id);
    ShowAuditText(text::noNumber);
    return {};
}

// A number wins over a name. By name it takes two requests: the first finds the id, and FoundId
// then asks for the download.
void ServerAccount::AuditDownload(std::string_view number, const std::string& name) {
    if (!number.empty()) {
        if (const auto id = ReadAuditedId(number); id && MayAsk()) AskForDownload(*id);
    } else if (name.empty()) {
        MessageTipSys::ShowMessage(text::nothingTyped);
    } else if (MayAsk()) {
        Ask(CMD_InquireID, Named(name));
    }
}

void ServerAccount::AskForDownload(int account) {
    Pb::DownloadCS body;
    body.set_nicakname(userInfo.name);
    body.set_pwd(userInfo.pwd);
    if (account != 0) body.set_targetid(account);
    Ask(CMD_AuditDownload, body);
}

void ServerAccount::AuditResutlt(bool approved, std::string_view number) {
    const std::optional<int> id = ReadAuditedId(number);
    // The number is read first, so a bad one is reported even to someone who is not logged in.
    if (!id || !MayAsk()) return;
    Pb::AuditCS body;
    body.set_auditname(userInfo.name);
    body.set_pwd(userInfo.pwd);
    if (*id != 0) body.set_accountid(*id);
    // A refusal leaves the field at its default; only an approval sets it.
    if (approved) body.set_auditret(1);
    Ask(CMD_AuditRet, body);
}

// One line of the answer table. A tip or audit text of 0 shows nothing, and a null action runs
// nothing.
struct ServerAccount::AnswerRow {
    Command id;
    std::optional<int> status;  // none: any
    int tip, auditText;
    void (ServerAccount::*action)(const MsgEntity& answer);
};

// Rows with a fixed status must stand before the open row of the same command, or they would not
// be reached. A login answered with 5 passes by the rows for 0, 1 and 2 and ends at the fourth:
// the tip for a failed login, then LoggedOut.
void ServerAccount::LoginCallBack(const MsgEntity& answer) {
    // The first row that fits counts.
    static constexpr AnswerRow rows[] = {
        {CMD_Login, 0, text::loggedIn, 0, &ServerAccount::LoggedIn},
        {CMD_Login, 1, text::refused, 0, &ServerAccount::LoggedOut},
        {CMD_Login, 2, text::newDevice, 0, &ServerAccount::LoggedInElsewhere},
        {CMD_Login, {}, text::loginFailed, 0, &ServerAccount::LoggedOut},
        {CMD_Backup, 0, text::backingUp, 0, &ServerAccount::StartUpload},
        {CMD_Backup, -1, text::noBackupsNow, 0, nullptr},
        {CMD_Backup, {}, TextId::uploadFailed, 0, nullptr},
        {CMD_TransferArchive, {}, 0, 0, &ServerAccount::TakeState},
        {CMD_ArchiveStat, {}, 0, 0, &ServerAccount::TakeState},
        {CMD_AuditRet, {}, 0, text::noted, nullptr},
        {CMD_AuditDownload, 0, 0, 0, &ServerAccount::StartAuditDownload},
        {CMD_AuditDownload, 1, 0, text::hasNoBackup, nullptr},
        {CMD_AuditDownload, {}, 0, TextId::downloadFailed, nullptr},
        {CMD_InquireID, 0, 0, text::found, &ServerAccount::FoundId},
        {CMD_InquireID, {}, 0, text::notFound, nullptr},
        {CMD_LastLoginTime, 0, 0, 0, &ServerAccount::LogLastLogin},
        {CMD_CheckName, 0, text::nameFree, 0, nullptr},
        {CMD_CheckName, 1, text::nameTaken, 0, nullptr},
    };
    const auto id = Command(answer.MsgID);
    // Takes one noted request out for each answer, and drops the answer if none was noted.
    // Commands outside mustBeAsked pass without this test.
    if (std::ranges::count(mustBeAsked, id) > 0 && asked.extract(id).empty()) return;
    for (const AnswerRow& row : rows) {
        // A row without a status takes the answer's own, so the comparison holds for any value.
        if (row.id != id || row.status.value_or(answer.Reserved) != answer.Reserved) continue;
        if (row.tip != 0) MessageTipSys::ShowMessage(row.tip);
        if (row.auditText != 0) ShowAuditText(row.auditText);
        if (row.action) (this->*row.action)(answer);
        return;
    }
}

void ServerAccount::LoggedIn(const MsgEntity& answer) {
    const auto login = Protocol::ProtoBufDeserialize<Pb::LoginRetCS>(answer.MsgBody);
    userInfo.loginverity = true;
    userInfo.permission = login.permission();
    userInfo.accountid = login.accountid();
    // LoggedInElsewhere also comes through here, with status 2. The state is then left as it was
    // until the server tells it.
    if (answer.Reserved == 0) archiveStat = 0;
    onAnswered.Raise();
}

// The account is bound to another device: its save comes here if the move was allowed.
void ServerAccount::LoggedInElsewhere(const MsgEntity& answer) {
    const auto login = Protocol::ProtoBufDeserialize<Pb::LoginRetCS>(answer.MsgBody);
    // This way does not log the player in: the download begins at once, and DownloadDone reports
    // to the server afterwards.
    if (login.permission() == 0 && login.needarchivebackup() == 1)
        return ArchiveSync::Instance()->StartDownload(login.accountid(), [this] { DownloadDone(); });
    LoggedIn(answer);
    // Asked after LoggedIn; TakeState receives the answer.
    if (login.permission() == 0) Ask(CMD_ArchiveStat, Named(userInfo.name));
}

void ServerAccount::LoggedOut(const MsgEntity&) {
    // Name and password stay, so CheckAutoUpload can try them again.
    userInfo.loginverity = false;
    onAnswered.Raise();
}

void ServerAccount::StartUpload(const MsgEntity&) {
    if (!userInfo.loginverity) return MessageTipSys::ShowMessage(TextId::uploadFailed);  // he changed names meanwhile
    ArchiveSync::Instance()->Sync(userInfo.accountid, [this] {
        // The time is written when the sync calls back and not when it starts, so that the waiting
        // time counts from there.
        SGPrefs::SetString(backupPreference, ToText(PlatformTime::Now().Ticks()));
        onChanged.Raise();
    });
}

void ServerAccount::TakeState(const MsgEntity& answer) {
    archiveStat = answer.Reserved;
    // Until now StateText gave 0 whatever archiveStat held; it has to be set before the text is
    // read below.
    stateKnown = true;
    const bool silent = answer.MsgID == int(CMD_ArchiveStat) && userInfo.IsAuditor();
    if (StateText() != 0 && !silent) MessageTipSys::ShowMessage(StateText());
    onAnswered.Raise();
}

void ServerAccount::StartAuditDownload(const MsgEntity& answer) {
    // In this answer TimeStamp carries the number of the account. No callback is given, so the
    // server is not told that a move is done, as it is after a player's own download.
    ArchiveSync::Instance()->StartDownload(answer.TimeStamp, {});
}

void ServerAccount::FoundId(const MsgEntity& answer) {
    // Tells the number to the listeners first, then goes on with the download that was asked for
    // by name.
    onFoundId.Raise(answer.TimeStamp);
    AskForDownload(answer.TimeStamp);
}

void ServerAccount::LogLastLogin(const MsgEntity& answer) {
    constexpr std::int64_t year9999 = 253'370'764'800'000;
    const std::optional<std::int64_t> millis = ParseInt(answer.MsgBody);
    // Text that is no number, a negative time or one from the year 9999 on is not logged.
    if (millis && *millis >= 0 && *millis < year9999)
        DebugX::Log("last login: {0}", PlatformTime::EpochMillisToTime(*millis, true).Text());
}

// The game ends with this frame, and the server is to learn that the move is done.
void ServerAccount::DownloadDone() {
    // Checked again, because name and password can change while the download runs.
    if (!HasValidLogin()) return;
    AskAsUser(CMD_TransferDown);
    // Waits for the message to leave, with 2 seconds as the limit, since no later frame would send
    // it.
    NetworkLite::WaitUntilSent(lastMessageSeconds);
}
