/*
 * Runs the page shared by the two hosting tabs and the window in which maps are picked for either.
 * A press in a cell goes to Put, which checks the count against the bag and, offline, against the
 * day's minutes, adds it to the choice of the open tab and redraws. GetOpenChoice decides by the
 * open tab and m_openQuality which choice is read and written, so both must be set before the
 * window is shown. What was picked online is handed over in SysLeave at the latest.
 */
#include "game/features/hosting/MapHostSys.h"

#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Gate.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/bag/BagSys.h"
#include "game/player/CNetSys.h"
#include "game/player/account/AccountMag.h"
#include "views/uimap/UIMapHostOfflineItem.h"
#include "views/uimap/UIMapHostPage.h"

namespace {
constexpr int putInText = 100122, minutesEachText = 10334, ownedText = 10360;
constexpr int tooManyText = 100123, addedText = 100128;

// Warnings for a map that lies more than so many levels below the player.
constexpr struct {
    std::uint32_t levels;
    int text;
} lowMapWarnings[] = {{42, 10335}, {22, 10330}};

// The widest gap stands first in the list, so the strongest warning wins. At level 70 a map of
// level 20 gives 70 > 62 and text 10335; one of level 40 fails that with 70 > 82, then gives 70 >
// 62 and text 10330. A gap of exactly 22 levels gives the empty string.
std::string WarningFor(const ItemBase& map) {
    for (const auto& warning : lowMapWarnings)
        if (Net().GetLevel() > map.ItemLevel() + warning.levels) return PageText(warning.text);
    return {};
}
}  // namespace

MapHostSys::MapHostSys() = default;
MapHostSys::~MapHostSys() = default;

// The method's name is also the key of the stored value, through #Name, so renaming a rule would
// lose what players have set. A key that was never written reads as false.
#define HOSTING_RULE(Name)                                             \
    bool MapHostSys::Name() { return SGPrefs::GetBool(#Name, false); } \
    void MapHostSys::Set##Name(bool on) { SGPrefs::SetBool(#Name, on); }
HOSTING_RULE(AutoAvoidWords)
HOSTING_RULE(AutoImproveQuality)
HOSTING_RULE(AutoReborn)
HOSTING_RULE(AutoMist)
#undef HOSTING_RULE

void MapHostSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Host_OfflineUpdate, [this] {
        if (OfflineMapRed()) CloseCleanMask();
        // Only while hosting is on do the booked maps replace the slots. When it is idle they hold
        // the choice being made, which an update must not wipe.
        if (Net().GetInOfflineHost()) LoadBookedMaps();
        UpdateOfflinePanel(false);
    });
    scope.Listen(Pb::CNetMsgID::E_Host_OnlineUpdate, [this] { CtrlUI->OnTodayLastTime->SetText(OnlineTimeText()); });
}

void MapHostSys::BindFunc() {
    const auto hideSelection = [this] { CtrlUI->SelectMapPanel->Show(false); };
    // Clears just the quality that is open and leaves the other slots alone. ShowSelection hides
    // this button on the online tab.
    const auto clean = [this] {
        GetOpenChoice() = {};
        RedrawChoice();
    };
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->SelectCloseBG, ClickSound::Close, hideSelection},
          {CtrlUI->SelectCloseBtn, ClickSound::Close, hideSelection},
          {CtrlUI->SelectDoneBtn, ClickSound::Close, hideSelection},
          {CtrlUI->OfflineCleanBtn, ClickSound::Button, clean}});
    BindOffline();
    BindOnline();
    tabs.Bind(scope, {{TabType::Map_Offline, CtrlUI->ButtonOffline, CtrlUI->OfflinePanel, [this] { OpenOfflineTab(); },
                       HasHeroReturned},
                      {TabType::Map_Online,
                       CtrlUI->ButtonOnline,
                       CtrlUI->OnPanel,
                       [this] { UpdateOnlinePanel(true); },
                       {},
                       [] { return Gate::Pass(FunctionId::onlineHosting); }}});
    CtrlUI->SelectMapList->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        FillSelectionCell(*cell->GetNode().Get<UIMapHostOfflineItemView>(), cell->GetData<ItemBase>());
    };
}

void MapHostSys::Draw() {
    ShowPlayerId(*CtrlUI->PlayerIDText);
    CtrlUI->SelectMapPanel->Show(false);
    CloseCleanMask();
    tabs.Open(TabType::Map_Offline);
}

