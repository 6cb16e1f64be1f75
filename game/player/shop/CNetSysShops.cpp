// The shop and the merchant: when their goods change, and buying them.
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Activities.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "game/player/shop/ShopCellData.h"
#include "game/player/shop/ShopGoods.h"

namespace {
using Goods = List<Rec<SGShopOneCS>>;

// Runs two stores, the shop and the merchant, through the same functions. A Stall tells them where
// in shopCS a store keeps its goods, its count of refreshes and its last refresh, and how it
// draws, prices and reports. ResetWhenDue leads to Reset when enough hours have passed, and Reset
// to Generate, which replaces the goods, saves and announces. Buy takes units from a stored good
// and the price from the bag.
constexpr std::uint32_t refreshSound = 11300119;
constexpr double hoursBetweenRefreshes = 8;
namespace text {
constexpr int noRefreshLeft = 100019;
constexpr int tooFewCoins = 100021, tooFewDiamonds = 100022;
}  // namespace text

// Both constants below fill this in by position, so a new or moved field must change in the same
// place in each.
struct Stall {
    Goods SGShopRefreshCS::*goods;
    std::uint32_t SGShopRefreshCS::*refreshesLeft;
    std::int64_t SGShopRefreshCS::*lastRefresh;
    Goods (*draw)();
    int (*refreshPrice)();
    Pb::CNetMsgID notice;
    const char* reason;  // for the analytics, as the next
    void (*reportRefresh)();
};

constexpr Stall shop{&SGShopRefreshCS::shopOne_lst,
                     &SGShopRefreshCS::oneRefresh,
                     &SGShopRefreshCS::last_die_time,
                     ShopGoods::GenerateShopData,
                     ShopGoods::ShopRefreshPrice,
                     Pb::CNetMsgID::E_UpdateShop,
                     "刷新商城",
                     AnalyticsMgr::OnShopRefreshEvent};
constexpr Stall merchant{&SGShopRefreshCS::dealOne_lst,
                         &SGShopRefreshCS::dealRefresh,
                         &SGShopRefreshCS::deal_last_die_time,
                         ShopGoods::GenerateRealData,
                         ShopGoods::DealRefreshPrice,
                         Pb::CNetMsgID::E_UpdateDeal,
                         "刷新商旅",
                         AnalyticsMgr::OnDealRefreshEvent};

void Generate(CNetSys& net, const Stall& store, bool free, bool useRefresh) {
    std::uint32_t& left = (*net.shopCS).*store.refreshesLeft;
    // Holds for free draws too, so Reset has to write the count before it calls Generate.
    if (left == 0) return MessageTipSys::ShowMessage(text::noRefreshLeft);
    if (!free) {
        const int price = store.refreshPrice();
        // A negative price is refused first, since the cast to unsigned would turn it into a huge
        // sum.
        if (price < 0 || !net.ReduceMoney(CoinType::Diamond, std::uint64_t(price)))
            return MessageTipSys::ShowMessage(GoodsText::cannotPayRefresh);
        AnalyticsMgr::CostDiamond(store.reason, price);
        store.reportRefresh();
    }
    // Free and counted are separate choices: Reset draws free and uncounted. The reference leads
    // into shopCS, so the lower count goes out with the save below.
    if (useRefresh) --left;
    AudioMgr::PlaySound(refreshSound);
    (*net.shopCS).*store.goods = store.draw();
    net.LocalSaveShopData();
    Announce(store.notice);
}

// The time stored is the last scheduled hour from ShopGoods::LastRefresh, not the present moment,
// so a late visit does not push back the next refresh.
void Reset(CNetSys& net, const Stall& store) {
    if (!net.shopCS) return;
    (*net.shopCS).*store.refreshesLeft = std::uint32_t(Config(ConfigId::shopRefreshes));
    (*net.shopCS).*store.lastRefresh = ShopGoods::LastRefresh(PlatformTime::Now()).ToBinary();
    net.LocalSaveShopData();
    Generate(net, store, true, false);
}

void ResetWhenDue(CNetSys& net, const Stall& store) {
    const DateTime last = DateTime::FromBinary((*net.shopCS).*store.lastRefresh);
    // The absolute value makes a clock set back by eight hours or more cause a reset as well.
    // After a refresh at 8:00, 15:59 keeps the goods and 16:00 changes them.
    if (std::abs(GameItemHelper::CalDateDiff(PlatformTime::Now(), last)) >= hoursBetweenRefreshes) Reset(net, store);
}

int ShortText(std::uint32_t item) {
    if (item == AppHelper::coin_stone) return text::tooFewCoins;
    return item == AppHelper::gold_stone ? text::tooFewDiamonds : GoodsText::tooFewItems;
}

Rec<SGShopOneCS> InStock(const CNetSys& net, const Stall& store, const ShopCellData& cell) {
    // Looked up again by id, as the cell may be older than the goods. If a refresh has taken the
    // good away the result is null, and Buy refuses it.
    return RecordWith((*net.shopCS).*store.goods, &SGShopOneCS::id, cell.shopOneCs->id);
}

bool Buy(CNetSys& net, const Stall& store, const Rec<SGShopOneCS>& good, const ShopCellData& cell, int units,
         SGReward price) {
    if (!good || cell.itemData.IsNullData() || units < 1 || good->count < std::uint32_t(units)) return false;
    const List<SGReward> bought = {{cell.goodID, units}};
    // Room is tested before the payment, so a full bag costs nothing.
    if (!net.CheckRoomFor(bought)) return false;
    // A count of 0, as for a video, skips Pay altogether.
    if (price.count != 0 && !net.Pay({price})) {
        MessageTipSys::ShowMessage(ShortText(price.id));
        return false;
    }
    // The record is shared with the list in shopCS, so this changes the stock itself: 3 bought of
    // 5 leave 2, and soldout turns true at 0.
    good->count -= std::uint32_t(units);
    good->soldout = good->count == 0;
    net.AddItems(bought, true);
    net.LocalSaveShopData();
    Announce(store.notice);
    return true;
}
}  // namespace

