/*
 * Names and ids by platform: the Android name follows the current platform, the iOS name is fixed,
 * and the iOS game ids are read from the settings anew at each call.
 */
#pragma once
// How the partners of a platform know the game.
#include <string>

#include "engine/device/Settings.h"
#include "game/core/types/GamePlatform.h"

class GameConfig {
public:
    static std::string Android_APPID_DEVICE() {
        switch (CurrentPlatform()) {
            case GamePlatform::Platform_China:
                return "China";
            case GamePlatform::Platform_Overseas:
                return "Overseas";
            // A platform without its own case ends here.
            default:
                return "none";
        }
    }
    static constexpr const char* IOS_APPID_DEVICE = "IOS";
    static std::string IOS_AD_GameID_1() { return Settings::Text("video.ios.game1"); }
    static std::string IOS_AD_GameID_2() { return Settings::Text("video.ios.game2"); }
    static std::string IOS_AD_GameID_3() { return Settings::Text("video.ios.game3"); }
};
