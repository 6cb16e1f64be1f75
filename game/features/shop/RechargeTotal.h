#pragma once
// The two sums of what was bought at the market, each with its steps of thanks: during the fair, and ever.
#include <cstdint>

#include "engine/base/Rec.h"

struct SGRechargeOneCS;

struct RechargeTotal {
    static const RechargeTotal fair, forever;
    static bool AnyHasStepToTake() { return fair.HasStepToTake() || forever.HasStepToTake(); }

    std::uint32_t row;  // of the recharge table
    const SGRechargeOneCS& (*state)();
    void (*take)(float amount);

    bool HasStepToTake() const;  // also when the fair is over
};