void MapHostSys::SysUpdateOne() {
    if (CtrlUI) RefreshOfflineTime();
}

void MapHostSys::SysLeave() {
    CloseCleanMask();
    // Needed when the page is closed from the online tab. From the offline tab it finds nothing,
    // since OpenOfflineTab has handed the choice over already.
    SaveRealOnlineMaps();
    Page::SysLeave();
}

MapChoice& MapHostSys::GetOpenChoice() {
    // Callers change the choice itself through this reference. Offline the slot is the quality
    // counted from white, so white is slot 0, and a quality above pink has no slot.
    return IsOnline() ? onNewAddList : offlineChoices[std::size_t(m_openQuality - MapNumbers::white)];
}

int MapHostSys::GetRoadLevel() {
    const Rec<ResMapData> mainMap = GetRecordById<ResMapData>(Net().GetMainMapId());
    return mainMap ? mainMap->level : 0;
}

void MapHostSys::ShowSelection(bool backToStart) {
    const int level = GetRoadLevel();
    const List<ItemBase> maps = IsOnline() ? BagSys::GetAllMaps(level) : BagSys::GetMapsByQuality(m_openQuality, level);
    CtrlUI->SelectMapPanel->Show(true);
    // Binding the list again fills the cells anew, which brings their chosen counts and limits up
    // to date after each Put.
    CtrlUI->SelectMapList->BindDataSource(maps, backToStart);
    Show(CtrlUI->NoMaps, maps.empty());
    Show(CtrlUI->OfflineCleanBtn, !IsOnline());
    if (IsOnline()) CtrlUI->SelTodayLastTime->SetText(OnlineTimeText());
}

void MapHostSys::FillSelectionCell(UIMapHostOfflineItemView& cell, const ItemBase& map) {
    const std::int64_t chosen = GetOpenChoice().CountOf(map.ItemID), owned = Net().GetItemNum(map.ItemID);
    ItemCells::Fill(*cell.Item, map);
    ItemCells::MarkChapter(*cell.Item, map);
    cell.NameText->SetText(ItemCells::ColoredName(map) + PageText(putInText, chosen));
    cell.CostNumText->SetText(IsOnline()
                                  ? PageText(ownedText, owned)
                                  : PageText(minutesEachText, GameItemHelper::GetOfflineMapCostTime(m_openQuality)));
    cell.WarnTip->SetText(WarningFor(map));
    // One can be chosen also when the day's time is used up, and its refusal says so.
    const std::int64_t fitting = IsOnline() ? owned : std::max<std::int64_t>(CountThatFitsToday(m_openQuality), 1);
    // Online the limit is what the bag has left: 10 owned and 3 chosen give 7. Offline the time
    // counts as well: with 100 minutes free at 30 a map, 3 fit, so the same bag gives 3.
    cell.BatchUse->Set({.least = 0, .most = std::min(owned - chosen, fitting)});
    // The id is copied, because the map is only a reference that may end with this call. The count
    // is read from the picker when the press comes, not now.
    OnPress(cell.BtnPut, [this, id = map.ItemID, picker = cell.BatchUse] { Put(id, picker->GetCount()); });
}

void MapHostSys::Put(std::uint32_t mapItem, std::int64_t count) {
    if (!CtrlUI || count == 0) return;
    MapChoice& choice = GetOpenChoice();
    // Chosen maps are still in the bag, so old and new count together: with 5 owned and 3 chosen,
    // 2 more pass and 3 more are refused. The picker's limit dates from the last fill and may be
    // out of date.
    if (choice.CountOf(mapItem) + count > Net().GetItemNum(mapItem)) return MessageTipSys::ShowMessage(tooManyText);
    if (!IsOnline()) {
        // CountThatFitsToday has already taken off what is chosen in every slot, so the new count
        // is compared alone. After Add it would be counted twice.
        if (count > CountThatFitsToday(m_openQuality)) return MessageTipSys::ShowMessage(noTimeText);
        MessageTipSys::ShowMessage(addedText, mapItem, std::uint32_t(count));
    }
    choice.Add(mapItem, count);
    RedrawChoice();
}

// The panel behind the window shows totals of the same choice, so it is redrawn too. Passing false
// keeps the lists from going back to their start under the player's finger.
void MapHostSys::RedrawChoice() {
    if (IsOnline())
        UpdateOnlinePanel(false);
    else
        UpdateOfflinePanel(false);
    ShowSelection(false);
}
