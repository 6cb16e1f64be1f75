/*
 * Shows the layers of the stair as a scrolling list and lets the player open, enter or sweep them.
 * UpdatePanel fetches a fresh list of layers into m_cachedData, and the stair, the window of the
 * selected layer and the record list all read from that copy. The stair shows it upside down,
 * whereas the records keep its order. Selecting a layer, by a tap or from a record, goes through
 * Select and ends in UpdateMapInfo, which also keeps the selection within the list. Anything that
 * uses m_cachedData therefore needs UpdatePanel to have run first.
 */
#include "game/features/modes/EndLessAreaSys.h"

#include "game/core/framework/CUility.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/tables/Maps.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/VideoOffer.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/popups/ItemPreviewSys.h"
#include "game/player/CNetSys.h"
#include "game/player/ConfigIds.h"
#include "views/uihome/UIEndlessAreaPage.h"
#include "views/uihome/UIEndlessCell.h"
#include "views/uihome/UIRecordItem.h"

namespace {
constexpr int rowsAboveSought = 4;
const Color lit{1, 0.93f, 0.76f, 1}, unlit{0.74f, 0.72f, 0.84f, 1};  // the number of a layer
constexpr int cellText = 10204, titleText = 10205, recordText = 10206, notPassedText = 10207, timeText = 10208,
              entriesText = 10210, videoText = 10371, nothingToSweepText = 803345;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::EndlessArea); }

// `format` takes hours, minutes and seconds.
std::string ClearTime(const EndlessMapData& layer, const std::string& format = "{0}:{1}:{2}") {
    // Call this only for a passed layer, since mapCs() gives nothing for the others. A time of
    // 3725 seconds is split into 1 hour, 2 minutes and 5 seconds.
    const std::uint32_t seconds = layer.mapCs()->complete_time;
    const auto two = [](std::uint32_t number) { return CUility::FormatTime(float(number)); };
    return Format(format, two(seconds / 3600 % 24), two(seconds / 60 % 60), two(seconds % 60));
}

// Odd layers stand on the left, so that the stair winds.
void FillLayer(UIEndlessCellView& cell, const EndlessMapData& layer) {
    // Apart from PassTime, which is hidden knowledge for a layer not yet passed, each widget below
    // is set for both outcomes, so a cell that showed another layer before keeps nothing of it.
    const bool passed = layer.HasComplete(), next = layer.IsCurrentLayer(), left = layer.layer % 2 == 1;
    cell.BgImg->SetParent((left ? cell.LeftPos : cell.RightPos).Get(), false);
    // The flight is mirrored for the layers on the right, so one picture serves both directions.
    cell.Flight->GetNode().SetLocalScale({left ? 1 : -1, 1, 1});
    cell.Flight->SetGrey(!passed);
    // The landing of the next layer is already in colour while its flight is still grey.
    cell.Landing->SetGrey(!passed && !next);
    cell.LeftArrow->Show(next && left);
    cell.RightArrow->Show(next && !left);
    cell.fx->Show(next);
    cell.HasPass->Show(passed);
    cell.NoPass->Show(!passed);
    cell.NextLevel->SetText(PageText(cellText, layer.layer));
    cell.NextLevel->SetColor(next ? lit : unlit);
    cell.CurrentLv->SetText(Format("-{0}-", layer.layer));
    if (passed) cell.PassTime->SetText(ClearTime(layer));
}
}  // namespace

DESCRIBED(EndLessAreaSys);

EndLessAreaSys::EndLessAreaSys() = default;
EndLessAreaSys::~EndLessAreaSys() = default;

void EndLessAreaSys::Describe(Class<EndLessAreaSys>& c) {
    c.base<CGameSystem>().function("OpenEndlessArea", &OpenEndlessArea);
}

void EndLessAreaSys::OfferSweep(int nothingText) {
    const List<ItemBase> rewards = GetEndlessClearRewards();
    // With no passed layer, or none that pays anything, there is nothing to preview and the
    // caller's text is shown instead.
    if (rewards.empty()) return MessageTipSys::ShowMessage(nothingText);
    ItemPreviewSys::OpenItemsPreview(ItemPreviewType::EndlessAreaScanReward, rewards, "无尽扫荡", [] { return true; });
}

