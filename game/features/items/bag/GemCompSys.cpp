/*
 * Lists under three tabs what can be composed and sends the batch chosen in a row. Opening a tab
 * runs DrawList, which rebuilds m_cachelist from the bag and binds it to the scroll list, whose
 * cells then read it by index. A gem notice rebuilds the list in the same way without going back
 * to its start. A change of batch in a row redraws its cost and its button through
 * SetGemCompDetail.
 */
#include "game/features/items/bag/GemCompSys.h"

#include "game/core/rules/AppHelper.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Prices.h"
#include "game/features/common/RewardRow.h"
#include "game/features/common/names/Wordings.h"
#include "game/features/items/ItemCells.h"
#include "game/player/CNetSys.h"
#include "views/uigem/UIGemCompPanel.h"
#include "views/uigem/UIGemItemComp.h"

DESCRIBED(GemCompSys);

namespace {
constexpr int batchText = 10144;
constexpr int firstTitleText = 10448;  // one for each tab
constexpr std::int64_t shortenedFrom = 1'000'000;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::GemComp); }

void SetGemCompDetail(UIGemItemCompView& view, const Composition& recipe, std::int64_t batch) {
    const std::int64_t cost = recipe.GetCost(batch);
    // A cost that takes the very last coin doesn't count as leaving any, though IsPossible still
    // allows it.
    const bool leavesCoins = std::uint64_t(cost) < Net().GetCoin();
    Show(view.Money, recipe.type != GemCompType::StoneChip);
    // A cost of 999,999 is written out in full; from 1,000,000 on it is shortened.
    view.Money->ShowText(AppHelper::coin_stone,
                         GreenOrRed(cost < shortenedFrom ? ToText(cost) : ShortNumber(cost), leavesCoins));
    view.BtnComp->Show(recipe.IsPossible(batch));
    view.BtnNoComp->Show(!recipe.IsPossible(batch));
}

void SetGemCompInfoView(UIGemItemCompView& view, const Composition& recipe) {
    ItemCells::SetGemItemView(*view.Gem, recipe.item);
    RewardRow::Fill(*view.Result, ItemBase(recipe.result, 0));
    view.UseNumText->SetText(Format("{0}/{1}", recipe.item.ItemNum(), recipe.needed));
    // With 12 owned and 5 needed, the batch runs from 1 to 2 and starts at 2.
    const std::int64_t most = recipe.GetLargestBatch();
    // With too few items the batch starts at 0 and can still be raised to 1.
    view.BatchUse->Set({.least = most > 0 ? 1 : 0,
                        .most = std::max<std::int64_t>(most, 1),
                        .start = most,
                        .text = GameItemHelper::GetPageValue(batchText)},
                       [&view, recipe](std::int64_t batch) { SetGemCompDetail(view, recipe, batch); });
    SetGemCompDetail(view, recipe, most);
    // The recipe is copied, as DrawList replaces the cached list while cells are in use. The batch
    // is read at the press, so it is the one then chosen.
    OnPress(view.BtnComp, [&view, recipe] { recipe.Make(view.BatchUse->GetCount()); });
    OnPress(view.BtnNoComp, [] {});  // it only sounds
}
}  // namespace

GemCompSys::GemCompSys() = default;
GemCompSys::~GemCompSys() = default;

void GemCompSys::Describe(Class<GemCompSys>& c) { c.base<CGameSystem>().function("OpenGemComp", &OpenGemComp); }

void GemCompSys::OpenForChips() {
    OpenGemComp();
    // The request to open may not have brought the window up, and its tabs are of use only when it
    // is there.
    if (CGameRoot::SystemIsOn(SystemEnum::GemComp)) Instance()->tabs.Open(TabType::Fusion_Chip);
}

void GemCompSys::AddListener() {
    scope.Listen(Pb::CNetMsgID::E_Gem_Update, [this] { DrawList(false); });
}

void GemCompSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close}, {CtrlUI->CloseBG, ClickSound::Close, Close}});
    const auto draw = [this] { DrawList(true); };
    tabs.Bind(scope, {{TabType::Fusion_Gem, CtrlUI->GemCompoundTab, nullptr, draw},
                      {TabType::Fusion_Chip, CtrlUI->ChipCompoundTab, nullptr, draw},
                      {TabType::Fusion_Material, CtrlUI->MaterialCompoundTab, nullptr, draw}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        SetGemCompInfoView(*cell->GetNode().Get<UIGemItemCompView>(), m_cachelist[index]);
    };
}

void GemCompSys::DrawList(bool backToStart) {
    // The number of a tab is also its GemCompType and its place among the titles: tab 141 lists
    // StoneChip under text 10449.
    const int tab = int(tabs.GetOpen());
    // Replaced before the list is bound, because onCellInit takes its rows from here.
    m_cachelist = Composition::FromBag(GemCompType(tab));
    CtrlUI->TitleImg->SetText(PageText(firstTitleText + tab - int(GemCompType::Gem)));
    CtrlUI->Empty->Show(m_cachelist.empty());
    CtrlUI->ScrollLooper->BindDataSource(this, m_cachelist, backToStart);
}
