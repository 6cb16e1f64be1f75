#pragma once
// The road has three stages, counted from 1. Stones and tickets are an item of their own in each.
#include <algorithm>
#include <cstdint>

namespace Stages {
constexpr int count = 3;

// A stage that does not exist counts as the nearest one.
constexpr std::uint32_t ItemOf(std::uint32_t itemOfFirstStage, int stage) {
    constexpr std::uint32_t idsApart = 1000;
    return itemOfFirstStage + idsApart * std::uint32_t(std::clamp(stage, 1, count) - 1);
}

// Whether an item is that stone or ticket, of whichever stage.
constexpr bool IsAny(std::uint32_t item, std::uint32_t itemOfFirstStage) {
    for (int stage = 1; stage <= count; ++stage)
        if (item == ItemOf(itemOfFirstStage, stage)) return true;
    return false;
}
}  // namespace Stages
