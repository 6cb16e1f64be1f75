/*
 * Shows a chapter's map in one of two states, told apart by map.IsOpened(): choosing a quality to
 * open, or working on the opened map with stones. The same cells serve both, and PressCell decides
 * at the press what an index means. OpenMapInfo sets the map and the selection, then draws the
 * page or opens it. The buttons act through ChapterMap, and Draw then rebuilds everything from the
 * record, correcting the selected stone on the way.
 */
#include "game/features/hosting/worldmap/MapInfoSys.h"

#include "game/core/framework/DebugX.h"
#include "game/core/tables/Maps.h"
#include "game/features/common/hud/MapAffixLines.h"
#include "game/features/common/names/TextId.h"
#include "game/features/guide/GuideSteps.h"
#include "game/features/hosting/MapCells.h"
#include "game/features/items/ItemCells.h"
#include "game/features/modes/EnterPlayMap.h"
#include "game/player/platform/AnalyticsMgr.h"
#include "twins/maps.h"
#include "views/uibag/UIBagItem.h"
#include "views/uiequiprebuild/UIStoneUseCell.h"
#include "views/uimap/UIMapInfoPage.h"

using namespace MapNumbers;

namespace {
constexpr int affixCountText = 10056;
constexpr int inFogText = 10368, inThickFogText = 10369;
// Indexed by the enum's value, so Touch takes 10171, Wash 10174 and Blood 10367; a new stone needs
// its text at the matching place.
constexpr int stoneTexts[] = {10171, 10174, 10367};  // by MapStone
constexpr const char* fogNumerals[] = {"Ⅰ", "Ⅱ", "Ⅲ"};

constexpr std::uint32_t chooseGreenStep = 7004, openStep = 7005, readAffixesStep = 7006, chooseTouchStep = 7007,
                        tryTouchStep = 7008, readWarningStep = 7009, enterStep = 7010;

std::string TitleOf(const ChapterMap& map) {
    std::string name = Format("T{0}.{1}", map.GetChapter(), map.GetItem().ItemName());
    if (!map.IsOpened()) return name;
    // The cap at 3 keeps fog - 1 inside the three numerals: fog 2 reads \"Ⅱ\", and 5 would read
    // \"Ⅲ\". Fog 0 has a text without a numeral, and noFog leaves the name as it is.
    const int fog = std::min(map.GetFog(), ChapterMap::thickestFog);
    if (fog == 0) name = PageText(inFogText, name);
    if (fog > 0) name = PageText(inThickFogText, name, fogNumerals[fog - 1]);
    return GameItemHelper::GetStringColorByQuality(name, map.GetQuality());
}
}  // namespace

MapInfoSys::MapInfoSys() = default;
MapInfoSys::~MapInfoSys() = default;

void MapInfoSys::OpenMapInfo(std::uint32_t baseRow) {
    MapInfoSys& page = *Instance();
    // The run is stopped before the map and the selection it belongs to are replaced.
    page.StopAllProgress();
    page.map = ChapterMap::Find(ChapterOfRow(baseRow));
    page.m_selectStone = MapStone::Wash;
    page.otherStone.End();
    if (!page.map.GetRow()) {
        DebugX::LogError("出现未知的地图章节:{0}", baseRow);
        return Close();
    }
    if (page.IsSysEnter())
        page.Draw();
    else
        CGameRoot::OverlapState(SystemEnum::MapInfo);
}

// Only the chapter of the item counts; ChapterMap::Find picks the quality, which may differ from
// the item's.
void MapInfoSys::LikeOpenMapPanel(std::uint32_t mapItem) { OpenMapInfo(BaseRowOf(ChapterOfItem(mapItem))); }

void MapInfoSys::Close() { CGameRoot::CloseOverlapState(SystemEnum::MapInfo); }

void MapInfoSys::AddListener() {
    const auto read = [] {};
    const auto choose = [this](int index, bool opened) {
        return [=, this] {
            // The state is tested when the step is carried out, not when it is offered. The first
            // step thus cannot press a stone on an opened map, nor the later one change the
            // quality of an unopened map.
            if (map.IsOpened() == opened) PressCell(index);
        };
    };
    // Cell 0 is white when choosing, and on a map below pink it is Touch, the first that GetStones
    // lists.
    const int greenCell = green - 1, touchCell = 0;
    GuideSteps::Offer(scope, {{chooseGreenStep, CtrlUI->Cells[greenCell]->Cell, choose(greenCell, false)},
                              {openStep, CtrlUI->BtnOpen},
                              {readAffixesStep, CtrlUI->Affixes, read},
                              {chooseTouchStep, CtrlUI->Cells[touchCell]->Cell, choose(touchCell, true)},
                              {tryTouchStep, CtrlUI->BtnClear, read},
                              {readWarningStep, CtrlUI->Affixes, read},
                              {enterStep, CtrlUI->BtnEnter}});
}

void MapInfoSys::BindFunc() {
    const auto open = [this] {
        if (map.Open()) Draw();
    };
    const auto enter = [this] {
        // MayEnter comes first, so a refused map does not make the player leave the present one.
        // The lambda holds its own copy of the map, so a later change of the page's chapter does
        // not alter which map is entered.
        if (map.MayEnter()) LeaveMapFor([map = map] { map.Enter(); });
    };
    Bind({{CtrlUI->CloseBG, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->BtnOpen, ClickSound::Button, open},
          {CtrlUI->BtnClear, ClickSound::Button, [this] { Use(MapStone::Touch); }},
          {CtrlUI->BtnRebuild, ClickSound::Button, [this] { Use(MapStone::Wash); }},
          {CtrlUI->BtnImpact, ClickSound::Button, [this] { Use(MapStone::Blood); }},
          {CtrlUI->BtnEnter, ClickSound::Button, enter}});
}

