#pragma once
// Where the save files lie. The backups are outside the data folder, so that they survive its end.
#include "engine/device/Device.h"

struct SavePaths {
    static std::filesystem::path gameDBPath() { return Device::GetDataFolder() / "gameData"; }
    static std::filesystem::path gameDBPathCache() { return Device::GetDataFolder() / ".gameDataCache"; }
    static std::filesystem::path gameDBPathBackUp() {
        const std::filesystem::path& data = Device::GetDataFolder();
        return data.parent_path() / (data.filename().string() + "-backup");
    }
};
