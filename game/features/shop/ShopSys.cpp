/*
 * Supplies the shop's goods, prices and refreshing to the common Store page, and does the hourly
 * work of the town. SysInit brings the stock up to date and subscribes OnTimeOneHour for as long
 * as the system lives; that function can also be called by name. BindFunc only matters while the
 * page is open.
 */
#include "game/features/shop/ShopSys.h"

#include "game/core/records/SGBaseTypeSignal.h"
#include "game/core/records/SGPrefs.h"
#include "game/core/records/SGShopRefreshCS.h"
#include "game/features/shop/Store.h"
#include "game/player/CNetSys.h"
#include "game/player/activities/YearMonster.h"
#include "game/player/shop/ShopGoods.h"

DESCRIBED(ShopSys);

namespace {
constexpr std::string_view stockedOnce = "newVersionShopTwo";  // a preference
constexpr int hostingRefillHour = 20;                          // the texts of hosting name it

// Goods and counts are asked of Net() at each call, so a page drawn after a delivery shows the new
// stock.
constexpr Store shop{.system = SystemEnum::Shop,
                     .notice = Pb::CNetMsgID::E_UpdateShop,
                     .goods = [] { return ShopCellData::Of(Net().GetShopData()); },
                     .refreshesLeft = [] { return Net().GetLastRefreshNum(); },
                     .refreshPrice = ShopGoods::ShopRefreshPrice,
                     .refresh = [] { Net().GenerateShopData(false, true); }};
}  // namespace

void ShopSys::Describe(Class<ShopSys>& c) {
    c.base<CGameSystem>()
        .function("OpenShopPanel", &OpenShopPanel)
        .function("OnTimeOneHour", &OnTimeOneHour)
        .function("GenerateShopData", &ShopGoods::GenerateShopData)
        .function("GetSaleOff", &ShopGoods::GetSaleOff);
}

void ShopSys::SysInit() {
    // A notice without its record names no hour and is passed over.
    lifetime.Listen(Pb::CNetMsgID::E_Time_OneHour, [](const SGBaseTypeSignal* hour) {
        if (hour) OnTimeOneHour(hour->signal_int);
    });
    // A preference that was never stored reads as false, so the stock is reset one time on such a
    // device. Later starts keep the stored goods and only ask for the automatic refresh.
    if (!SGPrefs::GetBool(stockedOnce, false)) {
        SGPrefs::SetBool(stockedOnce, true);
        Net().ResetShopData();
    }
    Net().AutoRefreshShop();
}

void ShopSys::OnTimeOneHour(int hour) {
    // Told of every hour, unlike the two steps below, which wait for theirs.
    YearMonster::RefreshYear(hour);
    CNetSys& net = Net();
    if (hour == hostingRefillHour) {
        net.ResetOfflineHostDayCount(false);
        net.ResetOnlineHostDayCount(false);
    }
    // Tested apart from the hosting hour, so one hour can both reset the allowances and bring
    // goods.
    if (Store::IsRefreshHour(hour)) net.AutoRefreshShop();
}

void ShopSys::BindFunc() { Bind(shop.Open(CtrlUI->Store, scope)); }
