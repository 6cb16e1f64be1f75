#pragma once
// One good of the shop or the merchant, as pages show it and hand it back to the authority.
#include <cstdint>

#include "engine/base/Rec.h"
#include "game/player/items/ItemBase.h"
#include "game/player/items/ItemKinds.h"

template <class T>
class Class;
struct ResDealData;
struct SGShopOneCS;

struct ShopCellData {
    static void Describe(Class<ShopCellData>& c);
    explicit ShopCellData(Rec<SGShopOneCS> stored);
    static List<Rec<ShopCellData>> Of(const List<Rec<SGShopOneCS>>& goods);  // without those that are gone or useless

    Rec<SGShopOneCS> shopOneCs;
    CoinType coinType;
    Rec<ResDealData> dealData;  // the merchant's goods only, as costItemID
    std::uint32_t goodID = 0;
    ItemBase itemData;  // empty when the row is gone
    std::uint32_t costItemID = 0;
    int saleNum = 100;    // percent of the price
    int itemNumPer = 1;   // units in a pack
    int itemNum = 0;      // units left
    int singlePrice = 0;  // of a pack
    bool soldoutFlag = false;

    int RealSinglePrice() const { return singlePrice; }
    int RealSaleNum() const { return saleNum; }
    int RealItemNum() const { return itemNum; }
    int RealPerNum() const { return itemNumPer; }
    std::uint32_t PaidWith() const;  // an item id, also for coins and diamonds
    // The one price for cell, tip and charge. Only whole packs count.
    int PriceOf(int units) const;
    int costNum() const { return PriceOf(itemNum); }
    void ReduceDealItem(int units);  // this copy only, until the cells are made anew
};
