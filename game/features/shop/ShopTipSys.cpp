/*
 * Shows one good of the shop or the merchant and sells it for its price or for a video.
 * OpenShopTip stores the good and the caller's callback as the offer, then Draw fills the window
 * from it. Buy and WatchVideo each work on a copy of the offer, because it can change before they
 * end, and both finish through Finish, which tells the caller. The number of units is read from
 * the batch picker whenever it is needed.
 */
#include "game/features/shop/ShopTipSys.h"

#include "engine/ui/Button.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/bag/BagLists.h"
#include "game/player/CNetSys.h"
#include "game/player/ads/AdController.h"

DESCRIBED(ShopTipSys);

namespace {
constexpr int ownedText = 10065;
// Of the window, and what it loses with each part that is hidden.
constexpr float fullHeight = 640, batchHeight = 120, costHeight = 68;

// The good's own dealData decides which of the two stocks is searched, so callers need not know
// where it came from.
bool IsInStock(const ShopCellData& good) {
    return (good.dealData ? Net().GetDealData() : Net().GetShopData()).Contains(good.shopOneCs);
}
}  // namespace

void ShopTipSys::Describe(Class<ShopTipSys>& c) { c.base<CGameSystem>().function("OpenShopTip", &OpenShopTip); }

void ShopTipSys::OpenShopTip(Rec<ShopCellData> good, OnBought callback, bool showAdBtn) {
    // A good that is missing, sold out or without an item is ignored before anything changes, so a
    // tip that is already open stays.
    if (!good || good->soldoutFlag || good->itemData.IsNullData()) return;
    Close();
    Instance()->offer = {good, std::move(callback), showAdBtn};
    CGameRoot::OverlapState(SystemEnum::ShopTip);
}

void ShopTipSys::Close() { CGameRoot::CloseOverlapState(SystemEnum::ShopTip); }

// A delivery takes away what the tip shows.
void ShopTipSys::AddListener() {
    for (const Pb::CNetMsgID notice : {Pb::CNetMsgID::E_UpdateShop, Pb::CNetMsgID::E_UpdateDeal})
        scope.Listen(notice, [this] {
            // Both notices run the same test on the good's own stock, so a delivery to the shop
            // leaves a tip for the merchant's good open.
            if (offer.good && !IsInStock(*offer.good)) Close();
        });
}

void ShopTipSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->BtnBuy, ClickSound::Button, [this] { Buy(); }},
          {CtrlUI->BtnAd, ClickSound::Button, [this] { WatchVideo(); }}});
    // While the slider moves, what the player has is shown shortened; the picker's own callback,
    // set in Draw, asks for the full number.
    scope.Listen(PartOf(*CtrlUI->BatchUse, "Slider").Get<Slider>()->onValueChanged,
                 [this](float) { DrawPrice(false); });
}

void ShopTipSys::Draw() {
    if (!offer.good) return CGameRoot::CloseOverlapState(SystemEnum::ShopTip);
    const ShopCellData& good = *offer.good;
    const bool several = good.RealItemNum() > 1, priced = good.RealSinglePrice() > 0;
    DrawItem();
    // The picker counts packs: 10 items in packs of 3 allow 3. The lower bound keeps one pack to
    // choose when the division gives 0.
    CtrlUI->BatchUse->Set({.most = std::max(1, good.RealItemNum() / good.RealPerNum())},
                          [this](std::int64_t) { DrawPrice(true); });
    Show(CtrlUI->BatchUse, several);
    Show(CtrlUI->BtnAd, offer.showAdBtn);
    Show(CtrlUI->BtnBuy, priced);
    Show(CtrlUI->Cost, priced);
    // Comes after the picker is set, since the price is worked out from its count.
    DrawPrice(false);
    Rect& window = *PartOf(*CtrlUI, "ViewRoot/Tweener/BgImg").GetRect();
    // A single priced item gives 640 - 120 = 520, several without a price give 640 - 68 = 572, and
    // with both parts hidden 452 remain.
    window.SetHeight(fullHeight - (several ? 0 : batchHeight) - (priced ? 0 : costHeight));
}

void ShopTipSys::DrawItem() const {
    const ItemBase& item = offer.good->itemData;
    SetPicture(CtrlUI->TopGemFlag, GameItemHelper::GetQualityFlagStr(int(item.ItemQuality())));
    ItemCells::Fill(*CtrlUI->UIBagItem, item);
    CtrlUI->NameText->SetText(ItemCells::ColoredName(item));
    CtrlUI->NumText->SetText(PageText(ownedText, BagLists::GetItemNum(item.ItemID)));
    CtrlUI->TypeText->SetText(ItemCells::KindName(item));
    CtrlUI->DescText->SetText(item.Type() == ItemType::E_Gem ? ItemCells::DescribeGem(item, "△", "\t")
                                                             : item.ItemDesc());
}

// The merchant's price stands against what the player has.
void ShopTipSys::DrawPrice(bool shortInFull) const {
    const ShopCellData& good = *offer.good;
    const int price = good.PriceOf(GetUnits());
    // For the shop's goods the price stands alone and is not coloured.
    if (!good.dealData) return CtrlUI->CoinCost->ShowText(good.PaidWith(), ToText(price));
    const std::int64_t owned = Net().GetNum(good.PaidWith());
    const bool enough = owned >= price;
    // When the player has too little and the caller asks for it, his amount is written in full, so
    // that shortening does not hide how much is missing.
    const std::string both =
        Format("{0}/{1}", ShortNumber(price), !enough && shortInFull ? ToText(owned) : ShortNumber(owned));
    CtrlUI->CoinCost->ShowText(good.PaidWith(), GreenOrRed(both, enough));
}

// Packs times their size: 3 packs of 5 are 15 units. Prices, purchases and the callback all count
// in units.
int ShopTipSys::GetUnits() const { return int(CtrlUI->BatchUse->GetCount()) * offer.good->RealPerNum(); }

void ShopTipSys::Buy() {
    // The purchase can send a notice, and the callback can open another tip, so the good and the
    // callback are kept here and not read from the member again.
    const Offer asked = offer;
    const ShopCellData& good = *asked.good;
    const int units = GetUnits();
    CNetSys& net = Net();
    // Only the merchant's goods are checked here. For the shop the result of BuyShopItem decides,
    // and a refusal leaves the tip open without calling back.
    if (good.dealData && Net().GetNum(good.PaidWith()) < good.PriceOf(units))
        return MessageTipSys::ShowMessage(TextId::cannotPay);
    if (good.dealData ? net.BuyDealItem(good, units) : net.BuyShopItem(good, units, false)) Finish(asked, units);
}

// The video pays the good that was asked for, whatever the tip shows by then.
void ShopTipSys::WatchVideo() {
    // The units are read when the video is asked for, so moving the picker later does not change
    // them. If the purchase fails afterwards, the callback does not run.
    AdController::Instance()->ShowPosAds(AdType::ShopBuy, [this, asked = offer, units = GetUnits()] {
        if (Net().BuyShopItem(*asked.good, units, true)) Finish(asked, units);
    });
}

void ShopTipSys::Finish(Offer bought, int units) {
    if (bought.callback) bought.callback(std::uint32_t(units));
    // The callback has run by now and may have opened a tip for another good; that one stays open.
    if (bought.good->goodID == offer.good->goodID) Close();
}
