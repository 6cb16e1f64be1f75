#pragma once
// What differs between the purposes of videos, one row for each.
#include <cstdint>
#include <optional>
#include <span>

#include "game/player/account/AdCounter.h"
#include "game/player/ads/AdType.h"

struct AdPurpose {
    AdType type;
    const char* reportedAs;                 // in analytics events; null for one that the service does not know
    std::optional<AdCounter> counter = {};  // videos left today; none when only the day's total limits them
    std::uint32_t maximumValue = 0;         // the configuration value that refills it; 0: once a day
    int refusalText = 100032;               // "no more today"

    static std::span<const AdPurpose> All();
    static const AdPurpose& Of(AdType type);  // that of AdType::All for a number that is none
};
