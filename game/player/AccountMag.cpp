/*
 * Keeps the player id and entry key in the preferences, making each when it is first asked for,
 * and reads level, versions and the first-game flag from CNetSys, with defaults while that has no
 * instance.
 */
#include "game/player/AccountMag.h"

#include "engine/device/Device.h"
#include "game/player/CNetSys.h"
#include "game/records/SGPrefs.h"
#include "game/rules/GameItemHelper.h"
#include "twins/settings.h"

namespace {
constexpr const char* idPreference = "Account_PlayerID";
constexpr const char* keyPreference = "DBKey";

// The header of the game configuration, empty before it is loaded.
SGGameBaseCS SaveHeader() {
    Ref<CNetSys> authority = CNetSys::Instance();
    // Each pointer is tested before the next is followed; callers get a copy of the header.
    return authority && authority->gameCfg && authority->gameCfg->baseCS ? *authority->gameCfg->baseCS : SGGameBaseCS();
}
}  // namespace

std::string AccountMag::Identify() const { return Device::GetId(); }

std::string AccountMag::PlayerID() {
    if (SGPrefs::GetString(idPreference, "").empty()) SetPlayerID(CNetSys::CreateAccountID(false));
    return SGPrefs::GetString(idPreference, "");
}
void AccountMag::SetPlayerID(const std::string& id) {
    // An empty id is ignored, so the stored one stays.
    if (!id.empty()) SGPrefs::SetString(idPreference, id);
}

std::string AccountMag::EntryKey() {
    // Any length but 8 counts as no key: a stored key of 5 characters is replaced by a random one
    // of 8.
    if (SGPrefs::GetString(keyPreference, "").size() != 8) SetEntryKey(GameItemHelper::GetRandomKey(8));
    return SGPrefs::GetString(keyPreference, "");
}
void AccountMag::SetEntryKey(const std::string& key) {
    if (key.size() == 8) SGPrefs::SetString(keyPreference, key);
}

std::uint32_t AccountMag::Level() const {
    Ref<CNetSys> authority = CNetSys::Instance();
    // Level 1 is the answer until the authority exists.
    return authority ? authority->GetLevel() : 1;
}
std::string AccountMag::file_version() const { return SaveHeader().file_version; }
std::string AccountMag::package_name() const { return SaveHeader().package_name; }
bool AccountMag::firstGame() const {
    Ref<CNetSys> authority = CNetSys::Instance();
    return authority && authority->FirstGame;
}
