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
    int priceStep;       // in the recharge row of the cards
    int skips;           // videos a day that pay without being watched
    int videosADay;      // over all purposes
    int offlineMinutes;  // of hosting a day
    float yieldBonus;    // share of coins and experience while away

    // Configuration values.
    std::uint32_t onlineValue, homeValue;  // more seconds and runs of hosting a day
    std::uint32_t buffSecondsValue;        // so much longer may the buff of a video run
    std::uint32_t diamondsValue;           // paid every new day

    int diamondsText;  // the page text that tells of those

    static const MonthCardTerms* Of(MonthCardType type);  // null for no card
};

// clang-format off
inline constexpr MonthCardTerms monthCards[] = {
    {.type = MonthCardType::CardOne, .days = 30, .priceStep = 0,
     .skips = 40, .videosADay = 250, .offlineMinutes = 30, .yieldBonus = 0.1f,
     .onlineValue = 1011, .homeValue = 1301, .buffSecondsValue = 2001, .diamondsValue = 2101, .diamondsText = 100175},
    {.type = MonthCardType::CardTwo, .days = 30, .priceStep = 1,
     .skips = 50, .videosADay = 350, .offlineMinutes = 60, .yieldBonus = 0.2f,
     .onlineValue = 1012, .homeValue = 1302, .buffSecondsValue = 2002, .diamondsValue = 2102, .diamondsText = 100176},
    {.type = MonthCardType::CardThree, .days = 30, .priceStep = 2,
     .skips = 60, .videosADay = 500, .offlineMinutes = 120, .yieldBonus = 0.5f,
     .onlineValue = 1013, .homeValue = 1303, .buffSecondsValue = 2003, .diamondsValue = 2103, .diamondsText = 100177},
    {.type = MonthCardType::CardForever, .days = 36000, .priceStep = 3,
     .skips = 1001, .videosADay = 1000, .offlineMinutes = 240, .yieldBonus = 1,
     .onlineValue = 1014, .homeValue = 1304, .buffSecondsValue = 2004, .diamondsValue = 2104, .diamondsText = 100178},
};
// clang-format on

inline const MonthCardTerms* MonthCardTerms::Of(MonthCardType type) {
    for (const MonthCardTerms& card : monthCards)
        if (card.type == type) return &card;
    return nullptr;
}
