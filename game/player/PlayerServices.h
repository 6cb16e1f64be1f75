#pragma once
// What the authority asks of later subsystems while it loads, fills and keeps the records. Each fills in its own before
// the game starts; what stands here does without them and harms no record.
#include <cstdint>
#include <functional>
#include <string>

#include "engine/base/Rec.h"

struct SGPetOneCS;

struct PlayerServices {
    std::function<void()> LogInGame = [] {};  // to the statistics

    // Rules that the first filling of the records needs.
    std::function<void()> checkEvents = [] {};     // newbie, festival, recharge, war orders, gifts
    std::function<void()> mainMapChanged = [] {};  // the offline map follows it
    std::function<void(const std::string& activity)> RefreshGiftActivity = [](auto&) {};
    std::function<void(const std::string& activity)> RefreshActivitySwap = [](auto&) {};
    std::function<void()> resetAdCounters = [] {};       // today's advertisements of every kind
    std::function<int()> adCoolDown = [] { return 0; };  // seconds
    std::function<Rec<SGPetOneCS>(std::uint32_t petId)> GetTopPetOneCS;      // empty: old pets wait for it
    std::function<void()> FreshPetRecruitPoolOnly = [] {};
};
