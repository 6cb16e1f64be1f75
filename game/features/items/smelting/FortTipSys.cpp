/*
 * Lets the player pick how many of one offer to buy, shows the cost and places the order. OpenTip
 * keeps a copy of the offer with its caption and callback, then switches the overlay on. Draw
 * fills the view from these, DrawCost follows the picker, and Buy tells the callback the count
 * once the purchase has gone through.
 */
#include "game/features/items/smelting/FortTipSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Items.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "views/uishop/UISmeltFortPanel.h"

DESCRIBED(FortTipSys);

namespace {
constexpr int descriptionText = 10541;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::FortTip); }

void OpenForScript(const Rec<ItemFortData>& offer, const std::string& caption, FortTipSys::OnBought onBought) {
    // A script may pass no offer, and OpenTip takes a reference, so the test has to be here.
    if (offer) FortTipSys::OpenTip(*offer, caption, std::move(onBought));
}
}  // namespace

FortTipSys::FortTipSys() = default;
FortTipSys::~FortTipSys() = default;

void FortTipSys::Describe(Class<FortTipSys>& c) { c.base<CGameSystem>().function("OpenTip", &OpenForScript); }

void FortTipSys::OpenTip(const ItemFortData& offer, const std::string& caption, OnBought onBought) {
    // DrawCost and Buy read coinData without a test and depend on this one, which also leaves the
    // picker at least 1 to offer.
    if (offer.itemData.IsNullData() || !offer.coinData || offer.lastNum <= 0) return;
    Close();
    FortTipSys& tip = *Instance();
    tip.m_nowItem = offer;
    tip.btnText = caption;
    // Also overwrites a callback left from a window that was closed without a purchase.
    tip.OnCallback = std::move(onBought);
    CGameRoot::OverlapState(SystemEnum::FortTip);
}

void FortTipSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->BtnBuy, ClickSound::Button, [this] { Buy(); }}});
}

void FortTipSys::Draw() {
    if (!m_nowItem) return;
    const ItemBase& item = m_nowItem->itemData;
    SetPicture(CtrlUI->TopGemFlag, GameItemHelper::GetQualityFlagStr(int(item.ItemQuality())));
    ItemCells::Fill(*CtrlUI->UIBagItem, item);
    CtrlUI->NameText->SetText(ItemCells::ColoredName(item));
    CtrlUI->TypeText->SetText(ItemCells::KindName(item));
    CtrlUI->NumText->SetText(PageText(TextId::offersLeft, m_nowItem->lastNum));
    CtrlUI->DescText->SetText(PageText(descriptionText, item.ItemDesc()));
    CtrlUI->BtnText->SetText(btnText);
    CtrlUI->BatchUse->Set({.most = m_nowItem->lastNum}, [this](std::int64_t) { DrawCost(); });
    // With one left the picker is hidden but was still set above, since DrawCost and Buy take the
    // count from it.
    Show(CtrlUI->BatchUse, m_nowItem->lastNum > 1);
    DrawCost();
}

void FortTipSys::DrawCost() {
    const std::uint32_t coin = m_nowItem->coinData->id;
    const std::int64_t price = m_nowItem->singlePrice * CtrlUI->BatchUse->GetCount();
    CtrlUI->CoinCost->ShowText(coin, NeededOfOwned(price, Net().GetNum(coin)));
}

void FortTipSys::Buy() {
    if (!m_nowItem) return;
    const ItemFortData offer = *m_nowItem;
    const int count = int(CtrlUI->BatchUse->GetCount());
    // Owning exactly the price is enough: 60 coins pay for 3 at 20 each.
    if (Net().GetNum(offer.coinData->id) < offer.singlePrice * count)
        return MessageTipSys::ShowMessage(TextId::cannotPay);
    const bool isMap = offer.itemData.Type() == ItemType::E_Map;
    // A refused order leaves the window open and keeps the callback for another try.
    if (!(isMap ? Net().BuyFortMap(offer, count) : Net().BuyFortItem(offer, count))) return;
    Close();
    // Runs after Close, so that a tip opened by the callback is not closed again here.
    if (const OnBought call = std::exchange(OnCallback, nullptr)) call(std::uint32_t(count));
}
