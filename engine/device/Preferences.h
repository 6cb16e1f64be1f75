#pragma once
// Small values that outlive the program: choices of the player, keys, marks that something was seen.
// New names are on the disk when the call returns; changes follow within a second and on a thread, so that a slider may
// write each step of a drag.
#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

class Preferences {
public:
    // A name that is missing, or holds another kind, gives the fallback.
    static bool GetBool(std::string_view name, bool fallback = false);
    static std::int64_t GetInt(std::string_view name, std::int64_t fallback = 0);
    static float GetFloat(std::string_view name, float fallback = 0);
    static std::string GetString(std::string_view name, std::string_view fallback = {});
    static bool Has(std::string_view name);

    static void SetBool(std::string_view name, bool value);
    static void SetInt(std::string_view name, std::int64_t value);
    static void SetFloat(std::string_view name, float value);
    static void SetString(std::string_view name, std::string_view value);
    static void Remove(std::string_view name);
    static void Wipe();

    // Writes what still waits. False when the disk refuses; the values stay and the next change tries again.
    static bool Save();
    // Writes, then reads the file of the device's data folder anew at the next use.
    static void Reload();

    // Before a change that must reach the disk together with other files, or not at all. Nothing is written from here
    // on, not even by Save, until whoever writes those files has taken this one along and told that it stands.
    static void Hold();
    struct HeldFile {
        std::filesystem::path path;
        std::string text;
        std::function<void(bool worked)> written;  // to be called once, on any thread; the next write waits for it
    };
    static std::optional<HeldFile> HandOver();  // nothing unless they are held
};
