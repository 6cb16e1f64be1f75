#pragma once
// The game's side of the device: the right to use the shared storage, where backups lie, and the identifiers that
// scripts ask for.
#include <string>

#include "game/core/framework/Singleton.h"

class DeviceBaseControl : public TUSingleton<DeviceBaseControl> {
public:
    static void Describe(Class<DeviceBaseControl>& c);
    void Started() override;  // the screen follows the player's setting

    static std::string DeviceUUID();
    static bool CheckHasExternalPermission();
    static void RequestStoragePermission();

    // A phone's own side reports through these, by their names. Every text but "false" grants.
    void ReadExternalPermission(const std::string& answer);
    void HasExternalPermission(const std::string& answer);
    static void PrintLog(const std::string& text);
    bool HasAllExternalPermission() const { return android_read_permission && android_all_permission; }

private:
    bool android_read_permission = false, android_all_permission = false;
};

class GetIdentertyControl : public TUSingleton<GetIdentertyControl> {
public:
    static void Describe(Class<GetIdentertyControl>& c);

    // No advertising identifier is read from the device: both answer the application's.
    std::string IDFA() const;
    std::string UUID() const { return IDFA(); }
    std::string Identerty() const { return DeviceBaseControl::DeviceUUID(); }
};