void CNetSys::ResetShopData() { Reset(*this, shop); }
void CNetSys::ResetDealData() { Reset(*this, merchant); }
void CNetSys::AutoRefreshShop() { ResetWhenDue(*this, shop); }
void CNetSys::AutoRefreshDeal() { ResetWhenDue(*this, merchant); }
void CNetSys::GenerateShopData(bool free, bool useRefresh) { Generate(*this, shop, free, useRefresh); }
void CNetSys::GenerateDealData(bool free, bool useRefresh) { Generate(*this, merchant, free, useRefresh); }

bool CNetSys::BuyShopItem(const ShopCellData& good, int units, bool byAd) {
    if (good.dealData || (!byAd && good.singlePrice <= 0)) return false;  // without a price only a video buys it
    const std::uint32_t coin = good.PaidWith();
    const int price = byAd ? 0 : good.PriceOf(units);
    // What a video was watched for is given also when a delivery took it away meanwhile.
    const Rec<SGShopOneCS> stored = byAd ? good.shopOneCs : InStock(*this, shop, good);
    if (!Buy(*this, shop, stored, good, units, {coin, price})) return false;
    if (!byAd && coin == AppHelper::gold_stone) AnalyticsMgr::CostDiamond("购买" + good.itemData.ItemName(), price);
    return true;
}

bool CNetSys::BuyDealItem(const ShopCellData& good, int units) {
    // Only cells of the merchant's goods carry dealData, so a shop cell is turned away here, as a
    // merchant's cell is in BuyShopItem.
    return good.dealData &&
           Buy(*this, merchant, InStock(*this, merchant, good), good, units, {good.costItemID, good.PriceOf(units)});
}

// Refers to the live list, whose contents the next Generate replaces.
const Goods& CNetSys::GetShopData() const { return shopCS->shopOne_lst; }

const Goods& CNetSys::GetDealData() {
    // The exchange sets the mark and gives back the old one, so the goods are drawn on the first
    // call and later calls only read. The mark is set before ResetDealData, whose save then
    // includes it.
    if (std::exchange(shopCS->reset_deal, 1) == 0) ResetDealData();
    return shopCS->dealOne_lst;
}

std::uint32_t CNetSys::GetLastRefreshNum() const { return shopCS->oneRefresh; }
std::uint32_t CNetSys::GetLastRefreshDealNum() const { return shopCS->dealRefresh; }
