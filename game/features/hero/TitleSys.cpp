/*
 * Runs the page of titles: a list on top of a detail area for the chosen one. UpdateData fetches a
 * new list, binds it and finds the earlier choice again; Select stores a copy of the chosen entry,
 * and DrawDetail draws from that copy. Wearing and raising a title go through the network layer
 * and then through UpdateData, so the list and the detail are drawn from the same data.
 */
#include "game/features/hero/TitleSys.h"

#include "game/features/common/Prices.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/player/CNetSys.h"
#include "views/uititle/UITitle.h"
#include "views/uititle/UITitleCell.h"

DESCRIBED(TitleSys);

namespace {
constexpr int hiddenText = 10337, highestText = 10338, tooFewCoinsText = 100129;

// A template because the list cell and the page itself have the same three widgets but are
// different view types.
template <class View>
void ShowRibbon(View& view, const ResTitleData& title) {
    UIManager::Instance()->LoadUITextrue(*view.IconImg, title.icon_path);
    UIManager::Instance()->LoadUITextrue(*view.QualityImg, title.quality_path);
    view.NameText->SetText(title.name());
}

// A family tells what its next level asks for. A gift or an egg tells its condition only once it
// is unlocked.
std::string ConditionOf(const TitleData& title) {
    if (!title.IsFamily()) return title.isUnlock() ? title.tab->condition_desc() : PageText(hiddenText);
    return title.nextTab ? title.nextTab->condition_desc() : PageText(highestText);
}

void FillCell(UITitleCellView& cell, const TitleData& title) {
    const bool owned = title.isUnlock();
    ShowRibbon(cell, title.Row());
    // Must follow ShowRibbon, which has just written the plain name. A family not yet earned keeps
    // its name in gray; a single title hides it.
    if (!owned)
        cell.NameText->SetText(
            GameItemHelper::GetStrWithColor(title.IsFamily() ? title.Row().name() : "? ? ?", TextColor::Normal_Gray));
    Show(cell.IconImg, owned);
    Show(cell.QualityImg, owned);
    cell.MaskImg->Show(!owned);
    cell.QualityNoGain->Show(!owned);
    cell.EquipedImg->Show(owned && title.isWear());
    cell.LevelupText->SetText(ConditionOf(title));
    cell.ProgressGo->Show(title.IsFamily() && title.nextTab);
    cell.Slider->SetFill(title.LvProgress());
    cell.SliderText->SetText(title.LvProgressStr());
}
}  // namespace

TitleSys::TitleSys() = default;
TitleSys::~TitleSys() = default;

void TitleSys::Describe(Class<TitleSys>& c) { c.base<CGameSystem>().function("OpenSys", &TitleSys::OpenSys); }

void TitleSys::AddListener() {
    scope.Listen(GameMsgID::E_UpdateTitle, [this] { UpdateData(false); });
    // Coins matter to the price in the detail, so the list is left as it is.
    scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { DrawDetail(); });
}

void TitleSys::BindFunc() {
    const auto wear = [this] {
        Net().TheTitleWear(selectedData->Row().id);
        UpdateData(false);
    };
    Bind({{CtrlUI->BackBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::Title); }},
          {CtrlUI->LevelupBtn, ClickSound::Button, [this] { LevelUp(); }},
          {CtrlUI->UseBtn, ClickSound::Button, wear}});
    ScrollViewLooper& list = *CtrlUI->ScrollLooper;
    // The index counts into updateDataLst, so that list must stay the one last bound to the
    // looper.
    list.onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        FillCell(*cell->GetNode().Get<UITitleCellView>(), updateDataLst[std::size_t(index)]);
    };
    list.onCellSelected = [](Ref<ScrollViewCell> cell, int, bool selected) {
        cell->GetNode().Get<UITitleCellView>()->CheckImg->Show(selected);
    };
    list.onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        Select(index);
    };
}

void TitleSys::Draw() {
    // Forgetting the choice makes each opening start with the first title.
    selectedData.reset();
    UpdateData(true);
}

void TitleSys::UpdateData(bool backToStart) {
    updateDataLst = TitleData::ListAll();
    // Compared with IsSame and not by row id: raising a family changes its row, and the choice
    // would be lost. This has to happen before Select, which clears selectedData.
    const auto kept = std::ranges::find_if(
        updateDataLst, [this](const TitleData& title) { return selectedData && title.IsSame(*selectedData); });
    CtrlUI->ScrollLooper->ClearSelectCell();
    CtrlUI->ScrollLooper->BindDataSource(this, updateDataLst, backToStart);
    // Falls back to the first entry when nothing was chosen or the chosen title has gone from the
    // list.
    Select(kept == updateDataLst.end() ? 0 : int(kept - updateDataLst.begin()));
}

void TitleSys::Select(int index) {
    selectedData.reset();
    // With an empty list nothing is selected, and DrawDetail shows NotEarned.
    if (index < updateDataLst.Count()) {
        selectedData = updateDataLst[std::size_t(index)];
        CtrlUI->ScrollLooper->SelectCell(index, false);
    }
    DrawDetail();
}

void TitleSys::DrawDetail() {
    const bool owned = selectedData && selectedData->isUnlock();
    CtrlUI->Bortom->Show(owned);
    CtrlUI->NotEarned->Show(!owned);
    // isUnlock is true only when there is a present row, so title.tab can be read from here on.
    if (!owned) return;
    const TitleData& title = *selectedData;
    ShowRibbon(*CtrlUI, *title.tab);
    CtrlUI->EquipedImg->Show(title.isWear());
    CtrlUI->NoActicted->Show(!title.isWear());
    CtrlUI->UseBtn->Show(!title.isWear());
    // The worn title shows what wearing it gives, another one its base attributes.
    CtrlUI->AttrText->SetText(title.isWear() ? title.tab->wear_attr_desc() : title.tab->base_attr_desc());
    CtrlUI->ProgressBar->Show(bool(title.nextTab));
    CtrlUI->Slider->SetFill(title.LvProgress());
    CtrlUI->ProgressTxt->SetText(title.LvProgressStr());
    CtrlUI->LevelupBtn->Show(title.isLvUp());
    CtrlUI->LvupConsumeCoin->ShowPriceOrFree(AppHelper::coin_stone, std::int64_t(title.tab->data.consume_coin));
}

void TitleSys::LevelUp() {
    // A copy, because the callbacks below hold it by value and UpdateData at the end replaces
    // selectedData.
    const TitleData title = *selectedData;
    // The price stands in the row of the present level, not in that of the level to be reached.
    Purchase{.cost = {{AppHelper::coin_stone, std::int64_t(title.tab->data.consume_coin)}},
             .shortText = tooFewCoinsText,
             .allowed = [title] { return title.isLvUp(); },
             .apply = [title] { Net().TitleLevelupOne(title.tab->titleEnum); }}
        .Offer();
    UpdateData(false);
}
