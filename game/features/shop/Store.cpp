/*
 * Draws one page of goods and carries its clicks onward. Open sets the cell callbacks of the list,
 * listens for the notice and draws; each later notice reads goods, price and refreshes left again
 * through the function pointers of Store. A click on a cell goes through Choose to the tip page,
 * whose callback lowers the count in the good's record. The refresh button asks in a confirm
 * window before anything is paid.
 */
#include "game/features/shop/Store.h"

#include "game/core/resources/ConfirmWinSys.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/shop/ShopTipSys.h"
#include "game/player/shop/ShopGoods.h"
#include "views/uishop/Store.h"
#include "views/uishop/UIShopItem.h"

namespace {
namespace text {
constexpr int sale = 10060, refreshQuestion = 10062, refreshesLeft = 805703;
constexpr int firstDelivery = 10066;  // then one for each later hour, and tomorrow's first
}  // namespace text
constexpr int fullPrice = 100;

// Each part is shown or hidden anew, so that a cell filled before for another good keeps nothing
// of it.
void FillCell(UIShopItemView& cell, const ShopCellData& good) {
    const ItemBase& item = good.itemData;
    SetPicture(cell.FxImg, GameItemHelper::GetShopQualityPath(int(item.ItemQuality())));
    SetItemIcon(cell.ItemIcon, good.goodID);
    cell.NameText->SetText(item.ItemName());  // the frame tells the quality; its darker colours read badly so small
    cell.NumText->SetText(Format("×{0}", good.RealItemNum()));
    Show(cell.EquipStage, item.EquipStage() > 0);
    if (item.EquipStage() > 0)
        SetPicture(cell.EquipStage, GameItemHelper::GetEquipStageIcon(item.BossLevel() != 0, item.EquipStage()));

    const bool forVideo = good.coinType == CoinType::Ad;
    Show(cell.AdImage, forVideo);
    Show(cell.Price, !forVideo);
    // With dealData the price is shortened, otherwise it stands in full. For a video good the text
    // is set too, but stays hidden.
    cell.Price->ShowText(good.PaidWith(), good.dealData ? ShortNumber(good.costNum()) : ToText(good.costNum()));
    Show(cell.Plate, !good.soldoutFlag);
    Show(cell.SaleOut, good.soldoutFlag);
    Show(cell.OffSale, !good.soldoutFlag && good.RealSaleNum() != fullPrice);
    // A sale number of 70 gives the wording 7, the tenths still to pay, and 30, the percent taken
    // off.
    cell.OffText->SetText(PageText(text::sale, good.RealSaleNum() / 10, fullPrice - good.RealSaleNum()));
}

void Choose(Ref<ScrollViewLooper> list, const Rec<ShopCellData>& good, int index) {
    PlayClick();
    list->SelectCell(index, false);
    // The authority's notice comes a step later; until then the cell must not offer what is gone.
    const auto reduce = [good](std::uint32_t units) { good->ReduceDealItem(int(units)); };
    // The callback holds the good's record and not the cell, because a notice may bind new data to
    // the list while the tip is open.
    ShopTipSys::OpenShopTip(good, reduce, good->coinType == CoinType::Ad);
}

// Counts the deliveries of today that have come, the one of the current hour included. Were the
// hours 8, 12 and 18, then at 13 two would count and give 10068; from 18 on all three count and
// give 10069, tomorrow's first.
int NextDeliveryText() {
    const int now = PlatformTime::Now().Hour();
    return text::firstDelivery +
           int(std::ranges::count_if(ShopGoods::refreshHours, [&](int hour) { return hour <= now; }));
}
}  // namespace

bool Store::IsRefreshHour(int hour) { return std::ranges::count(ShopGoods::refreshHours, hour) != 0; }

std::vector<ButtonRow> Store::Open(const Ref<StoreView>& view, Scope& scope) const {
    const Ref<ScrollViewLooper> list = view->ScrollLooper;
    // Both callbacks must be set before the first Draw, which binds the data.
    list->onCellInit = [](Ref<ScrollViewCell> cell, int) {
        FillCell(*cell->GetNode().Get<UIShopItemView>(), *cell->GetData<Rec<ShopCellData>>());
    };
    list->onCellClick = [list](Ref<ScrollViewCell> cell, int index) {
        Choose(list, cell->GetData<Rec<ShopCellData>>(), index);
    };
    // The callbacks hold this, so the Store must outlive the scope and the buttons.
    scope.Listen(notice, [this, view] { Draw(*view, false); });
    Draw(*view, true);
    return {{view->BackBtn, ClickSound::Close, [this] { CGameRoot::CloseOverlapState(system); }},
            {view->RefreshBtn, ClickSound::Button, [this] { AskToRefresh(); }}};
}

void Store::Draw(StoreView& view, bool fromStart) const {
    const List<Rec<ShopCellData>> cells = goods();
    ShowPlayerId(*view.PlayerIDText);
    view.RefreshCost->ShowText(AppHelper::gold_stone, ToText(refreshPrice()));
    view.RefreshTimeText->SetText(PageText(NextDeliveryText()));
    view.RefreshesLeft->SetText(PageText(text::refreshesLeft, refreshesLeft()));
    view.NoGoods->Show(cells.empty());
    // The selection goes before the new list comes, since the same index may then mean another
    // good.
    view.ScrollLooper->ClearSelectCell();
    view.ScrollLooper->BindDataSource(cells, fromStart);
}

// Price and refreshes left are read when the window opens; refresh runs only from its second
// button, which then closes the window.
void Store::AskToRefresh() const {
    const std::string left = GameItemHelper::GetStrWithColor(ToText(refreshesLeft()), TextColor::Quality_Orange);
    ConfirmWinSys::OpenSys({.content = PageText(text::refreshQuestion, refreshPrice(), left),
                            .second = ConfirmTitleStr::Sure,
                            .onSecond = [this] {
                                refresh();
                                ConfirmWinSys::Close();
                            }});
}
