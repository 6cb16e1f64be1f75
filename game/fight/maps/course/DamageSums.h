#pragma once
// The damage that monsters took since the map was entered, by kind, on the maps that measure it.
// BattleCourse::Instance()->damage is the one of the running fight.
#include <cstdint>
#include <vector>

#include "game/core/types/SGAttrInfo.h"

struct DamageSums {
    // E_dam, E_mDam, E_eleHurtPt or E_dotDamPt; the amount is cut to a whole number.
    void AddAttrValue(SGAttrEnum kind, double amount);
    std::uint64_t GetallHurt() const { return dam + mDam + eleDam + dotDam; }

    struct Row {
        SGAttrEnum kind;
        std::uint64_t sum;
    };
    std::vector<Row> GetRows() const;  // those that are not 0, in the order above

    std::uint64_t dam = 0, mDam = 0, eleDam = 0, dotDam = 0;
};
