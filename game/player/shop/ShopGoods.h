#pragma once
// Draws the goods of the shop and the merchant, and knows when they change and what a change costs.
#include "engine/base/Rec.h"
#include "game/core/types/DateTime.h"

template <class T>
class Class;
struct SGShopOneCS;

class ShopGoods {
public:
    static void Describe(Class<ShopGoods>& c);
    static constexpr int refreshHours[] = {4, 12, 20};

    // 30 different items for videos, coins and diamonds, shuffled; fewer when the table has too few.
    static List<Rec<SGShopOneCS>> GenerateShopData();
    static List<Rec<SGShopOneCS>> GenerateRealData();  // the merchant's: always the same, in random numbers
    static std::uint32_t GetSaleOff();                 // percent of the price
    static bool HasUse(std::uint32_t item);            // to the player as he is now

    static DateTime LastRefresh(DateTime now);  // the latest of the refresh hours that is not after it
    static int ShopRefreshPrice();              // diamonds
    static int DealRefreshPrice();              // below 0 it is refused
};
