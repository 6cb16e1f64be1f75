/*
 * Fills the parts that several map pages share: item grids, the chapter picture, the hosting rules
 * and the online time. ShowMapGrid sorts and then hands on to ShowHostGrid, which sets the options
 * common to both. Rules go from MapHostSys to the toggles and back through BindRule, with nothing
 * kept here.
 */
#include "game/features/hosting/MapCells.h"

#include "game/core/names/SharedId.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/names/TextId.h"
#include "game/features/hosting/MapHostSys.h"
#include "game/features/items/ItemCells.h"
#include "game/fight/maps/course/Revives.h"
#include "game/player/CNetSys.h"
#include "game/player/Operations.h"
#include "game/player/ads/AdController.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"
#include "views/uimap/UIHostRules.h"

namespace {
constexpr int emptyCells = 30;
constexpr int reviveText = 804242;

// The stored value is set silently and before listening, so only the player's own change reaches
// `store`.
void BindRule(Scope& scope, Toggle& toggle, bool on, void (*store)(bool)) {
    toggle.SetOnSilently(on);
    scope.Listen(toggle.onValueChanged, store);
}
}  // namespace

void ShowChapterPicture(const Ref<Image>& image, int chapter) {
    // Pictures lie in chapter order after a base id: chapter 3 takes `chapterPictures` + 3.
    SetPicture(image, SharedId::chapterPictures + std::uint32_t(chapter));
}

void SetHostStoneView(UIStoneUseCellView& cell, const ItemBase& item) {
    ItemCells::Fill(*cell.Cell, item, {.showTxtInfo = false});
}

List<ItemBase> ItemsOf(const List<Rec<SGKeyValue>>& lines) { return ItemBase::FromRewards(ToRewards(lines)); }

void ShowHostGrid(ItemGrid& grid, List<ItemBase> items, GridTap tap, bool backToStart) {
    ItemGridOptions options{.cell = {.marksPackage = true},
                            .padTo = items.Count() + emptyCells,
                            .backToStart = backToStart,
                            .onFill = ItemCells::MarkChapter};
    // An empty handler takes the place of the grid's own answer to a tap; for OpensTip `onTap` is
    // left as it was.
    if (tap == GridTap::OnlySelects) options.onTap = [](const ItemBase&, int) {};
    grid.Show(std::move(items), std::move(options));
}

void ShowMapGrid(ItemGrid& grid, List<ItemBase> maps, GridTap tap, bool backToStart) {
    // Highest means the item id, so 3, 9, 5 becomes 9, 5, 3. The list came by value, and the
    // caller's order stays.
    std::ranges::sort(maps, std::greater(), &ItemBase::ItemID);
    ShowHostGrid(grid, std::move(maps), tap, backToStart);
}

void ShowRevivePrice(Toggle& rule) {
    // Needs a child named "Text" on the toggle. The price is written once per call and doesn't
    // follow later changes.
    PartOf(rule, "Text").Get<Text>()->SetText(PageText(reviveText, Revives::GetPrice()));
}

void BindHostRules(Scope& scope, UIHostRulesView& view) {
    BindRule(scope, *view.Condition1, MapHostSys::AutoAvoidWords(), MapHostSys::SetAutoAvoidWords);
    BindRule(scope, *view.Condition2, MapHostSys::AutoImproveQuality(), MapHostSys::SetAutoImproveQuality);
    BindRule(scope, *view.Condition3, MapHostSys::AutoReborn(), MapHostSys::SetAutoReborn);
    ShowRevivePrice(*view.Condition3);
    BindRule(scope, *view.Condition4, MapHostSys::AutoMist(), MapHostSys::SetAutoMist);
}

std::string OnlineTimeText() { return PageText(TextId::minutesLeft, Net().GetOnlineLastMinutes()); }

void WatchVideoForOnlineTime() {
    // The time is credited in the callback, not when the video is asked for.
    AdController::Instance()->ShowPosAds(AdType::OnlineHost, [] { Net().WatchOnlineHostAd(); });
}
