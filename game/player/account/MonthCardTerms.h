#pragma once
// What each month card gives.
#include <cstdint>

#include "game/player/account/MonthCardType.h"

class DateTime;
struct SGAccountDataCS;

// Of any account, also a ranked player's.
MonthCardType BestMonthCard(const SGAccountDataCS& account, DateTime now);
bool IsFreeOfVideos(const SGAccountDataCS& account, DateTime now);

struct MonthCardTerms {
    MonthCardType type;
    int days;
    int skips;                             // videos a day
    int offlineMinutes;                    // of hosting a day
    std::uint32_t onlineValue, homeValue;  // configuration values: more seconds and runs of hosting a day
    float yieldBonus;                      // share of coins and experience while away
    int priceStep;                         // in the recharge row of the cards

    static const MonthCardTerms* Of(MonthCardType type);  // null for no card
};

inline constexpr MonthCardTerms monthCards[] = {
    {MonthCardType::CardOne, 30, 40, 30, 1011, 1301, 0.1f, 0},
    {MonthCardType::CardTwo, 30, 50, 60, 1012, 1302, 0.2f, 1},
    {MonthCardType::CardThree, 30, 60, 120, 1013, 1303, 0.5f, 2},
    {MonthCardType::CardForever, 36000, 1001, 240, 1014, 1304, 1.f, 3},
};

inline const MonthCardTerms* MonthCardTerms::Of(MonthCardType type) {
    for (const MonthCardTerms& card : monthCards)
        if (card.type == type) return &card;
    return nullptr;
}
