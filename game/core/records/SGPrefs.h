#pragma once
// Small values of this device that belong to no save record: settings, marks that something was seen, who the player
// is.
#include "engine/device/Preferences.h"

class SGPrefs {
public:
    static void SetBool(std::string_view flag, bool value) { Preferences::SetBool(flag, value); }
    static bool GetBool(std::string_view flag, bool defaultVal) { return Preferences::GetBool(flag, defaultVal); }
    static void SetInt(std::string_view flag, int value) { Preferences::SetInt(flag, value); }
    static int GetInt(std::string_view flag, int defaultVal) { return int(Preferences::GetInt(flag, defaultVal)); }
    static void SetString(std::string_view flag, std::string_view value) { Preferences::SetString(flag, value); }
    static std::string GetString(std::string_view flag, std::string_view defaultVal) {
        return Preferences::GetString(flag, defaultVal);
    }
    static void ClearAll() { Preferences::Wipe(); }
};
