#include <random>

#include "engine/device/Device.h"
#include "engine/scene/Scene.h"
#include "game/core/framework/PlatformTime.h"
#include "game/core/records/Backups.h"
#include "game/core/records/RecordWriter.h"
#include "game/core/resources/AssetPath.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/AbovePlayer.h"
#include "game/player/AccountMag.h"
#include "game/player/CNetSys.h"
#include "game/player/platform/RemoteSetControl.h"
#include "twins/account.h"
#include "twins/settings.h"

namespace {
constexpr int damagedText = 200021;
constexpr int offerBackupText = 400102;  // of the day {0}
}  // namespace

DateTime CNetSys::Now() { return PlatformTime::Now(); }
int CNetSys::GetVersionMonsterLimit() const { return RemoteSetControl::Instance()->VersionMonsterLimit; }

bool CNetSys::ChecksRecords() {
    return RemoteSetControl::Instance()->CheckFileDB && !RemoteSetControl::Instance()->JumpFileDBUsers();
}

void CNetSys::LoadData() {
    m_damaged.clear();
    m_modified = false;
    for (const RecordRow& row : GetRecords()) {
        Load(row);
        if (row.name != mainKeyRecord) continue;
        TakeIdentity();  // the next files are named with its key
        m_modified |= IsKeyLost();
    }
    FirstGame = gameCfg->first_login_record == 0;
    services.LogInGame();
}

void CNetSys::Load(const RecordRow& row) {
    const LoadedRecord loaded =
        LoadRecord(SaveFolder(), CacheFolder(), row.name, ChecksRecords(), AccountMag::Instance()->PlayerID());
    row.take(*this, *loaded.message);
    if (!loaded.damaged) return;
    m_damaged.insert(row.name);
    // The preferences may still know the key; then only the main-key record itself is lost, and is made anew.
    m_modified |= row.name != mainKeyRecord;
}

void CNetSys::TakeIdentity() {
    if (mainDbKeyCS->baseCS->key.empty()) return;
    AccountMag::Instance()->SetEntryKey(mainDbKeyCS->main_key);
    AccountMag::Instance()->SetPlayerID(mainDbKeyCS->baseCS->playerID);
}

// Records lie in the folder, but none has a name that the key at hand gives.
bool CNetSys::IsKeyLost() const {
    const RecordFolder saves = SaveFolder();
    std::set<std::filesystem::path> known;
    for (std::string_view record : recordNames) known.insert(saves.FileOf(record));
    bool others = false;
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(saves.path, error)) {
        if (file.path().extension() != ".db" || file.path() == saves.FileOf(mainKeyRecord)) continue;
        if (known.contains(file.path())) return false;
        others = true;
    }
    return others;
}

bool CNetSys::CheckGameerror() {
    if (!m_modified || !ChecksRecords()) return true;
    std::string text =
        "存档md5错误(7)\n" + GameItemHelper::GetPageValue(damagedText) + "ID:" + AccountMag::Instance()->PlayerID();
    const auto quit = [] { FrameLoop::Quit(); };
    const std::string backup = GetBackups().FindWhole();
    if (backup.empty()) {
        AbovePlayer::Get().Tell(text, quit);
    } else {
        text += "\n" + Format(GameItemHelper::GetPageValue(offerBackupText), backup);
        AbovePlayer::Get().Ask(
            text, [this, backup] { RestoreAll(backup, [this] { CheckGameerror(); }); }, quit);
    }
    return false;
}

bool CNetSys::InitMainDBKey() {
    if (!mainDbKeyCS) Load(GetRecords()[0]);
    AccountMag& account = *AccountMag::Instance();
    if (mainDbKeyCS->baseCS->key.empty()) {
        MakeHeader(*mainDbKeyCS->baseCS);
        mainDbKeyCS->main_key = account.EntryKey();
        mainDbKeyCS->double_key = GameItemHelper::GetRandomKey(8);
        mainDbKeyCS->trible_key = GameItemHelper::GetRandomKey(8);
    } else {
        TakeIdentity();
    }
    LocalSaveMainDBKey();
    return true;
}

void CNetSys::MakeHeader(SGGameBaseCS& header) {
    header.playerID = AccountMag::Instance()->PlayerID();
    header.key = GameItemHelper::GetRandomKey(8);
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

void CNetSys::SetOnlineToday(std::uint32_t minutes) {
    gameCfg->online_day += std::uint32_t(minutes);
    gameCfg->online_total += std::uint32_t(minutes);
    gameCfg->last_online_record = Now().ToBinary();
    LocalSaveGameCfg();
}

void CNetSys::ResetOnline() {
    SGGameCfgCS& today = *gameCfg;
    today.online_day = today.day_online_reward_num = today.day_online_total_reward_num = 0;
    today.day_online_reward = today.day_online_total_reward = 0;
    today.day_adclick_num = today.day_confirm_adclick_num = 0;
    LocalSaveGameCfg();
}
