#pragma once
// The list of activities.
#include "game/core/framework/GameSys.h"

class ActivitySys : public GameSys<ActivitySys> {
public:
    static bool GetActivityIsOpen(std::uint32_t version) { return false; }  // PENDING(activities)
    static bool ActivityRed() { return false; }  // PENDING(activities)
};
