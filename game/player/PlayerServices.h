#pragma once
// What the authority asks of later subsystems while it loads, fills and keeps the records. Each fills in its own before
// the game starts; what stands here does without them and harms no record.
#include <cstdint>
#include <functional>
#include <string>



struct PlayerServices {

    // Rules that the first filling of the records needs.
    std::function<void()> checkEvents = [] {};     // newbie, festival, recharge, war orders, gifts
    std::function<void()> mainMapChanged = [] {};  // the offline map follows it
    std::function<void(const std::string& activity)> RefreshGiftActivity = [](auto&) {};
    std::function<void(const std::string& activity)> RefreshActivitySwap = [](auto&) {};
};
