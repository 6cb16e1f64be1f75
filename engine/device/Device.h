#pragma once
// What the game asks of the machine it runs on. Phones answer through their system, a desktop with what it has.
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

class Device {
public:
    static std::string GetVersion();     // of the application: "2.5.11"
    static std::string GetIdentifier();  // of the application: "com.example.game"
    // The same for this device in every run, also after the player wiped the game's data.
    static std::string GetId();

    // Where the player's files live; made at the first use.
    static const std::filesystem::path& GetDataFolder();
    // What was installed with the application, read only.
    static const std::filesystem::path& GetPackageFolder();
    static void SetDataFolder(std::filesystem::path folder);
    // Keeps the data folder for this program until it ends, however it ends. False when another one has it.
    static bool LockDataFolder();
    static void SetPackageFolder(std::filesystem::path folder);

    // Whether any network is up; it says nothing of a server.
    static bool IsReachable();
    static void SetReachable(std::optional<bool> answer);  // a test's own answer; none gives back the real one

    static std::string GetClipboard();
    static void SetClipboard(const std::string& text);
    // Shows a web address in the player's browser. Only http and https are opened.
    static bool OpenAddress(const std::string& address);
    // Null gives back the browser.
    static void SetAddressOpener(std::function<bool(const std::string& address)> opener);

    // Keeps the screen from going dark; off, it does as the system is set.
    static void KeepAwake(bool on);

    // Rights that the player gives, such as "storage". A desktop gives all of them unless the setting
    // "device.refuses" names some, separated by blanks; asking for one then grants it.
    static bool HasPermission(std::string_view permission);
    static void AskPermission(std::string_view permission);
};
