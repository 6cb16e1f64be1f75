#pragma once
// The month cards as pages show them.
#include <string>

#include "game/player/account/MonthCardTerms.h"

const char* GetCardPicture(MonthCardType card);
std::string DescribeCard(
    const MonthCardTerms& card);  // what it gives, a line each, from the numbers that the rules use
