/*
 * Turns a stored good into a cell with its item, currency and price. For coins, diamonds and
 * videos the stored id is the item itself, while for CoinType::Item it is a row of the deal table,
 * which names the item, the cost and the pack. PaidWith and PriceOf then tell CNetSys what to
 * charge.
 */
#include "game/player/shop/ShopCellData.h"

#include "game/core/records/SGShopRefreshCS.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Activities.h"
#include "game/core/tables/Items.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/types/LogOnce.h"
#include "game/core/types/Rounding.h"
#include "game/player/shop/ShopGoods.h"

namespace {
constexpr int priceOfUnknown = 100000;
}

ShopCellData::ShopCellData(Rec<SGShopOneCS> stored)
    : shopOneCs(stored),
      coinType(CoinType(stored->coin_type)),
      saleNum(int(stored->sale)),
      itemNum(int(stored->count)),
      soldoutFlag(stored->soldout) {
    if (coinType != CoinType::Item) {
        goodID = stored->id;
        itemData = ItemBase(goodID, itemNum);
        // Goods for videos get the diamond price too, so BuyShopItem can also sell them for
        // diamonds.
        if (const auto row = itemData.itemTab)
            singlePrice = coinType == CoinType::Gold ? row->tab.shop_gold : row->tab.shop_diamond;
        return;
    }
    dealData = GetRecordById<ResDealData>(stored->id);
    // Without the row goodID stays 0 and the item empty, so Of drops the cell and BuyDealItem
    // refuses it.
    if (!dealData) {
        LogOnce("ShopCellData dealData == null! one.id={0}", stored->id);
        return;
    }
    goodID = dealData->data.good_id;
    itemData = ItemBase(goodID, itemNum);
    costItemID = dealData->data.deal_id;
    singlePrice = int(dealData->data.deal_price);
    // At least 1, because PriceOf divides by it.
    itemNumPer = std::max(1, int(dealData->data.per_good_num));
}

List<Rec<ShopCellData>> ShopCellData::Of(const List<Rec<SGShopOneCS>>& goods) {
    List<Rec<ShopCellData>> cells;
    for (const Rec<SGShopOneCS>& good : goods)
        if (auto cell = Rec<ShopCellData>::Make(good); !cell->itemData.IsNullData() && ShopGoods::HasUse(cell->goodID))
            cells.Add(cell);
    return cells;
}

std::uint32_t ShopCellData::PaidWith() const {
    if (coinType == CoinType::Item) return costItemID;
    return coinType == CoinType::Gold ? AppHelper::coin_stone : AppHelper::gold_stone;
}

int ShopCellData::PriceOf(int units) const {
    // The division drops a broken pack: 7 units in packs of 3 at 50 make 2 packs, so 100.
    const std::int64_t full = std::int64_t(units / itemNumPer) * singlePrice;
    switch (coinType) {
        case CoinType::Item:
            return int(std::clamp<std::int64_t>(full, INT32_MIN, INT32_MAX));
        // Single precision in just this order: any other gives other prices.
        case CoinType::Gold:
        case CoinType::Diamond:
        case CoinType::Ad:
            // Five units at 30 with a saleNum of 80 come to about 120 before FloatInt.
            return FloatInt(float(full) * 0.01f * float(saleNum));
    }
    return priceOfUnknown;
}

void ShopCellData::ReduceDealItem(int units) {
    // Compared before itemNum goes down. Asking for 8 of 5 leaves 0.
    if (units >= itemNum) soldoutFlag = true;
    itemNum -= std::min(units, itemNum);
    itemData = ItemBase(goodID, itemNum);
}
