/*
 * Lists the chapters by what they yield and sends the player out to time one. OpenOfflineMap
 * prepares the sorted list, the current chapter and the new one before the page opens, and Draw
 * and Fill only read them. A cell's button and the guide step both start the clock through
 * Measure. SGPrefs remembers the new chapter once it was shown, so HasNewChapter reports it a
 * single time.
 */
#include "game/features/hosting/OfflineMapSys.h"

#include "game/core/records/SGPrefs.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/core/types/Lists.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/guide/GuideSys.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/features/modes/OfflineRewardSys.h"
#include "game/fight/maps/MapSceneSys.h"
#include "game/player/CNetSys.h"
#include "game/player/maps/MapEccectItem.h"
#include "views/uimap/UIOfflineMapCell.h"
#include "views/uimap/UIOfflineMapPage.h"

namespace {
constexpr int killsText = 10400, notTimedText = 804264, anHourText = 10399, clockRunsText = 100085;
constexpr std::uint32_t measureStep = 8007;
constexpr const char* seenMap = "seenMapToTime";

UIOfflineMapCellView& ViewOf(const Ref<ScrollViewCell>& cell) { return *cell->GetNode().Get<UIOfflineMapCellView>(); }

// The last chapter that is lit to its end, if it lies above the one that pays and was never timed; else 0.
std::uint32_t FindMapToTime() {
    const auto next = GetRecordById<ResMapData>(Net().GetMainMapId());
    if (!next) return 0;
    const bool isEndOfRoad = next->next_id == 0;  // nobody lights that lamp
    // The main map's chapter is still being walked, so the last one lit lies one below: in chapter
    // 8 this gives offlineMapBase + 7. On the last map of the road, where next_id is 0, the
    // chapter itself counts and gives offlineMapBase + 8.
    const std::uint32_t lit = OfflineRewards::offlineMapBase + next->data.chapter - (isEndOfRoad ? 0 : 1);
    return lit > Net().GetCurOffMap()->id && !Net().GetMapEffect(lit) ? lit : 0;
}

// False while the clock runs already.
bool Measure(Rec<ResMapData> map) {
    if (OfflineMapSys::IsInRecordMap()) {
        MessageTipSys::ShowMessage(clockRunsText);
        return false;
    }
    // A missing row or one of another type starts nothing, yet the answer is true. The guide step
    // is then recorded and does not come back, even if the list was empty.
    if (!map || map->map_type != MapTypeEnum::E_OffMap) return true;
    // The row is copied into the action, which may run after this call has ended. The recording is
    // switched on before the map is entered, and the map played is the row's next_id, not the row
    // itself.
    LeaveMapFor([map] {
        Net().offlineRewards.RecordOffMap(true);
        EnterPlayMap(map->next_id);
    });
    return true;
}

void GoBack() {
    CGameRoot::CloseOverlapState(SystemEnum::OfflineMap);
    OfflineRewardSys::OpenOfflineSys(false);
}
}  // namespace

OfflineMapSys::OfflineMapSys() = default;
OfflineMapSys::~OfflineMapSys() = default;

void OfflineMapSys::OpenOfflineMap(const List<Rec<MapEccectItem>>& maps) {
    OfflineMapSys& page = *Instance();
    page.m_cachelist = maps;
    // Has to come before the sort and the cells, which use the entries without asking for null.
    std::erase_if(page.m_cachelist, [](const Rec<MapEccectItem>& map) { return !map || !map->mapData; });
    // Sorts by coins, the highest first, and breaks ties by the higher id: chapters 3 and 5 with
    // equal coins stand as 5, 3. The order is therefore the same on each visit.
    std::ranges::sort(page.m_cachelist, std::greater(),
                      [](const auto& map) { return std::pair(map->CoinEfficiency(), map->mapid); });
    page.currentMapId = Net().GetOfflineMap();
    // HasNewChapter must be asked before the id is stored below, since afterwards it would say no.
    // On the next visit newMapId is therefore 0, and the page neither marks the chapter nor jumps
    // to it.
    page.newMapId = HasNewChapter() ? FindMapToTime() : 0;
    if (page.newMapId != 0) SGPrefs::SetInt(seenMap, int(page.newMapId));
    CGameRoot::CloseOverlapState(SystemEnum::OfflineReward);
    CGameRoot::OverlapState(SystemEnum::OfflineMap);
}

