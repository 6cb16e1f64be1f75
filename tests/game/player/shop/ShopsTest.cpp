/*
 * Tests what the shop, the merchant and the forge offer and what a purchase takes, and likewise
 * the packs of the day and the rewards for money spent. Most tests put a good or a table row of
 * their own in place, buy through CNetSys and then compare what the player has. Many restart the
 * game before they compare, so that the result has to come from the saved state; a restart can
 * also move the clock, which is how new hours and days begin. The random goods are judged over
 * many seeds.
 */
#include <map>

#include "engine/script/Script.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Items.h"
#include "game/player/shop/ItemFortData.h"
#include "game/player/shop/Market.h"
#include "game/player/shop/ShopCellData.h"
#include "game/player/shop/ShopGoods.h"
#include "tests/game/player/ProgressTest.h"
#include "twins/items.h"
#include "twins/settings.h"

namespace {
using enum CoinType;
constexpr std::uint32_t stone = AppHelper::time_stone;

class Shops : public ProgressTest {
protected:
    // Makes it the only good of the shop or the merchant.
    static ShopCellData Offer(std::uint32_t id, std::uint32_t count, CoinType coin, std::uint32_t sale = 100) {
        // The coin decides the list: Item goes to the merchant, anything else to the shop. The
        // whole list is replaced, so the good stands at index 0. The sale is the percentage of the
        // price still to pay: 80 makes 30 into 24.
        auto good = Rec<SGShopOneCS>::Make();
        good->id = id, good->count = count, good->sale = sale, good->coin_type = std::uint32_t(coin);
        (coin == Item ? Net().shopCS->dealOne_lst : Net().shopCS->shopOne_lst) = {good};
        return ShopCellData(good);
    }
    static void SetPrice(std::uint32_t item, int price) {
        auto& row = AppHelper::GetItemData(item)->tab;
        // One number for both coins, so a test can run the same sums with gold and with diamonds.
        row.shop_gold = row.shop_diamond = price;
    }
};

TEST_F(Shops, DrawsKeepTheirLimitsAndComeNearTheirShares) {
    std::map<std::uint32_t, double> sales;
    std::set<int> videoCounts, firstKinds;
    int priced = 0;
    // Fixed seeds make the shares below come out the same in each run.
    for (std::uint64_t seed = 1; seed <= 200; ++seed) {
        Random::Seed(seed);
        const auto cells = ShopCellData::Of(ShopGoods::GenerateShopData());
        std::map<CoinType, int> kinds;
        std::set<std::uint32_t> items;
        for (const auto& cell : cells) {
            items.insert(cell->goodID);
            ++kinds[cell->coinType];
            // The least and the most units of a good, by its coin: one for a video, 3 to 9 for
            // gold. The others depend on the price of one, with fewer units above 50.
            const auto [least, most] = cell->coinType == Ad     ? std::pair(1, 1)
                                       : cell->coinType == Gold ? std::pair(3, 9)
                                       : cell->singlePrice > 50 ? std::pair(10, 49)
                                                                : std::pair(15, 59);
            ASSERT_TRUE(cell->itemNum >= least && cell->itemNum <= most) << cell->goodID;
            ASSERT_TRUE(cell->coinType == Ad ? cell->saleNum == 100 : cell->singlePrice > 0);
            // Goods for a video always stand at 100 and would distort the shares, so they are not
            // counted.
            if (cell->coinType != Ad) ++sales[cell->shopOneCs->sale], ++priced;
        }
        // Counts different items, so a draw that repeats one and has no more than 30 goods fails.
        ASSERT_EQ(items.size(), 30u);
        ASSERT_EQ(kinds[Gold], 5);
        videoCounts.insert(kinds[Ad]);
        firstKinds.insert(int(cells[0]->coinType));
        for (const auto& cell : ShopCellData::Of(ShopGoods::GenerateRealData())) {
            const auto& row = cell->dealData->data;
            // The merchant sells in packs. The units must divide evenly, and the number of packs,
            // not of units, is what the row limits.
            const int packs = cell->itemNum / cell->itemNumPer;
            ASSERT_TRUE(cell->itemNum % cell->itemNumPer == 0 && packs >= row.good_num_min &&
                        packs <= row.good_num_max);
        }
    }
    EXPECT_EQ(videoCounts, (std::set{3, 4, 5, 6, 7}));
    EXPECT_EQ(firstKinds.size(), 3u) << "the goods are shuffled";
    // The four shares add up to 1, which leaves no room for another sale. A draw has at least 23
    // goods that are not for a video, so 200 draws give 4600 or more, enough for a tolerance of
    // 0.02.
    for (auto [sale, share] : {std::pair(100u, 0.6), {80, 0.2}, {70, 0.16}, {60, 0.04}})
        EXPECT_NEAR(sales[sale] / priced, share, 0.02) << sale;
}

TEST_F(Shops, ATableWithTooFewItemsGivesFewerGoods) {
    // The comparison gives a price of 1 to the stone and 0 to all other items, and no item may be
    // had for a video. That leaves a single item to draw from.
    for (const auto& item : GetAllRecord<ResItemData>())
        SetPrice(item->id, item->id == stone), item->tab.shop_ad = false;
    EXPECT_EQ(ShopGoods::GenerateShopData().Count(), 1);
}

TEST_F(Shops, ThePriceIsRoundedFromSinglePrecision) {
    // The exact prices are 3.5, 17.5 and 52.5, yet they go down, up and down. Rounding exact
    // halves up would give 4, 18 and 53, and rounding them to even 4, 18 and 52, so a change to
    // the type or the order of the calculation can break this.
    for (auto [units, each, price] : {std::tuple(1, 5, 3), {5, 5, 18}, {3, 25, 52}}) {
        SetPrice(stone, each);
        EXPECT_EQ(Offer(stone, std::uint32_t(units), Diamond, 70).costNum(), price);
    }
}

TEST_F(Shops, GoodsChangeAtTheThreeHoursAndForDiamonds) {
    Net().AutoRefreshShop();
    // Tells whether the step put other goods in the shop, by comparing the lists from before and
    // after it.
    const auto changes = [](auto step) {
        const auto before = Net().GetShopData();
        step();
        return before != Net().GetShopData();
    };
    const auto paid = [] { Net().GenerateShopData(false, true); };
    EXPECT_FALSE(changes(paid));
    EXPECT_TRUE(WasTold(100018));
    // Enough for one refresh more than Config(102) allows. The 150 that remain show that the last
    // refusal comes from the limit and not from a lack of diamonds.
    Give(diamonds, 150 * 11);
    for (int i = 0; i < Config(102); ++i) EXPECT_TRUE(changes(paid));
    EXPECT_FALSE(changes(paid));
    EXPECT_TRUE(WasTold(100019));
    EXPECT_EQ(Has(diamonds), 150);
    // From ten o'clock to 11:59, 12:00, 3:00, 3:59, 4:00, and back by half a day.
    for (auto [later, due] : {std::pair(119 * minute, false),
                              {minute, true},
                              {15 * hour, true},
                              {59 * minute, false},
                              {minute, true},
                              {-12 * hour, true}}) {
        // The steps add up, each starting from the time the last one reached. Going back twelve
        // hours from 4:00 lands on the afternoon before, and that must bring new goods too.
        Restart(later);
        EXPECT_EQ(changes([] { Net().AutoRefreshShop(); }), due) << Now().Text();
    }
    // The automatic changes must not add to the count of the paid ones.
    EXPECT_EQ(Net().GetLastRefreshNum(), std::uint32_t(Config(102)));
}

TEST_F(Shops, APurchaseTakesItsPriceAndItsStock) {
    SetPrice(stone, 10);
    for (auto [coin, item, refusal] : {std::tuple(Gold, coins, 100021), {Diamond, diamonds, 100022}}) {
        const ShopCellData good = Offer(stone, 3, coin, 80);
        // Three at 10 with a sale of 80 cost 24, so 23 is one short. The 77 given later make 100,
        // of which 76 must remain.
        Give(item, 23);
        EXPECT_FALSE(Net().BuyShopItem(good, 3, false));
        EXPECT_TRUE(WasTold(refusal));
        Give(item, 77);
        // There is money enough now, so these are refused for the number alone: none, fewer than
        // none, and one more than the stock of 3.
        for (int units : {-1, 0, 4}) EXPECT_FALSE(Net().BuyShopItem(good, units, false));
        EXPECT_TRUE(Net().BuyShopItem(good, 3, false));
        EXPECT_FALSE(Net().BuyShopItem(good, 1, false));
        Restart();
        EXPECT_EQ(Has(item), 76);
        EXPECT_TRUE(Net().GetShopData()[0]->soldout);
    }
    EXPECT_EQ(Has(stone), 6);
}

TEST_F(Shops, AGoodWithoutAPriceNeedsItsVideoAndEquipmentNeedsRoom) {
    SetPrice(stone, 0);
    // The last argument says whether the video was watched. It alone decides between these two
    // purchases.
    EXPECT_FALSE(Net().BuyShopItem(Offer(stone, 1, Ad), 1, false));
    EXPECT_TRUE(Net().BuyShopItem(Offer(stone, 1, Ad), 1, true));
    EXPECT_EQ(Has(stone), 1);

    SetPrice(AppHelper::base_weapon, 5);
    Give(coins, 10);
    // Room for one more piece. The two weapons cost exactly the 10 coins at hand, so only the bag
    // can be the reason for the refusal, and the coins must stay.
    Net().bagEquipCS->capacity = Net().bagEquipCS->array.Count() + 1;
    EXPECT_FALSE(Net().BuyShopItem(Offer(AppHelper::base_weapon, 2, Gold), 2, false));
    EXPECT_TRUE(WasTold(100087));
    EXPECT_EQ(Has(coins), 10);
}

TEST_F(Shops, TheMerchantChargesWholePacksOfWhatSheAsks) {
    EXPECT_EQ(Net().GetDealData().Count(), GetAllRecord<ResDealData>().Count());
    const ShopCellData ink = Offer(2, 30, Item);  // ten for twelve
    Give(ink.costItemID, 23);
    // 25 units hold two whole packs of ten, and the five over are not charged: 2 * 12 = 24, one
    // more than he has. Of the stock of 30, five remain.
    EXPECT_FALSE(Net().BuyDealItem(ink, 25));
    EXPECT_TRUE(WasTold(100108));
    Give(ink.costItemID, 1);
    EXPECT_TRUE(Net().BuyDealItem(ink, 25));
    Restart();
    EXPECT_EQ(std::tuple(Has(ink.goodID), Has(ink.costItemID), Net().GetDealData()[0]->count), std::tuple(25, 0, 5));

    Give(diamonds, 50);
    Net().GenerateDealData(false, true);
    EXPECT_EQ(Has(diamonds), 0);
    // An id without a row in the merchant's table cannot be bought, and Of leaves it out of the
    // cells.
    EXPECT_FALSE(Net().BuyDealItem(Offer(987654, 5, Item), 1));
    EXPECT_TRUE(ShopCellData::Of(Net().GetDealData()).empty());
}

TEST_F(Shops, TheForgeSellsItsDaysStockAndRestocksForMoreEachTime) {
    const ItemFortData offer(AppHelper::chaos_stone_2);
    const int stock = int(offer.lastNum);
    // One coin short of the whole stock. The next gift brings that coin and the price of one more
    // unit, so the purchase after it fails for want of stock, not of coins.
    Give(offer.coinData->id, offer.singlePrice * stock - 1);
    EXPECT_FALSE(Net().BuyFortItem(offer, stock));
    Give(offer.coinData->id, 1 + offer.singlePrice);
    EXPECT_TRUE(Net().BuyFortItem(offer, stock));
    EXPECT_FALSE(Net().BuyFortItem(offer, 1));
    Restart();
    EXPECT_EQ(std::pair(Has(AppHelper::chaos_stone_2), Has(offer.coinData->id)),
              std::pair(offer.lastNum, offer.singlePrice));

    // The first restock costs Config(142), the second twice and the third three times as much.
    // After three of the five shares are spent, the third restock is refused, and the last unit
    // bought stays missing from the stock.
    Give(diamonds, Config(142) * 5);
    Give(offer.coinData->id, offer.singlePrice);
    Net().ResetFortItem();
    for (int i = 0; i < 2; ++i) {
        Net().BuyFortItem(offer, 1);
        Net().ResetFortItem();
    }
    EXPECT_TRUE(WasTold(100018));
    EXPECT_EQ(Has(diamonds), Config(142) * 2);
    EXPECT_EQ(ItemFortData(AppHelper::chaos_stone_2).lastNum, stock - 1);
    // The maps have a count of their own, which restocking the items does not raise. ResetDaily
    // brings the items back to the same figure.
    EXPECT_EQ(Net().GetMapFortDayLast(), Config(142));
    Net().ResetDaily();
    EXPECT_EQ(Net().GetItemFortDayLast(), Config(142));
}

TEST_F(Shops, ForgedMapsComeInFiveQualities) {
    const ItemFortData offer(600011);
    // Pays for exactly 500 maps. The loop buys five at a time, renews the day's stock after each
    // purchase and ends when the coins are gone.
    Give(offer.coinData->id, offer.singlePrice * 500);
    while (Net().BuyFortMap(offer, 5)) Net().ResetDaily();
    std::int64_t all = 0;
    for (auto [map, count] : {std::pair(600011u, 250), {600012, 100}, {600013, 75}, {600014, 50}, {600015, 25}}) {
        // The spread allowed is three times the root of the expected count: about 47 around 250,
        // but 15 around 25. The sum below is exact, so no map may be lost or be of another kind.
        EXPECT_NEAR(double(Has(map)), count, 3 * std::sqrt(count));
        all += Has(map);
    }
    EXPECT_EQ(all, 500);
}

TEST_F(Shops, APackIsBoughtOnceUntilAStartOnAnotherDay) {
    auto& packs = GetRecordById<ResDateGiftData>(AppHelper::DAYGIFT_INT)->rewards;
    // Two packs at the same price: the first payment of 6 gives one stone, the second ten, and the
    // third finds nothing left to buy. That also explains the 12 counted as spent.
    packs = {{6, {}, {{stone, 1}}}, {6, {}, {{stone, 10}}}};
    Net().InitDayGift();
    for (int owned : {1, 11, 11}) {
        Net().BuyDayGift(6);
        EXPECT_EQ(Has(stone), owned);
        Restart(hour);
    }
    EXPECT_EQ(Net().gameCfg->recharge->money_overseas, 12);
    Restart(31 * day);  // the same day of another month
    // No pack costs 7, so this gives nothing. The 6 after it buys the first pack again, as another
    // day has begun.
    Net().BuyDayGift(7);
    Net().BuyDayGift(6);
    EXPECT_EQ(Has(stone), 12);
    EXPECT_EQ(Net().GetWhichWeek(), 9528);
}

TEST_F(Shops, APackFollowsItsPriceInTheTableOnTheNextDay) {
    auto& packs = GetRecordById<ResDateGiftData>(AppHelper::DAYGIFT_INT)->rewards;
    packs = {{6, {}, {{stone, 1}}}, {30, {}, {{stone, 10}}}};
    Net().InitDayGift();
    Net().BuyDayGift(6);
    // The table changes in the middle of a day on which the first pack was bought. Until the next
    // day that pack counts as bought, whatever its new price.
    packs = {{7, {}, {{stone, 1}}}, {30, {}, {{stone, 10}}}, {98, {}, {{stone, 100}}}};
    Restart(hour);
    Net().BuyDayGift(7);
    EXPECT_EQ(Has(stone), 1) << "today's pack was bought";
    Restart(day);
    // The new day offers all three packs at the new prices: 1 + 10 + 100 stones on top of the one
    // from yesterday.
    for (float price : {7, 30, 98}) Net().BuyDayGift(price);
    EXPECT_EQ(Has(stone), 112);
}

TEST_F(Shops, AnAmountThatReturnsToTheThanksIsNotPaidAgain) {
    auto& steps = GetRecordById<ResRechargeData>(AppHelper::FOREVERRECHARGE_INT)->condition_rewards;
    // Writes the steps anew, one stone for each, and restarts so that the stored list is matched
    // with the table.
    const auto offer = [&](const std::vector<float>& amounts) {
        steps.clear();
        for (float amount : amounts) steps.Add({amount, {}, {{stone, 1}}});
        Restart();
    };
    // Tries to take every step now in the table and gives the total of stones so far, so a step
    // that was paid before adds nothing.
    const auto takeAll = [&] {
        for (const ConditionRewards& step : steps) Net().ForeverRechargeTakeItem(step.condition);
        return Has(stone);
    };
    Net().gameCfg->foreverRecharge->list.clear();
    offer({6, 30, 98});
    EXPECT_EQ(takeAll(), 3);
    // 6 and 98 are paid already, so 18 and 45 bring the total from 3 to 5. When 30 returns below,
    // the stored list must still know that it was paid.
    offer({6, 18, 45, 98});
    const auto shown = RechargeTotal::forever.GetSteps();
    // The steps shown must be those of the table in its order, without the 30 that has dropped out
    // but is still remembered.
    EXPECT_TRUE(std::ranges::equal(
        shown, steps, {}, [](const auto& step) { return step.stored->condition_overseas; },
        &ConditionRewards::condition));
    EXPECT_EQ(takeAll(), 5);
    offer({6, 30, 98});
    EXPECT_EQ(takeAll(), 5);
}

TEST_F(Shops, AScriptBuys) {
    Give(diamonds, 100000);
    // He has diamonds but no gold, so a purchase must fail exactly for the goods in gold. Goods
    // for a video pass because the third argument says it was watched.
    EXPECT_TRUE(Script().Run(R"(
        local net = CNetSys.Instance()
        net:ResetShopData()
        for _, good in ipairs(net:GetShopData()) do
            local cell = ShopCellData(good)
            assert(net:BuyShopItem(cell, 1, cell.coinType == CoinType.Ad) == (cell.coinType ~= CoinType.Gold))
        end
        local offer = ItemFortData(210001)
        assert(offer.lastNum == 50 and not net:BuyFortItem(offer, 51))
        local pack = net.gameCfg.weekGift.list[1]
        net:BuyWeekGift(pack.money_overseas)
        assert(pack.buy))",
                             "shops"));
}
}  // namespace