// Adds up the rewards of all passed layers by item, in the order in which the items first appear.
// Two layers paying 300 and 450 of the same item give one line of 750. Lines without an id or a
// count are dropped, so an empty result means that there is nothing to sweep.
List<ItemBase> EndLessAreaSys::GetEndlessClearRewards() {
    List<SGReward> sums;
    for (const EndlessMapData& layer : EndlessMapData::GetLayers()) {
        if (!layer.HasComplete()) continue;
        for (const SGReward& line : layer.clear_rewards()) {
            if (line.id == 0 || line.count == 0) continue;
            if (const auto sum = std::ranges::find(sums, line.id, &SGReward::id); sum != sums.end())
                sum->count += line.count;
            else
                sums.Add({line.id, line.count});
        }
    }
    return ItemBase::FromRewards(sums);
}

void EndLessAreaSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Endless_Update, [this] { UpdatePanel(); });
    scope.Listen(Pb::CNetMsgID::E_Time_NewDay, [this] { UpdatePanel(); });
    scope.Listen(GameMsgID::E_Language_Set, [this] { UpdatePanel(); });
    scope.Listen(GameMsgID::E_EnterMap, [this] { UpdatePanel(); });
}

void EndLessAreaSys::BindFunc() {
    const UIEndlessAreaPageView& v = *CtrlUI;
    // Layer 0 does not exist, so selecting it is the way to close the window.
    const auto closeInfo = [this] { Select(0); };
    const auto closeRecords = [this] { CtrlUI->RecordPanel->Show(false); };
    Bind({{v.BackBtn, ClickSound::Close, Close},
          {v.CleatBtn, ClickSound::Button, [] { OfferSweep(nothingToSweepText); }},
          {v.RecordBtn, ClickSound::Button, [this] { UpdateRecordInfo(); }},
          {v.InfoPageClose, ClickSound::Button, closeInfo},
          {v.InfoCloseBtn, ClickSound::Button, closeInfo},
          {v.RecordPageClose, ClickSound::Button, closeRecords},
          {v.RecordCloseBtn, ClickSound::Button, closeRecords},
          {v.OkBtn, ClickSound::Button, [this] { EnterSelected(); }},
          {v.AdBattleNum, ClickSound::Button, [this] { AskForEntries(); }}});
    // Row 0 is the top of the stair and shows the last layer. With 20 layers, row 0 reads index
    // 19, which is layer 20, and row 19 reads index 0, which is layer 1.
    v.ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int row) {
        FillLayer(*cell->GetNode().Get<UIEndlessCellView>(), m_cachedData[m_cachedData.size() - 1 - std::size_t(row)]);
    };
    // This gives the number of the layer, not its index, hence no -1 as above: with 20 layers, row
    // 3 is layer 17.
    v.ScrollLooper->onCellClick = [this](Ref<ScrollViewCell>, int row) {
        Select(std::uint32_t(m_cachedData.Count() - row));
    };
    // The records are not turned round: index 0 is layer 1.
    v.AttrGrid->onCellInit = [this](Ref<ScrollViewCell> cell, int index) { FillRecord(cell->GetNode(), index); };
}

void EndLessAreaSys::Draw() {
    // ScrollTo counts from the size of m_cachedData, so the list has to be filled first.
    UpdatePanel();
    ScrollTo(Net().GetEndlayer());
}

void EndLessAreaSys::UpdatePanel() {
    if (!CtrlUI) return;
    // The list is replaced before UpdateMapInfo runs, because that checks the selection against
    // the new size and then reads the layer from it.
    m_cachedData = EndlessMapData::GetLayers();
    CtrlUI->ScrollLooper->BindDataSource(this, m_cachedData, false);
    CtrlUI->Entries->SetText(PageText(entriesText, Net().GetAdCounter(AdCounter::EndBattleLastAdNum)));
    UpdateMapInfo();
}

void EndLessAreaSys::ScrollTo(std::uint32_t layer) {
    // Layer n stands in row count - n, and the jump goes four rows higher so that some of the
    // stair above it is in view. With 20 layers, layer 11 is in row 9 and the list jumps to row 5.
    CtrlUI->ScrollLooper->JumpTo(m_cachedData.Count() - int(layer) - rowsAboveSought);
}

void EndLessAreaSys::Select(std::uint32_t layer) {
    selected = layer;
    UpdateMapInfo();
}

