// What scripts see of the shop, the merchant, the forge and the packs.
#include "game/core/records/SGShopRefreshCS.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "game/player/shop/ItemFortData.h"
#include "game/player/shop/ShopCellData.h"
#include "game/player/shop/ShopGoods.h"

// Binds the shop, merchant, forge and packs to the names that scripts call. DescribeShops adds the
// methods of CNetSys, and the other Describe functions expose the two offer types and the
// generator of goods. Scripts can build an offer and pass it back to the purchase methods. The
// quoted names are the contract with the scripts: a C++ member may be renamed freely, but a
// changed string breaks the scripts that use it.
SCRIPT_ARGUMENT(ItemFortData)
SCRIPT_ARGUMENT(ShopCellData)

void CNetSys::DescribeShops(Class<CNetSys>& c) {
    // Some entries do other than their names suggest. GetItemFortDayLast and GetMapFortDayLast
    // give restock prices, while GetItemFortNum and GetMapFortNum give the pieces left.
    // GetDealData can draw and save goods on its first call. WhichDay has no CNetSys method behind
    // it and reads Now().Day(), whereas GetWhichWeek counts days since 2000, so the two must not
    // be compared.
    c.method("ResetShopData", &CNetSys::ResetShopData)
        .method("ResetDealData", &CNetSys::ResetDealData)
        .method("AutoRefreshShop", &CNetSys::AutoRefreshShop)
        .method("AutoRefreshDeal", &CNetSys::AutoRefreshDeal)
        .method("GenerateShopData", &CNetSys::GenerateShopData)
        .method("GenerateDealData", &CNetSys::GenerateDealData)
        .method("BuyShopItem", &CNetSys::BuyShopItem)
        .method("BuyDealItem", &CNetSys::BuyDealItem)
        .method("GetShopData", &CNetSys::GetShopData)
        .method("GetDealData", &CNetSys::GetDealData)
        .method("GetLastRefreshNum", &CNetSys::GetLastRefreshNum)
        .method("GetLastRefreshDealNum", &CNetSys::GetLastRefreshDealNum)
        .method("FillSmeltLists", &CNetSys::FillSmeltLists)
        .method("BuyFortItem", &CNetSys::BuyFortItem)
        .method("BuyFortMap", &CNetSys::BuyFortMap)
        .method("ResetFortItem", &CNetSys::ResetFortItem)
        .method("ResetFortMap", &CNetSys::ResetFortMap)
        .method("GetItemFortNum", &CNetSys::GetItemFortNum)
        .method("GetMapFortNum", &CNetSys::GetMapFortNum)
        .method("GetItemFortDayLast", &CNetSys::GetItemFortDayLast)
        .method("GetMapFortDayLast", &CNetSys::GetMapFortDayLast)
        .method("CheckInitWeekGift", &CNetSys::CheckInitWeekGift)
        .method("CheckInitDayGift", &CNetSys::CheckInitDayGift)
        .method("InitWeekGift", &CNetSys::InitWeekGift)
        .method("InitDayGift", &CNetSys::InitDayGift)
        .method("FreshWeekGift", &CNetSys::FreshWeekGift)
        .method("FreshDayGift", &CNetSys::FreshDayGift)
        .method("GetWhichWeek", &CNetSys::GetWhichWeek)
        .method("WhichDay", [](CNetSys&) { return std::int64_t(Now().Day()); })
        .method("BuyWeekGift", &CNetSys::BuyWeekGift)
        .method("BuyDayGift", &CNetSys::BuyDayGift);
}

// The pack size reaches scripts only as RealPerNum. The readOnly entries are bound to methods, so
// costNum follows itemNum after ReduceDealItem.
void ShopCellData::Describe(Class<ShopCellData>& c) {
    c.constructor<Rec<SGShopOneCS>>()
        .field("shopOneCs", &ShopCellData::shopOneCs)
        .field("coinType", &ShopCellData::coinType)
        .field("goodID", &ShopCellData::goodID)
        .field("itemData", &ShopCellData::itemData)
        .field("costItemID", &ShopCellData::costItemID)
        .field("saleNum", &ShopCellData::saleNum)
        .field("itemNum", &ShopCellData::itemNum)
        .field("singlePrice", &ShopCellData::singlePrice)
        .field("soldoutFlag", &ShopCellData::soldoutFlag)
        .readOnly("RealSinglePrice", &ShopCellData::RealSinglePrice)
        .readOnly("RealSaleNum", &ShopCellData::RealSaleNum)
        .readOnly("RealItemNum", &ShopCellData::RealItemNum)
        .readOnly("RealPerNum", &ShopCellData::RealPerNum)
        .readOnly("costNum", &ShopCellData::costNum)
        .method("PriceOf", &ShopCellData::PriceOf)
        .method("ReduceDealItem", &ShopCellData::ReduceDealItem);
}
DESCRIBED(ShopCellData);

// lastNum is read when the offer is built, and purchases do not update it, so a script needs a new
// offer after buying or restocking.
void ItemFortData::Describe(Class<ItemFortData>& c) {
    c.constructor<std::uint32_t>()
        .field("itemData", &ItemFortData::itemData)
        .field("lastNum", &ItemFortData::lastNum)
        .field("singlePrice", &ItemFortData::singlePrice);
}
DESCRIBED(ItemFortData);

// The two generators only return a fresh draw. To put new goods into the save, scripts have to
// call GenerateShopData or GenerateDealData on CNetSys.
void ShopGoods::Describe(Class<ShopGoods>& c) {
    c.function("GenerateShopData", &GenerateShopData)
        .function("GenerateRealData", &GenerateRealData)
        .function("GetSaleOff", &GetSaleOff)
        .function("ShopRefreshPrice", &ShopRefreshPrice)
        .function("DealRefreshPrice", &DealRefreshPrice);
}
DESCRIBED(ShopGoods);
