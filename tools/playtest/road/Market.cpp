/*
 * Spends the player's coins and diamonds by fixed rules of thrift. Each function checks that its
 * part of the game is open and then buys through Net(); the fast reward is taken by a press on its
 * page. The purse is read anew for each decision, so earlier purchases narrow later ones.
 */
#include "tools/playtest/road/Market.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Heroes.h"
#include "game/core/tables/TableResMgr.h"
#include "game/features/activities/events/FastRewardSys.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemSmeltData.h"
#include "game/player/shop/ItemFortData.h"
#include "game/player/shop/ShopCellData.h"
#include "tools/playtest/play/Playthrough.h"
#include "tools/playtest/road/Openings.h"

namespace Market {
namespace {
constexpr std::uint64_t purseShares = 20;  // he gives one for a good or a smelting
constexpr std::int64_t keptOfEach = 150;
constexpr std::uint64_t keptDiamonds = 300;

// With 1000 coins a price of 50 passes, as 50 * 20 = 1000, and 51 does not. Multiplying avoids the
// rounding of a division.
bool IsCheap(std::int64_t coins) { return std::uint64_t(coins) * purseShares <= Net().GetCoin(); }
}  // namespace

void BuyForCoins() {
    if (!IsOpen(Opening::Town)) return;
    Net().AutoRefreshShop();
    for (const Rec<ShopCellData>& good : ShopCellData::Of(Net().GetShopData()))
        if (good->coinType == CoinType::Gold && good->itemNum > 0 && IsCheap(good->costNum()))
            Net().BuyShopItem(*good, good->itemNum, false);
}

void SmeltSurplus() {
    if (!IsOpen(Opening::Town)) return;
    for (const std::uint32_t material : AppHelper::smeltMaterials) {
        const std::int64_t owned = Net().GetNum(material);
        if (owned <= keptOfEach) continue;
        ItemSmeltData row(material, owned);
        // Of 200 owned, 50 are selected and 150 stay. The amount is set before the cost is read,
        // and a cost that is too high leaves the whole material unsmelted.
        row.setSelectedNum(owned - keptOfEach);
        if (IsCheap(row.goalCostCoin)) Net().SmeltItems({row});
    }
}

bool Forge(const List<SGReward>& cost) {
    // Buys one offer a round until nothing is lacking. On false, what was bought in earlier rounds
    // stays bought.
    while (const std::uint32_t lacking = Net().GetShortItem(cost)) {
        const ItemFortData offer(lacking);
        if (!IsOpen(Opening::Town) || offer.lastNum < 1 || !Net().BuyFortItem(offer, 1)) return false;
    }
    return true;
}

void BuyFastRewards(Playthrough& play) {
    if (!IsOpen(Opening::FastReward) || Net().GetAdCounter(AdCounter::FreeRewardLastAdNum) < 1 ||
        Net().GetDiamond() < keptDiamonds)
        return;
    FastRewardSys::OpenSys();
    play.GetGame().RunSeconds(Session::popupSeconds);
    play.Do("press TakeBtn");
}

void BuyHero(std::uint32_t id) {
    const Rec<ResHeroData> hero = GetRecordById<ResHeroData>(id);
    // Pay comes last because it takes the diamonds: nothing is paid while heroes are closed, and
    // nothing is unlocked without payment.
    if (!IsOpen(Opening::Heroes) || !Net().Pay({{AppHelper::gold_stone, std::int64_t(hero->data.price)}})) return;
    Net().UnLockHero(hero);
    Net().UseSkin(id, hero->skin_lst[0]);
}
}  // namespace Market
