#pragma once
// Which player this is on this device. The player id and the entry key, which names the save files, are made at their
// first use; the main-key record holds them too and gives them back when the preferences were lost.
#include <cstdint>
#include <string>

#include "game/core/framework/Singleton.h"

class AccountMag : public TSingleton<AccountMag> {
public:
    static void Describe(Class<AccountMag>& c);
    static constexpr int keyLength = 8;  // characters of the entry key, and of all other keys of a save

    std::string Name;  // for scripts; the game neither fills nor stores it

    std::string Identify() const;  // of the device
    std::string PlayerID();
    void SetPlayerID(const std::string& id);  // an empty one is ignored
    std::string EntryKey();
    void SetEntryKey(const std::string& key);  // one of another length is ignored

    std::string BackupCode();  // by which the player finds his backups again

    std::string LoginTimeCache() const;  // of the last login on this device
    void SetLoginTimeCache(const std::string& time);

    std::uint32_t Level() const;
    std::string file_version() const;  // of the application that last wrote the save
    std::string package_name() const;
    bool firstGame() const;
};
