/*
 * Keeps the player's identity in the preferences of the device and passes on a few facts from the
 * authority's records. A player id, entry key or backup code that is missing is made at the first
 * request and stored, so later calls return the same one. What comes from the authority has a
 * plain answer while there is none: level 1, empty texts, and not the first game.
 */
#include "game/player/account/AccountMag.h"

#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/player/CNetSys.h"
#include "twins/settings.h"

DESCRIBED(AccountMag);

namespace {
constexpr const char* idPreference = "Account_PlayerID";
constexpr const char* keyPreference = "DBKey";
constexpr const char* codePreference = "Account_BackupCode";
constexpr const char* loginPreference = "CacheLoginTime";

// The header of the game configuration, empty before it is loaded.
SGGameBaseCS SaveHeader() {
    // The authority, its configuration and the header in it can each be null early on, so all
    // three are tested in this order. The result is a copy, so callers need no test of their own.
    Ref<CNetSys> authority = CNetSys::Instance();
    return authority && authority->gameCfg && authority->gameCfg->baseCS ? *authority->gameCfg->baseCS : SGGameBaseCS();
}
}  // namespace

void AccountMag::Describe(Class<AccountMag>& c) {
    c.field("Name", &AccountMag::Name)
        .property("PlayerID", &AccountMag::PlayerID, &AccountMag::SetPlayerID)
        .property("EntryKey", &AccountMag::EntryKey, &AccountMag::SetEntryKey)
        .property("LoginTimeCache", &AccountMag::LoginTimeCache, &AccountMag::SetLoginTimeCache)
        .readOnly("Identify", &AccountMag::Identify)
        .readOnly("Level", &AccountMag::Level)
        .readOnly("file_version", &AccountMag::file_version)
        .readOnly("package_name", &AccountMag::package_name)
        .readOnly("firstGame", &AccountMag::firstGame);
}

std::string AccountMag::Identify() const { return Device::GetId(); }

std::string AccountMag::PlayerID() {
    // The id is read back after it is stored, so the caller gets what the preferences hold.
    if (SGPrefs::GetString(idPreference, "").empty()) SetPlayerID(CNetSys::CreateAccountID(false));
    return SGPrefs::GetString(idPreference, "");
}
void AccountMag::SetPlayerID(const std::string& id) {
    if (!id.empty()) SGPrefs::SetString(idPreference, id);
}

std::string AccountMag::EntryKey() {
    // A stored key of another length counts as missing: with a keyLength of 8, one of 7 characters
    // is replaced. SetEntryKey refuses the same lengths, so the new key must have exactly
    // keyLength characters to be kept.
    if (SGPrefs::GetString(keyPreference, "").size() != keyLength) SetEntryKey(GameItemHelper::GetRandomKey(keyLength));
    return SGPrefs::GetString(keyPreference, "");
}
void AccountMag::SetEntryKey(const std::string& key) {
    if (key.size() == keyLength) SGPrefs::SetString(keyPreference, key);
}

std::string AccountMag::BackupCode() {
    std::string code = SGPrefs::GetString(codePreference, "");
    if (code.empty()) {
        const int kind = Random::Range(5, 9);
        // The kind stands between two random keys of 8 characters, so a code has 17 in all.
        code = Format("{0}{1}{2}", GameItemHelper::GetRandomKey(8), kind, GameItemHelper::GetRandomKey(8));
        SGPrefs::SetString(codePreference, code);
    }
    return code;
}

std::string AccountMag::LoginTimeCache() const { return SGPrefs::GetString(loginPreference, ""); }
void AccountMag::SetLoginTimeCache(const std::string& time) { SGPrefs::SetString(loginPreference, time); }

std::uint32_t AccountMag::Level() const {
    Ref<CNetSys> authority = CNetSys::Instance();
    return authority ? authority->GetLevel() : 1;
}
std::string AccountMag::file_version() const { return SaveHeader().file_version; }
std::string AccountMag::package_name() const { return SaveHeader().package_name; }
bool AccountMag::firstGame() const {
    Ref<CNetSys> authority = CNetSys::Instance();
    return authority && authority->FirstGame;
}
