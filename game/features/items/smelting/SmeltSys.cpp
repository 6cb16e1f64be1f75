/*
 * Runs a page of four tabs over two panels: two tabs smelt what the player owns, two sell offers,
 * and one of each pair is for maps. The open tab is shared state, as ShowsMaps picks ids, limits
 * and texts by it. For smelting, BuildRows fills the rows, Select ties the picker to one of them
 * and DrawTotals sums them up, until SmeltItems takes the whole list. For selling, DrawOffers
 * fills two grids, and a press hands the offer to FortTipSys, which calls back after a purchase.
 */
#include "game/features/items/smelting/SmeltSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/core/tables/Items.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Prices.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/smelting/FortTipSys.h"
#include "game/player/CNetSys.h"
#include "views/uishop/SmeltFortCell.h"
#include "views/uishop/SmeltItemCell.h"
#include "views/uishop/UISmeltPage.h"

DESCRIBED(SmeltSys);

namespace {
constexpr int chosenText = 10537, buyItemText = 10542, buyMapText = 10543;
constexpr int nothingChosenText = 805413;
constexpr std::size_t leastRows = 50;
constexpr std::int64_t buttonStep = 5;
constexpr std::uint32_t lampOil = 210040;

void SetSmeltItemView(SmeltItemCellView& view, const ItemSmeltData& row) {
    ItemCells::Fill(*view.UIBagItem, row.itemData, {.showOne = false});
    ItemCells::MarkChapter(*view.UIBagItem, row.itemData);
    // 25 chosen of 100 fill a quarter. An empty row has no total to divide by and shows 0.
    view.NumSlider->SetFill(row.totalNum > 0 ? float(double(row.selectedNum) / double(row.totalNum)) : 0);
    view.SelectItemNum->SetText(row.IsNull() ? "-/-" : PageText(chosenText, ShortNumber(row.selectedNum)));
}

void FillOffer(SmeltFortCellView& view, const ItemFortData& offer) {
    SetPicture(view.FxImg, GameItemHelper::GetShopQualityPath(int(offer.itemData.ItemQuality())));
    SetItemIcon(view.ItemIcon, offer.itemData.ItemID);
    view.RewardName->SetText(offer.itemData.ItemName());
    view.TodayLast->SetText(PageText(TextId::offersLeft, offer.lastNum));
    view.Price->ShowText(offer.coinData->id, Format("x{0}", offer.singlePrice));
    view.NotEnough->Show(offer.lastNum == 0);
}

// An offer that names nothing to pay with cannot be bought, and is left out.
std::vector<ItemFortData> OffersOf(const AppHelper::DayLimits& group) {
    std::vector<ItemFortData> offers;
    for (const auto& [item, most] : group)
        if (ItemFortData offer(item); offer.coinData) offers.push_back(std::move(offer));
    return offers;
}
}  // namespace

SmeltSys::SmeltSys() = default;
SmeltSys::~SmeltSys() = default;

void SmeltSys::Describe(Class<SmeltSys>& c) { c.base<CGameSystem>().function("OpenSys", &OpenSys); }

void SmeltSys::AddListener() {
    // The stock is a daily one, so a page left open past midnight has to draw it again.
    scope.Listen(Pb::CNetMsgID::E_Time_NewDay, [this] { DrawOffers(); });
}

void SmeltSys::BindFunc() {
    const UISmeltPageView& v = *CtrlUI;
    Bind({{v.BackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Smelt); }},
          {v.FortResetBtn, ClickSound::Close, [this] { Restock(); }}});
    const auto smelting = [this] { BuildRows(); };
    // The place is set here and not in DrawOffers, which also runs after a purchase, a restock or
    // a new day, when the player should not be moved.
    const auto offers = [this] {
        DrawOffers();
        CtrlUI->FortScrollLooper->SetPlace({0, 1});
    };
    // Both tabs of a pair share a panel and a callback, so the callback needs the new tab to count
    // as open already when it asks ShowsMaps.
    tabs.Bind(scope, {{TabType::ItemSmelt, v.ItemSmeltTab, v.SmeltPanel, smelting},
                      {TabType::ItemFort, v.ItemFortTab, v.FortPanel, offers},
                      {TabType::MapSmelt, v.MapSmeltTab, v.SmeltPanel, smelting},
                      {TabType::MapFort, v.MapFortTab, v.FortPanel, offers}});
    BindSmelting();
}

