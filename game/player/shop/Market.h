#pragma once
// What the market remembers of its customer: the packs of the week and of the day, and two sums of what he bought, each
// with steps of thanks. The authority changes them; the pages list the same entries:
//
//     for (const auto& pack : DatePacks::weekly.GetPacks()) Show(pack.terms->rewards, pack.stored->taked);
#include <cstdint>

#include "engine/base/Rec.h"

class CNetSys;
struct ConditionRewards;
struct SGDateGiftCS;
struct SGDateGiftOneCS;
struct SGGameCfgCS;
struct SGRechargeOneCS;
struct SGWarorderRewardOne;

// An entry of the save with its terms, which the table names by the price. Without terms it is left out.
template <class Stored>
struct MarketEntry {
    Rec<Stored> stored;
    const ConditionRewards* terms;
};

struct DatePacks {
    static const DatePacks weekly, daily;

    std::uint32_t row;  // of the table of packs
    Rec<SGDateGiftCS> SGGameCfgCS::*state;
    void (CNetSys::*buy)(float price);

    SGDateGiftCS& State() const;
    List<MarketEntry<SGDateGiftOneCS>> GetPacks() const;
};

struct RechargeTotal {
    static const RechargeTotal fair, forever;  // of what was bought during the fair, and ever
    static bool AnyHasStepToTake() { return fair.HasStepToTake() || forever.HasStepToTake(); }

    std::uint32_t row;  // of the recharge table
    Rec<SGRechargeOneCS> SGGameCfgCS::*state;
    void (CNetSys::*take)(float amount);

    SGRechargeOneCS& State() const;
    List<MarketEntry<SGWarorderRewardOne>> GetSteps() const;
    bool IsReached(const SGWarorderRewardOne& step) const;
    bool HasStepToTake() const;  // also when the fair is over
};
