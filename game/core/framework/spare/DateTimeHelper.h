#pragma once
// The network's time by the old Daytime protocol. These calls wait for the answer: not for the main thread. The game's
// clock is PlatformTime.
#include <string_view>

#include "game/core/types/DateTime.h"

class DateTimeHelper {
public:
    // The first server of the setting "time.daytime" that answers; 2016-01-01 when none does.
    static DateTime GetBeijingTime();
    // Whole seconds left of a time that began at `startTicks`, by the network's time.
    static std::uint32_t GetSeconds(std::int64_t startTicks, double leftSeconds);
    // "60461 24-05-03 15:59:58 50 0 0 541.1 UTC(NIST) *" in universal time.
    static DateTime Read(std::string_view answer);
};
