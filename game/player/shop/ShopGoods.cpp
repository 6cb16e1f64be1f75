/*
 * Draws the goods of both stores and answers for sales, refresh prices and the timetable.
 * GenerateShopData calls Draw once for each currency and shuffles the result; Draw gathers the
 * items that IsSoldFor and HasUse allow and makes records of random picks through Offer.
 * GenerateRealData picks nothing at random but the number of packs. Both return their goods
 * without touching the save, which is left to the caller.
 */
#include "game/player/shop/ShopGoods.h"

#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/items/ItemKinds.h"

namespace {
using Goods = List<Rec<SGShopOneCS>>;

struct Span {
    int least, most;
    int Draw() const { return GameItemHelper::GetRandomNum(least, most); }
};

constexpr int allGoods = 30, coinGoods = 5;
constexpr Span videoGoods{3, 7};
constexpr Span coinUnits{3, 9}, dearUnits{10, 49}, cheapUnits{15, 59};
constexpr int dearAbove = 50;  // diamonds
constexpr int lastStage = 2;   // of goods for diamonds and videos
constexpr std::uint32_t fullPrice = 100;
// The shares add up to 100, the range of the roll in GetSaleOff. The percent is what remains to be
// paid, so 80 takes a fifth off.
constexpr struct Sale {
    std::uint32_t percent;
    int share;
} sales[] = {{fullPrice, 60}, {80, 20}, {70, 16}, {60, 4}};
constexpr std::uint32_t experience[] = {
    AppHelper::exp_package,    AppHelper::exp_package_10m, AppHelper::exp_package_30m, AppHelper::exp_package_1h,
    AppHelper::exp_package_2h, AppHelper::exp_package_4h,  AppHelper::exp_package_8h};
constexpr int offeredDeals = 1;  // group of the table
constexpr int dealRefreshLess = 100;

bool IsSoldFor(const ResItemData& item, CoinType coin) {
    // Goods for coins leave here, so the stage limit below binds only the other currencies.
    if (coin == CoinType::Gold) return item.tab.shop_gold > 0;
    if (item.tab.equip_stage < 0 || item.tab.equip_stage > lastStage) return false;
    return coin == CoinType::Ad ? item.tab.shop_ad : item.tab.shop_diamond > 0;
}

Rec<SGShopOneCS> Good(std::uint32_t id, std::uint32_t count, std::uint32_t sale, CoinType coin) {
    auto good = Rec<SGShopOneCS>::Make();
    good->id = id;
    good->count = count;
    good->sale = sale;
    good->coin_type = std::uint32_t(coin);
    return good;
}

Rec<SGShopOneCS> Offer(const ResItemData& item, CoinType coin) {
    if (coin == CoinType::Ad) return Good(item.id, 1, fullPrice, coin);
    // A price of exactly 50 still counts as cheap: 50 draws from 15 to 59 units, 51 from 10 to 49.
    const Span units = coin == CoinType::Gold ? coinUnits : item.tab.shop_diamond > dearAbove ? dearUnits : cheapUnits;
    const auto count = std::uint32_t(units.Draw());
    return Good(item.id, count, ShopGoods::GetSaleOff(), coin);
}

// Adds so many items that are not among the goods yet: a purchase finds its good by the item.
void Draw(Goods& goods, CoinType coin, int count) {
    List<Rec<ResItemData>> pool;
    for (const Rec<ResItemData>& item : GetAllRecord<ResItemData>())
        if (IsSoldFor(*item, coin) && ShopGoods::HasUse(item->id) &&
            std::ranges::none_of(goods, [&](const auto& good) { return good->id == item->id; }))
            pool.Add(item);
    // TakeAny removes its pick from the pool, so no item comes twice. When the pool runs dry,
    // fewer goods are added than asked for.
    for (; count > 0 && !pool.empty(); --count) goods.Add(Offer(*TakeAny(pool), coin));
}
}  // namespace

Goods ShopGoods::GenerateShopData() {
    const int forVideos = videoGoods.Draw();
    Goods drawn, shuffled;
    // The order of the three calls decides who gets an item sold for several currencies: once
    // drawn for a video, it is left out of the later pools.
    Draw(drawn, CoinType::Ad, forVideos);
    Draw(drawn, CoinType::Gold, coinGoods);
    // Fills what remains of the 30: 22 goods after 3 for videos, 18 after 7.
    Draw(drawn, CoinType::Diamond, allGoods - forVideos - coinGoods);
    while (!drawn.empty()) shuffled.Add(TakeAny(drawn));
    return shuffled;
}

Goods ShopGoods::GenerateRealData() {
    Goods goods;
    for (const Rec<ResDealData>& deal : GetAllRecord<ResDealData>()) {
        const ResDealData::Row& row = deal->data;
        if (row.group != offeredDeals || row.deal_price == 0) continue;
        const auto packs = std::uint32_t(Span{row.good_num_min, row.good_num_max}.Draw());
        // The id is that of the deal, not of the item, and the count is in units: 4 packs of 10
        // are stored as 40. ShopCellData divides by the pack again for the price.
        goods.Add(Good(row.id, packs * row.per_good_num, fullPrice, CoinType::Item));
    }
    return goods;
}

std::uint32_t ShopGoods::GetSaleOff() {
    const int draw = Span{1, 100}.Draw();
    return sales[PickByWeight(std::span(sales), draw, [](const Sale& sale) { return sale.share; })].percent;
}

// The last level has no use for experience.
bool ShopGoods::HasUse(std::uint32_t item) {
    // The level is asked for only when the item is in the experience list; all others pass at
    // once.
    return std::ranges::count(experience, item) == 0 || !Net().IsAtHighestLevel();
}

DateTime ShopGoods::LastRefresh(DateTime now) {
    // Stands for yesterday's last refresh, used before the first hour of today. If the last hour
    // is 20, this is -4, which AddSeconds turns into 20:00 of the day before.
    int last = std::end(refreshHours)[-1] - 24;
    // Later matches overwrite earlier ones, so the hours must be in rising order.
    for (int hour : refreshHours)
        if (hour <= now.Hour()) last = hour;
    return now.Date().AddSeconds(last * 3600);
}

int ShopGoods::ShopRefreshPrice() { return Config(ConfigId::shopRefreshPrice); }
// With a shop price of 150 this is 50. Below 100 it turns negative, and Generate then refuses a
// paid refresh.
int ShopGoods::DealRefreshPrice() { return ShopRefreshPrice() - dealRefreshLess; }