void MapInfoSys::PressCell(int index) {
    if (map.IsOpened()) return OnStoneClick(index);
    // Choosing only changes the page's value; no item is taken and no record written until Open.
    map = {map.GetChapter(), white + index};
    Draw();
}

void MapInfoSys::OnStoneClick(int index) {
    const List<MapStone> stones = map.GetStones();
    // Scripts can call this with any index, and an opened map has only one or two stones.
    if (index < 0 || index >= stones.Count()) return;
    m_selectStone = stones[index];
    // A deliberate choice ends the pause, so the chosen stone can be used at once.
    otherStone.End();
    Draw();
}

void MapInfoSys::Use(MapStone stone) {
    if (otherStone.IsFresh()) return;
    // Read before the use, because Touch changes the map's quality and with it the item the price
    // is worked out from.
    const std::uint32_t item = map.GetPrice(stone).ItemID;
    if (!map.Use(stone)) return;
    if (stone != MapStone::Blood) AnalyticsMgr::OnMapRebuildEvent(item);
    Draw();
    // Draw has picked another stone if this one no longer works, as when Touch lifts the map to
    // pink. Until otherStone stops being fresh, Use ignores presses, so a quick second one does
    // not spend the newly selected stone.
    if (m_selectStone != stone) otherStone.Begin();
}

void MapInfoSys::Draw() {
    // Needs both the view and a row; DrawHead dereferences the row without asking again.
    if (!CtrlUI || !map.GetRow()) return;
    const bool opened = map.IsOpened();
    DrawHead();
    // Choosing fills a cell for each quality and an opened map only one or two, so cells left from
    // the other state must go first.
    for (const Ref<UIStoneUseCellView>& cell : CtrlUI->Cells) Show(cell, false);
    if (opened)
        DrawOpened();
    else
        DrawChoice();
    Show(CtrlUI->NullTipText, !opened);
    Show(CtrlUI->MapWordTxt, opened);
    Show(CtrlUI->BtnOpen, !opened);
    Show(CtrlUI->BtnEnter, opened);
    // These three lines must follow DrawOpened, which may change m_selectStone; otherwise the
    // button of a stone that no longer works would stay visible.
    Show(CtrlUI->BtnClear, opened && m_selectStone == MapStone::Touch);
    Show(CtrlUI->BtnRebuild, opened && m_selectStone == MapStone::Wash);
    Show(CtrlUI->BtnImpact, opened && m_selectStone == MapStone::Blood);
}

void MapInfoSys::DrawHead() {
    const Rec<ResMapData> row = map.GetRow();
    ShowChapterPicture(CtrlUI->Picture, map.GetChapter());
    UIManager::Instance()->LoadUITextrue(*CtrlUI->MapIcon, row->icon_bundle, row->icon_asset);
    CtrlUI->NameText->SetText(TitleOf(map));
    CtrlUI->LvText->SetText(PageText(TextId::monsterLevel, row->level));
    CtrlUI->DescText->SetText(row->map_desc());
    const int fog = map.GetFog();
    Show(CtrlUI->FogCover, fog != ChapterMap::noFog);
    Show(CtrlUI->BottomFogBg, fog != ChapterMap::noFog);
    // Fog 2 lights marks 0 and 1; noFog, being -1, lights none.
    for (int mark = 0; mark < CtrlUI->FogImages.Count(); ++mark) Show(CtrlUI->FogImages[mark], fog > mark);
}

void MapInfoSys::DrawChoice() {
    for (int quality = white; quality <= orange; ++quality)
        DrawCell(quality - white, ChapterMap(map.GetChapter(), quality).GetItem(), quality == map.GetQuality());
    CtrlUI->TipText->SetText(PageText(affixCountText, GameItemHelper::GetAffixNumByQuality(map.GetQuality())));
}

void MapInfoSys::DrawOpened() {
    // The record is there because Draw comes here only for an opened map.
    CtrlUI->MapWordTxt->SetText(GetMapAffixLines(map.GetRecord()->affix));
    const List<MapStone> stones = map.GetStones();
    // Corrected before the cells are drawn, since the highlight and the tip both follow the
    // selection.
    if (!stones.Contains(m_selectStone)) m_selectStone = stones.front();
    for (int index = 0; index < stones.Count(); ++index)
        DrawCell(index, map.GetPrice(stones[index]), stones[index] == m_selectStone);
    CtrlUI->TipText->SetText(
        PageText(stoneTexts[int(m_selectStone)], ItemCells::ColoredName(map.GetPrice(m_selectStone))));
}

void MapInfoSys::DrawCell(int index, const ItemBase& price, bool chosen) {
    Node& cell = CtrlUI->Cells[index]->GetNode();
    cell.Show(true);
    // The callback goes to PressCell rather than straight to OnStoneClick, as the same cell stands
    // for a quality while the map is unopened.
    FillStoneCell(cell, price.ToReward(), chosen, [this, index] { PressCell(index); });
}
