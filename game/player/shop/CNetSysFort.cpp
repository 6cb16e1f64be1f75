// The forge's daily stock of materials and of map items, each in three stages.
#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/Rolls.h"
#include "game/core/tables/Items.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "game/player/Operations.h"
#include "game/player/shop/ItemFortData.h"
#include "twins/activities.h"

namespace {
// Runs two stocks, materials and maps, through the same functions, which reach the lists and the
// restock counter by member pointers into the daily save. Fill sets each line to its day limit,
// Charge takes the payment and lowers the line, and Restock refills all stages for diamonds. The
// public methods choose the stock, and buying a map adds a roll for quality after Charge. They
// expect dailyCS to be loaded already.
constexpr int nothingMissingText = 805414;
// The shares add up to 100, the range of the roll in BuyFortMap. The index picked is added to the
// item id, so the order matters.
constexpr std::array mapShares = {50, 20, 15, 10, 5};  // of the offered quality and the four above it

struct Shelf {
    List<Rec<SGSmeltItemOneCS>> SGDailyCS::*stock;
    const AppHelper::DayLimits* limits;
};

struct Stock {
    Shelf stages[3];
    std::uint32_t SGDailyCS::*restocks;
};

constexpr Stock materials{{{&SGDailyCS::smeltlist_one, &AppHelper::fortItemOne},
                           {&SGDailyCS::smeltlist_two, &AppHelper::fortItemTwo},
                           {&SGDailyCS::smeltlist_three, &AppHelper::fortItemThree}},
                          &SGDailyCS::day_refresh_num};
constexpr Stock maps{{{&SGDailyCS::map_smeltlist_one, &AppHelper::fortMapOne},
                      {&SGDailyCS::map_smeltlist_two, &AppHelper::fortMapTwo},
                      {&SGDailyCS::map_smeltlist_three, &AppHelper::fortMapThree}},
                     &SGDailyCS::day_refresh_map_num};

void Fill(SGDailyCS& day, const Stock& stock) {
    for (const Shelf& shelf : stock.stages) {
        auto& lines = day.*shelf.stock;
        lines.clear();
        for (const auto& [item, most] : *shelf.limits)
            lines.Add(Rec<SGSmeltItemOneCS>::Make(SGSmeltItemOneCS{item, most}));
    }
}

// Stage 0 is sold with the first.
Rec<SGSmeltItemOneCS> FindLine(const SGDailyCS& day, const Stock& stock, std::uint32_t itemId, int stage) {
    // Stages 0 and 1 both lead to index 0, 2 to index 1 and 3 to index 2. Any other stage gives a
    // null record, which Left reports as 0 and Charge refuses.
    if (stage < 0 || stage > int(std::size(stock.stages))) return {};
    return RecordWith(day.*stock.stages[std::max(stage, 1) - 1].stock, &SGSmeltItemOneCS::id, itemId);
}

std::int64_t Left(const SGDailyCS& day, const Stock& stock, std::uint32_t itemId, int stage) {
    const Rec<SGSmeltItemOneCS> line = FindLine(day, stock, itemId, stage);
    return line ? line->day_last : 0;
}

// Takes the price from the bag and the pieces from the stock.
bool Charge(CNetSys& net, const Stock& stock, const ItemFortData& offer, int pieces) {
    if (offer.itemData.IsNullData() || !offer.coinData || pieces < 1) return false;
    const auto line = FindLine(*net.dailyCS, stock, offer.itemData.ItemID, offer.itemData.EquipStage());
    // Pay stands last in the chain, so a missing or short line is found before anything is paid.
    // Three pieces at 40 ask for 120.
    if (!line || line->day_last < pieces || !net.Pay({{offer.coinData->id, pieces * offer.singlePrice}})) return false;
    line->day_last -= pieces;
    net.LocalSaveDailyData();
    return true;
}

bool IsFull(const SGDailyCS& day, const Stock& stock) {
    return std::ranges::all_of(stock.stages, [&](const Shelf& shelf) {
        return std::ranges::all_of(*shelf.limits, [&](const auto& limit) {
            // An item that has a limit but no line in the save counts as not full, so a restock
            // can bring it in.
            const Rec<SGSmeltItemOneCS> line = RecordWith(day.*shelf.stock, &SGSmeltItemOneCS::id, limit.first);
            return line && line->day_last >= limit.second;
        });
    });
}

std::int64_t RestockPrice(const SGDailyCS& day, const Stock& stock) {
    // The counter holds the restocks already done: with a base price of 50 the first costs 50, the
    // second 100 and the third 150.
    return Config(ConfigId::restockPrice) * (std::int64_t(day.*stock.restocks) + 1);
}

void Restock(CNetSys& net, const Stock& stock) {
    // Tested before the payment, so a full stock costs no diamonds.
    if (IsFull(*net.dailyCS, stock)) return MessageTipSys::ShowMessage(nothingMissingText);
    if (!net.ReduceMoney(CoinType::Diamond, std::uint64_t(RestockPrice(*net.dailyCS, stock))))
        return MessageTipSys::ShowMessage(GoodsText::cannotPayRefresh);
    Fill(*net.dailyCS, stock);
    // Raised only after the price was worked out from the old count. Fill leaves the counter
    // alone.
    ++((*net.dailyCS).*stock.restocks);
    net.LocalSaveDailyData();
}
}  // namespace

void CNetSys::FillSmeltLists() {
    Fill(*dailyCS, materials);
    Fill(*dailyCS, maps);
    LocalSaveDailyData();
}

bool CNetSys::BuyFortItem(const ItemFortData& offer, int pieces) {
    if (!Charge(*this, materials, offer, pieces)) return false;
    AddItemOne(offer.itemData.ItemID, pieces, offer.itemData.ItemQuality(), true, true);
    return true;
}

bool CNetSys::BuyFortMap(const ItemFortData& offer, int pieces) {
    if (!Charge(*this, maps, offer, pieces)) return false;
    List<SGReward> bought;
    // Each piece rolls on its own, so three pieces may be three different items. This needs the
    // ids of rising qualities to follow one another: index 2 gives ItemID + 2.
    for (int i = 0; i < pieces; ++i) {
        const int better = PickByWeight(mapShares, GameItemHelper::GetRandomNum(1, 100), std::identity());
        AddReward(bought, {offer.itemData.ItemID + std::uint32_t(better), 1});
    }
    std::ranges::sort(bought, {}, &SGReward::id);
    AddItems(bought, true);
    return true;
}

void CNetSys::ResetFortItem() { Restock(*this, materials); }
void CNetSys::ResetFortMap() { Restock(*this, maps); }
// This and the next give the price of the next restock in diamonds, not a number of pieces left.
std::int64_t CNetSys::GetItemFortDayLast() const { return RestockPrice(*dailyCS, materials); }
std::int64_t CNetSys::GetMapFortDayLast() const { return RestockPrice(*dailyCS, maps); }

std::int64_t CNetSys::GetItemFortNum(std::uint32_t itemId, int stage) const {
    return Left(*dailyCS, materials, itemId, stage);
}

std::int64_t CNetSys::GetMapFortNum(std::uint32_t itemId, int stage) const {
    return Left(*dailyCS, maps, itemId, stage);
}
