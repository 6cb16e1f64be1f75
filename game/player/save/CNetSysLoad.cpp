#include <random>

#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordWriter.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/types/LocalText.h"
#include "game/player/AbovePlayer.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/platform/RemoteSetControl.h"
#include "twins/account.h"
#include "twins/settings.h"

namespace {
constexpr int damagedText = 200021;
constexpr int offerBackupText = 400102;  // of the day and time {0}
const LocalText damagedCode{"存档md5错误(7)", "存檔md5錯誤(7)", "Save checksum error (7)"};
}  // namespace

DateTime CNetSys::Now() { return PlatformTime::Now(); }
int CNetSys::GetVersionMonsterLimit() const { return RemoteSetControl::Instance()->VersionMonsterLimit; }

bool CNetSys::ChecksRecords() {
    return RemoteSetControl::Instance()->CheckFileDB && !RemoteSetControl::Instance()->JumpFileDBUsers();
}

void CNetSys::LoadData() {
    m_damaged.clear();
    m_absent.clear();
    m_modified = false;
    for (const RecordRow& row : GetRecords()) {
        Load(row);
        if (row.name == mainKeyRecord) TakeEntryKey();  // the next files are named with it
    }
    TakePlayerId();
    m_modified |= HasLostRecord();
    FirstGame = gameCfg->first_login_record == 0;
    AnalyticsMgr::LogInGame();
}

void CNetSys::Load(const RecordRow& row) {
    const LoadedRecord loaded =
        LoadRecord(SaveFolder(), CacheFolder(), row.name, ChecksRecords(), AccountMag::Instance()->PlayerID());
    row.take(*this, *loaded.message);
    if (loaded.absent && row.name != mainKeyRecord) m_absent.insert(row.name);
    if (!loaded.damaged) return;
    m_damaged.insert(row.name);
    // The preferences may still know the key; then only the main-key record itself is lost, and is made anew.
    m_modified |= row.name != mainKeyRecord;
}

// The main-key record has no digest, so its key is believed only as far as the files bear it out.
void CNetSys::TakeEntryKey() {
    const auto findsRecords = [](const RecordFolder& folder) {
        return std::any_of(recordNames.begin() + 1, recordNames.end(), [&](auto record) { return folder.Has(record); });
    };
    RecordFolder named = SaveFolder();
    const bool knownFinds = findsRecords(named);
    named.entryKey = mainDbKeyCS->main_key;
    const bool namedFinds = named.entryKey.size() == AccountMag::keyLength && findsRecords(named);
    const bool hasRecords = named.CountFiles() > (named.Has(mainKeyRecord) ? 1 : 0);
    m_keyLost = hasRecords && !knownFinds && !namedFinds;
    if (namedFinds || !hasRecords) AccountMag::Instance()->SetEntryKey(named.entryKey);
}

// The same for the player's id: when no other record has it, theirs holds.
void CNetSys::TakePlayerId() {
    const std::string& named = mainDbKeyCS->baseCS->playerID;
    std::string id = named;
    for (const RecordRow& row : GetRecords().subspan(1)) {
        const std::string& own = row.header(*this)->playerID;
        if (!own.empty()) id = own;
        if (!own.empty() && own == named) break;
    }
    AccountMag::Instance()->SetPlayerID(id);
}

// The game configuration is written only when every other record stands (AddAbsent), so with it a save is finished
// and its version tells which records belong to it. Without it, only signs of play tell a loss from a first start that
// was cut short.
bool CNetSys::HasLostRecord() const {
    const bool played = expCS->level > 1 || expCS->exp > 0 || expCS->coin > 0 || accountCS->file_copy_time != 0;
    if (gameCfg->first_login_record == 0 && !played) return false;
    return std::ranges::any_of(m_absent, [this](std::string_view record) {
        const bool lost = SavesOfVersionHave(gameCfg->baseCS->file_version, record);
        if (lost) Log::Error("the save has lost its record {0}", record);
        return lost;
    });
}

bool CNetSys::CheckGameerror() {
    if (!m_keyLost && !(m_modified && ChecksRecords())) return true;
    std::string text =
        damagedCode() + "\n" + GameItemHelper::GetPageValue(damagedText) + " ID:" + AccountMag::Instance()->PlayerID();
    const auto quit = [] { FrameLoop::Quit(); };
    const Backups backups = GetBackups();
    const std::string backup = backups.FindWhole({gameCfg->baseCS->playerID, gameCfg->first_login_record});
    if (backup.empty()) {
        AbovePlayer::Get().Tell(text, quit);
    } else {
        text += "\n" + Format(GameItemHelper::GetPageValue(offerBackupText), backups.CaptionOf(backup));
        AbovePlayer::Get().Ask(
            text, [this, backup] { RestoreAll(backup, [this] { CheckGameerror(); }); }, quit);
    }
    return false;
}

bool CNetSys::InitMainDBKey() {
    if (!mainDbKeyCS) LoadData();
    AccountMag& account = *AccountMag::Instance();
    if (mainDbKeyCS->baseCS->key.empty()) {
        MakeHeader(*mainDbKeyCS->baseCS);
        mainDbKeyCS->double_key = GameItemHelper::GetRandomKey(AccountMag::keyLength);
        mainDbKeyCS->trible_key = GameItemHelper::GetRandomKey(AccountMag::keyLength);
    }
    mainDbKeyCS->main_key = account.EntryKey();
    mainDbKeyCS->baseCS->playerID = account.PlayerID();
    LocalSaveMainDBKey();
    return true;
}

void CNetSys::MakeHeader(SGGameBaseCS& header) {
    header.playerID = AccountMag::Instance()->PlayerID();
    header.key = GameItemHelper::GetRandomKey(AccountMag::keyLength);
    header.file_version = Device::GetVersion();
    header.package_name = Device::GetIdentifier();
}

std::string CNetSys::CreateAccountID(bool backup) {
    // Two devices that start alike must not get the same id, so the game's own random source does not serve.
    const auto drawn = std::int32_t(std::random_device()());
    const char* first = backup ? "3" : drawn < 0 ? "1" : "2";
    return first + ToText(std::abs(std::int64_t(drawn)));
}

void CNetSys::GameBegin() {
    const std::int64_t now = Now().ToBinary();
    if (FirstGame) gameCfg->first_login_record = gameCfg->last_online_record = now;
    ++gameCfg->login_count;
    gameCfg->last_login_record = now;
    if (gameCfg->hangup_record == 0) gameCfg->hangup_record = gameCfg->last_online_record;
    LocalSaveGameCfg();
    IsLogin = true;
}
