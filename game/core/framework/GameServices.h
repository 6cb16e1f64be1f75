#pragma once
// What the clocks and the entry to the game ask of later subsystems. Each fills in its own; until then the plain answer
// holds, so that the framework runs alone.
#include <functional>
#include <string>

#include "engine/base/Log.h"
#include "engine/base/Rec.h"

struct SGEnrollRefreshOneCS;
struct SGMedicineOneCS;

struct GameServices {
    inline static std::function<bool()> isLogin = [] { return false; };
    inline static std::function<bool()> isPaused = [] { return false; };  // roles stand still
    inline static std::function<std::string()> getPlayerId = [] { return std::string(); };
    // A short message over everything, by page text or as it is.
    inline static std::function<void(int pageText)> showTip = [](int pageText) { Log::Info("tip {0}", pageText); };
    inline static std::function<void(const std::string&)> showMessage = [](const std::string& text) {
        Log::Info(text);
    };

    // The player's records.
    inline static std::function<std::int64_t()> getLastOnlineTime = [] { return std::int64_t(0); };  // a saved date
    inline static std::function<void()> setOfflineTime = [] {};  // the last online time becomes now
    inline static std::function<void()> readHangupTime = [] {};  // for the offline reward, before that
    inline static std::function<List<Rec<SGEnrollRefreshOneCS>>()> getRefreshBoxes = [] {
        return List<Rec<SGEnrollRefreshOneCS>>();
    };
    inline static std::function<List<Rec<SGMedicineOneCS>>()> getMedicines = [] {
        return List<Rec<SGMedicineOneCS>>();
    };
    inline static std::function<void(bool adult, bool checked)> setRealName = [](bool, bool) {};
    inline static std::function<void()> closeSave = [] {};   // the save is deleted: this run writes nothing any more
    inline static std::function<void()> countLogin = [] {};  // for the tasks of the day and of the running events

    // The message server. It is only called when the settings name one.
    inline static std::function<void(const std::string& address, int port)> openNetwork = [](const std::string&, int) {
    };
    inline static std::function<void()> closeNetwork = [] {};

    // What the root drives. Timers and pools come first in each fixed step, roles in each frame.
    inline static std::function<void()> tickTimers = [] {};
    inline static std::function<void()> markOnline = [] {};  // each minute of play
    inline static std::function<bool()> mayBackup = [] { return false; };
    inline static std::function<void()> backup = [] {};
    inline static std::function<void()> updateRoles = [] {};
};