void SmeltSys::BindSmelting() {
    BatchPicker& batch = *CtrlUI->SmeltBatchUse;
    const auto stepBy = [&batch](std::int64_t step) {
        // The sum may leave the range, as in 3 - 5 = -2. Keeping it between least and most is left
        // to the picker, and the button for the most counts on that too.
        return [&batch, step] { batch.SetCount(batch.GetCount() + step); };
    };
    const auto smelt = [this] {
        // Takes the chosen counts of the whole list, not just of the selected row. After a success
        // the owned numbers have changed, so the rows are built again and the choices start over;
        // a refusal keeps them.
        if (Net().SmeltItems(rows)) BuildRows();
    };
    // The buttons go by fives, while the slider reaches every count.
    Bind({{PartOf(batch, "AddBtn"), ClickSound::Close, stepBy(buttonStep)},
          {PartOf(batch, "ReduceBtn"), ClickSound::Close, stepBy(-buttonStep)},
          {PartOf(batch, "MaxBtn"), ClickSound::Close, [&batch] { batch.SetCount(std::numeric_limits<int>::max()); }},
          {CtrlUI->SmeltOkBtn, ClickSound::Close, smelt}});
    ScrollViewLooper& list = *CtrlUI->SmeltScrollLooper;
    list.onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        SmeltItemCellView& view = *cell->GetNode().Get<SmeltItemCellView>();
        SetSmeltItemView(view, rows[index]);
        // Set at each filling, because a cell used again for another row would otherwise keep the
        // mark of the row it showed before.
        view.UIBagItem->Select_Image->Show(CtrlUI && CtrlUI->SmeltScrollLooper->GetSelectCells().Contains(index));
    };
    list.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool selected) {
        cell->GetNode().Get<SmeltItemCellView>()->UIBagItem->Select_Image->Show(selected);
    };
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        Select(index);
    };
}

void SmeltSys::Draw() {
    CtrlUI->Oil->SetItem(lampOil);
    tabs.Open(TabType::ItemSmelt);
}

void SmeltSys::BuildRows() {
    rows.clear();
    for (const std::uint32_t id : ShowsMaps() ? AppHelper::smeltMaps : AppHelper::smeltMaterials)
        if (const int owned = Net().GetItemNum(id); owned > 0) rows.emplace_back(id, owned);
    // Fills up with empty rows: 12 kinds owned get 38 more, while 60 stay 60. It also gives
    // Select(0) a row when the player owns nothing to smelt.
    rows.resize(std::max(rows.size(), leastRows));
    // Bound before the selection, since Select marks a cell of the looper by its index in these
    // rows.
    CtrlUI->SmeltScrollLooper->BindDataSource(this, rows, true);
    Select(0);
}

void SmeltSys::Select(int index) {
    const ItemSmeltData& row = rows[index];
    // Clearing first keeps one row marked at a time, the one the picker works on.
    CtrlUI->SmeltScrollLooper->ClearSelectCell();
    CtrlUI->SmeltScrollLooper->SelectCell(index, false);
    ItemCells::Fill(*CtrlUI->SmeltSelectItem, row.itemData);
    ItemCells::MarkChapter(*CtrlUI->SmeltSelectItem, row.itemData);
    CtrlUI->SmeltNameText->SetText(row.IsNull() ? PageText(nothingChosenText) : ItemCells::ColoredName(row.itemData));
    // Starting from the row's own count brings back an earlier choice when the player returns to
    // it, and least 0 lets him leave the row out again. The callback keeps the index rather than
    // the reference, as BuildRows replaces the elements.
    CtrlUI->SmeltBatchUse->Set({.least = 0, .most = row.totalNum, .start = row.selectedNum},
                               [this, index](std::int64_t count) {
                                   rows[index].setSelectedNum(count);
                                   DrawTotals();
                               });
    DrawTotals();
}

void SmeltSys::DrawTotals() {
    std::int64_t cost = 0, oil = 0;
    // Sums over the whole list because one press smelts the chosen counts of each row together.
    for (const ItemSmeltData& row : rows) {
        cost += row.goalCostCoin;
        if (std::uint32_t(row.goalItem) == lampOil) oil += row.goalTotalNum;
    }
    CtrlUI->SmeltCoin->ShowPrice(AppHelper::coin_stone, cost);
    CtrlUI->SmeltGoal->ShowText(lampOil, ShortNumber(oil));
    // Brings the slider and the number in the list's cells up to the count just picked.
    CtrlUI->SmeltScrollLooper->UpdateView();
}

void SmeltSys::DrawOffers() {
    // The new day and the callback of FortTipSys may both come when the page has no view.
    if (!CtrlUI) return;
    const bool maps = ShowsMaps();
    const auto drawGroup = [&](GridLayoutHelper& grid, const AppHelper::DayLimits& group) {
        const std::vector<ItemFortData> offers = OffersOf(group);
        // The offers are captured by value because the grid calls the function after this vector
        // is gone.
        grid.BindDataSource(int(offers.size()), [this, offers, maps](Node& cell, int index) {
            FillOffer(*cell.Get<SmeltFortCellView>(), offers[index]);
            // The stock is read again at the press: midnight may have passed since the cell was filled.
            OnPress(cell, [this, maps, id = offers[index].itemData.ItemID] {
                FortTipSys::OpenTip(ItemFortData(id), PageText(maps ? buyMapText : buyItemText),
                                    [this](std::uint32_t) { DrawOffers(); });
            });
        });
    };
    drawGroup(*CtrlUI->FortFrame1, maps ? AppHelper::fortMapOne : AppHelper::fortItemOne);
    drawGroup(*CtrlUI->FortFrame2, maps ? AppHelper::fortMapTwo : AppHelper::fortItemTwo);
    CtrlUI->FortDiamonds->ShowPrice(AppHelper::gold_stone,
                                    maps ? Net().GetMapFortDayLast() : Net().GetItemFortDayLast());
}

void SmeltSys::Restock() {
    // The open tab decides which of the two stocks is renewed, and the same tab is then drawn
    // again.
    ShowsMaps() ? Net().ResetFortMap() : Net().ResetFortItem();
    DrawOffers();
}
