#pragma once
// What the month of signing in offers. The month itself is the authority's.
#include <array>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"

struct SGMonthSignOneCS;

// After so many signed days the player chooses a gem.
struct SignMilestone {
    std::uint32_t index, days;
    std::uint32_t shownItem;
    std::uint32_t gemLevel;

    bool IsReached() const;
    bool IsTaken() const;
    bool IsWaiting() const { return IsReached() && !IsTaken(); }
    List<SGReward> GetGems() const;  // one of each family
};

class SignCalendar {
public:
    static constexpr std::array<SignMilestone, 4> milestones{
        {{0, 7, 420101, 8}, {1, 15, 420102, 9}, {2, 23, 420103, 10}, {3, 30, 420104, 12}}};

    enum class DayState { Locked, Today, Missed, Signed };
    static DayState GetState(const SGMonthSignOneCS& day);
    static int CountBegun();  // days of this month
    static SGReward GetReward(const SGMonthSignOneCS& day);
    static bool IsAnythingWaiting();

    static void OfferToday(const SGMonthSignOneCS& day);  // taking its preview signs it
    static void WatchForMissed(const SGMonthSignOneCS& day);
};
