#pragma once
// Fixed numbers that several subsystems share.
#include <string>

#include "engine/device/Settings.h"

class GameConstMgr {
public:
    // Drawing orders of what stands between the widgets of a page.
    static constexpr int sceneFx = 5, uiFx = 8, plantSortingOrder = 9, maskSortingOrder = 33, esoIconSortingOrder = 35,
                         outSortingOrder = 35, skillFx = 40, splashSortingOrder = 50;
    static constexpr float splashShowtime = 1.0f, splashInterval = 0.3f;  // seconds
    static constexpr unsigned MaxStar = 10;
    // The message server; without an address none is called.
    static std::string serverIP() { return Settings::Text("server.address"); }
    static int serverPort() { return Settings::Whole("server.port"); }
};