bool OfflineMapSys::IsInRecordMap() { return MapSceneSys::Instance()->MapType() == MapTypeEnum::E_RecordMap; }

bool OfflineMapSys::HasNewChapter() {
    const std::uint32_t map = FindMapToTime();
    // Only the last id shown is stored, so a later chapter differs from it and is reported again.
    // With nothing stored, 0 differs from every chapter found.
    return map != 0 && int(map) != SGPrefs::GetInt(seenMap, 0);
}

// Not a row of GuideSteps: a step that was refused stays to be done.
void OfflineMapSys::AddListener() {
    GuideSys::Offer(measureStep, scope.GetOwner(), [this] { return FindFirstButton(); });
    scope.Listen(GameMsgID::E_Guide_8007, [this] {
        // The event may come again after the step is done; then it must not start the clock once
        // more.
        if (Net().GuildIsDone(measureStep)) return;
        PlayClick();
        if (Measure(m_cachelist.empty() ? nullptr : m_cachelist.front()->mapData)) Net().RecordGuidID(measureStep);
    });
}

Ref<Node> OfflineMapSys::FindFirstButton() const {
    // Index 0 is the richest chapter. Only cells in use are searched, so the result is null while
    // that chapter is scrolled out of view.
    for (const Ref<ScrollViewCell>& cell : CtrlUI->ScrollLooper->GetCellsInUse())
        if (cell->dataIndex == 0) return ViewOf(cell).RefreshBtn;
    return nullptr;
}

void OfflineMapSys::BindFunc() {
    Bind({{CtrlUI->CloseBG, ClickSound::Close, GoBack}, {CtrlUI->CloseBtn, ClickSound::Close, GoBack}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int) {
        const Rec<MapEccectItem> map = cell->GetData<Rec<MapEccectItem>>();
        Fill(ViewOf(cell), *map);
        // Keeps the row of this fill, so the press times the chapter that the cell was showing.
        OnPress(ViewOf(cell).RefreshBtn, [row = map->mapData] { Measure(row); });
    };
}

void OfflineMapSys::Draw() {
    const Rec<MapEccectItem> current = RecordWith(m_cachelist, &MapEccectItem::mapid, currentMapId);
    // The top cell is hidden if the chapter that earns now is not in the list, for instance
    // because its entry had no mapData.
    Show(CtrlUI->UIOfflineMapCell, bool(current));
    if (current) Fill(*CtrlUI->UIOfflineMapCell, *current);
    CtrlUI->ScrollLooper->BindDataSource(m_cachelist, true);
    // At the pace that is assumed for it, it stands below chapters that were timed.
    const auto added = std::ranges::find(m_cachelist, newMapId, [](const auto& map) { return map->mapid; });
    // Must follow BindDataSource, because the index counts in the list bound above.
    if (added != m_cachelist.end()) CtrlUI->ScrollLooper->JumpTo(int(added - m_cachelist.begin()));
}

void OfflineMapSys::Fill(UIOfflineMapCellView& cell, const MapEccectItem& map) const {
    SetPicture(cell.MapBg, map.GetImagePath());
    cell.MapTitle->SetText(ChapterTitle(*map.mapData));
    cell.RecordText->SetText(map.effectOne ? PageText(killsText, map.monsterNum) : PageText(notTimedText));
    // Without a record both are only assumed, mostly far too low.
    const auto yield = [&](auto anHour) { return map.effectOne ? PageText(anHourText, ShortNumber(anHour)) : "?"; };
    cell.ExpRewardText->SetText(yield(map.ExpEfficiency()));
    cell.CoinRewardText->SetText(yield(map.CoinEfficiency()));
    cell.Red->Show(map.mapid == newMapId);
    // Both flags are set on each fill, as a cell may have shown another chapter before.
    Show(cell.MainFlagImg, map.mapid == currentMapId);
    Show(cell.OtherFlagImg, map.mapid != currentMapId);
}
