#pragma once
// Where a sensible player buys: the shop for coins, the forge for lamp oil, heroes and the fast reward for diamonds.
#include "game/core/types/SGReward.h"

class Playthrough;

namespace Market {
void BuyForCoins();                      // out of a small share of his purse
void SmeltSurplus();                     // into lamp oil
bool Forge(const List<SGReward>& cost);  // what he lacks of it; false when something is still short
void BuyFastRewards(Playthrough& play);
void BuyHero(std::uint32_t id);  // and plays that one, if he has the diamonds
}  // namespace Market
