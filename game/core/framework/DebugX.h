#pragma once
// The development log: lines of the game itself, marked for the log viewer, behind one switch.
#include "engine/base/Log.h"

class DebugX {
public:
    inline static bool openLog = true;  // the root sets it: on where there is a debug console

    template <class... Args>
    static void Log(std::string_view text, const Args&... args) {
        if (openLog) ::Log::Info("<color=#FFFFFF>Editor:</color>{0}", Format(text, args...));
    }
    template <class... Args>
    static void LogWarning(std::string_view text, const Args&... args) {
        if (openLog) ::Log::Warning("<color=#FFAE00>Editor:</color>{0}", Format(text, args...));
    }
    template <class... Args>
    static void LogError(std::string_view text, const Args&... args) {
        if (openLog) ::Log::Error("<color=#FF1D00>Editor:</color>{0}", Format(text, args...));
    }
};
