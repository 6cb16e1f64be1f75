#pragma once
// The days of the sign-in calendar.
#include "game/core/rules/GameItemHelper.h"
#include "twins/activities.h"

// Whether it can be signed, today or later: from the first second of its date on.
inline bool HasBegun(const SGMonthSignOneCS& day, DateTime now) {
    return GameItemHelper::SecondsToDate(day.mark_day).Date().AddSeconds(1) <= now;
}