void EndLessAreaSys::UpdateMapInfo() {
    const UIEndlessAreaPageView& v = *CtrlUI;
    // A refreshed list may be shorter than the one the player chose from. A selection beyond its
    // end is dropped, which closes the window instead of reading past the list.
    if (selected > m_cachedData.size()) selected = 0;
    v.MapInfoPanel->Show(selected != 0);
    if (selected == 0) return;
    const EndlessMapData& layer = m_cachedData[selected - 1];
    // A passed layer may be played again and the next one may be tried; the layers above that can
    // only be looked at.
    const bool passed = layer.HasComplete(), playable = passed || layer.IsCurrentLayer();
    const int entries = Net().GetAdCounter(AdCounter::EndBattleLastAdNum),
              videos = Net().GetAdCounter(AdCounter::EndBattleAdLastAdNum);
    const std::string level = PageText(TextId::monsterLevel, layer.mapData->level);
    v.Title_Text->SetText(PageText(titleText, layer.layer));
    v.WordContent->SetText(GameItemHelper::GetStrWithColor(level, TextColor::Quality_Orange) + "\n" + layer.words());
    v.RewardsLooper->Show(layer.mapData->first_pass_reward, {.taken = passed});
    v.PassImg->Show(passed);
    if (passed) v.CurrentCost->SetText(ClearTime(layer, GameItemHelper::GetPageValue(timeText)));
    // The count stays in sight at 0 entries as long as videos can still bring more; it goes when
    // both are used up.
    Show(v.TodayLastNum, playable && (entries > 0 || videos > 0));
    v.TodayLastNum->SetText(PageText(entriesText, entries));
    v.AdBattleNum->Show(playable && videos != 0);
    // The button does not depend on the entries left. With none, Enter tells the player so.
    v.OkBtn->Show(playable);
    v.TooHigh->Show(!playable);
}

void EndLessAreaSys::UpdateRecordInfo() {
    CtrlUI->RecordPanel->Show(true);
    CtrlUI->AttrGrid->BindDataSource(this, m_cachedData, true);
}

void EndLessAreaSys::FillRecord(Node& cell, int index) {
    const UIRecordItemView& row = *cell.Get<UIRecordItemView>();
    const EndlessMapData& layer = m_cachedData[std::size_t(index)];
    const bool passed = layer.HasComplete();
    row.BgImg->Show(index % 2 == 1);
    row.Icon->SetGrey(!passed);
    row.AttrName->SetText(PageText(recordText, layer.layer));
    row.AttrValue->SetText(passed ? ClearTime(layer) : PageText(notPassedText));
    for (const Ref<Text>& text : {row.AttrName, row.AttrValue}) text->SetAlpha(passed ? 1 : 0.6f);
    row.GoBtn->Show(passed);
    // The button remembers the number of the layer, not the row. It leaves the records, brings the
    // layer into view on the stair and opens its window.
    OnPress(row.GoBtn, [this, sought = layer.layer] {
        CtrlUI->RecordPanel->Show(false);
        ScrollTo(sought);
        Select(sought);
    });
}

// The index is within the list because Select and UpdatePanel both end in UpdateMapInfo, which
// resets a selection that is too high. Whether the layer may be entered is decided by Enter
// itself.
void EndLessAreaSys::EnterSelected() {
    if (selected != 0) EndlessMapData(m_cachedData[selected - 1]).Enter();  // a copy: entering closes the page
}

void EndLessAreaSys::AskForEntries() {
    // Read once and kept for the callback, so the number promised in the text is the number
    // credited. The entries are added even when the page has closed during the video.
    const int more = Config(ConfigId::towerEntries);
    OfferVideo(PageText(videoText, more), AdType::EndBattleNum, [self = Ref<EndLessAreaSys>(this), more] {
        Net().ChangeAdCounter(AdCounter::EndBattleLastAdNum, more);
        if (self) self->UpdatePanel();
    });
}

void EndLessAreaSys::SysLeave() {
    // Forgetting the selection and hiding both windows lets the page open next time on the plain
    // stair.
    selected = 0;
    if (CtrlUI) {
        CtrlUI->MapInfoPanel->Show(false);
        CtrlUI->RecordPanel->Show(false);
    }
    Page::SysLeave();
}
