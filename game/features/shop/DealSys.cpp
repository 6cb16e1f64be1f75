/*
 * Supplies the merchant's goods, prices and refreshing to the common Store page and keeps her
 * stock current. SysInit fills and refreshes the stock and listens for the hours; BindFunc
 * connects the page when there is one.
 */
#include "game/features/shop/DealSys.h"

#include "game/core/records/SGBaseTypeSignal.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/features/shop/Store.h"
#include "game/player/CNetSys.h"
#include "game/player/shop/ShopGoods.h"

DESCRIBED(DealSys);

namespace {
// The functions capture nothing and ask Net() at each call, so this can be a constant and still
// gives the present stock.
constexpr Store merchant{.system = SystemEnum::Deal,
                         .notice = Pb::CNetMsgID::E_UpdateDeal,
                         .goods = [] { return ShopCellData::Of(Net().GetDealData()); },
                         .refreshesLeft = [] { return Net().GetLastRefreshDealNum(); },
                         .refreshPrice = ShopGoods::DealRefreshPrice,
                         .refresh = [] { Net().GenerateDealData(false, true); }};
}  // namespace

void DealSys::Describe(Class<DealSys>& c) {
    c.base<CGameSystem>()
        .function("OpenDealWin", &OpenDealWin)
        .function("GenerateRealData", &ShopGoods::GenerateRealData);
}

void DealSys::SysInit() {
    // Held by lifetime rather than by the page's scope, so that deliveries go on while the page is
    // closed.
    lifetime.Listen(Pb::CNetMsgID::E_Time_OneHour, [](const SGBaseTypeSignal* hour) {
        if (hour && Store::IsRefreshHour(hour->signal_int)) Net().AutoRefreshDeal();
    });
    CNetSys& net = Net();
    // An empty stock is filled first. The automatic refresh is asked for in either case, since the
    // hourly notice reaches only a running game.
    if (net.GetDealData().empty()) net.ResetDealData();
    net.AutoRefreshDeal();
}

void DealSys::BindFunc() { Bind(merchant.Open(CtrlUI->Store, scope)); }
