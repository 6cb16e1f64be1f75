/*
 * Moves map stacks into a MapCompound, previews what they become, and finally pays for and grants
 * the result. OpenPanel copies the given stacks before the page opens, PutIn shifts counts from
 * those copies into the compound, and CompoundSelected alone changes what the player owns. The
 * selection goes through two lists: m_selectBtmIndex points into offered, whose entries point into
 * m_origanList. DrawOffered must therefore run after a change of stacks or filter, before the
 * selection is used again.
 */
#include "game/features/hosting/compounding/ItemCompoundSys.h"

#include "game/core/names/SharedText.h"
#include "game/core/resources/MessageTipSys.h"
#include "game/core/widgets/ScrollViewLooper.h"
#include "game/features/common/BatchPicker.h"
#include "game/features/common/Gate.h"
#include "game/features/common/ItemGrid.h"
#include "game/features/common/names/FunctionId.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/common/names/TextId.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/bag/BagSys.h"
#include "game/player/CNetSys.h"
#include "views/uiequiprebuild/UIItemCompound.h"

namespace {
// Both grids are filled up to this many cells, so a clicked index may lie beyond the last stack;
// FindSelected then answers null.
constexpr int leastCells = 30;

ScrollViewLooper& LooperOf(const Ref<ItemGrid>& grid) { return *Ref(grid->GetNode().Get<ScrollViewLooper>()); }
}  // namespace

ItemCompoundSys::ItemCompoundSys() = default;
ItemCompoundSys::~ItemCompoundSys() = default;

// A page that is already open ignores the call, since ResetCached would throw away what has been
// put in so far.
void ItemCompoundSys::OpenPanel(const List<ItemBase>& maps) {
    if (!Gate::Pass(FunctionId::mapCompound) || Instance()->IsSysEnter()) return;
    Instance()->ResetCached(maps);
    CGameRoot::OverlapState(SystemEnum::ItemCompound);
}

// Replacing the compound drops both its lines and its preview, and fixes the last chapter at the
// one the main line has reached now. The filter is kept.
void ItemCompoundSys::ResetCached(const List<ItemBase>& maps) {
    compound = MapCompound(int(Net().GetMainMapChapter()));
    m_origanList.clear();
    for (const ItemBase& map : maps)
        if (!map.IsNullData()) m_origanList.Add({map.ItemID, map.ItemNum(), map.ItemQuality()});
}

void ItemCompoundSys::BindFunc() {
    const auto hideHelp = [this] { CtrlUI->DescPanel->Show(false); };
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, [] { CGameRoot::CloseOverlapState(SystemEnum::ItemCompound); }},
          {CtrlUI->PutInBtn, ClickSound::Button, [this] { PutIn(); }},
          {CtrlUI->CompoundBtn, ClickSound::Button, [this] { CompoundSelected(); }},
          {CtrlUI->QTA, ClickSound::Button, [this] { CtrlUI->DescPanel->Show(true); }},
          {CtrlUI->DescPanel, ClickSound::Close, hideHelp},
          {CtrlUI->DescCloseBtn, ClickSound::Close, hideHelp}});
    hideHelp();
    for (std::size_t index = 0; index < filter.size(); ++index) {
        // The stored bit is shown before the listener is attached, so setting up the toggles does
        // not redraw the list.
        CtrlUI->Filters[index]->SetOnSilently(filter[index]);
        scope.Listen(CtrlUI->Filters[index]->onValueChanged, [this, index](bool on) {
            filter[index] = on;
            DrawOffered(0);
        });
    }
}

void ItemCompoundSys::Draw() {
    DrawPreview();
    DrawOffered(0);
}

void ItemCompoundSys::DrawPreview() {
    CtrlUI->TopScrollLooper->Show(ItemBase::FromRewards(compound.GetPreview()),
                                  {.padTo = leastCells, .onFill = ItemCells::MarkChapter});
}

void ItemCompoundSys::DrawOffered(int selected) {
    offered.clear();
    List<ItemBase> maps;
    for (int index = 0; index < m_origanList.Count(); ++index) {
        const SGReward& stack = m_origanList[index];
        // Quality 1 reads bit 0 and quality 6 reads bit 5. A quality outside that range has no
        // bit, so its stack shows only when no filter is ticked.
        const bool ticked = stack.quality >= 1 && stack.quality <= filter.size() && filter[stack.quality - 1];
        if (stack.count < 1 || !(ticked || filter.none())) continue;
        // Both lists grow together, which makes a cell's index the same as the position in
        // offered. Used-up stacks stay in m_origanList with count 0, so the stored indices keep
        // their meaning.
        offered.Add(index);
        maps.Add(ItemBase(stack));
    }
    CtrlUI->BottomScrollLooper->Show(
        std::move(maps), {.padTo = leastCells, .backToStart = selected == 0, .onFill = ItemCells::MarkChapter});
    // An empty cell can be selected too.
    LooperOf(CtrlUI->BottomScrollLooper).onCellClick = [this](Ref<ScrollViewCell>, int index) {
        PlayClick();
        Select(index);
    };
    Select(selected);
}

void ItemCompoundSys::Select(int index) {
    m_selectBtmIndex = index;
    LooperOf(CtrlUI->BottomScrollLooper).SelectCell(index, false);
    const SGReward* stack = FindSelected();
    const ItemBase map = stack ? ItemBase(*stack) : ItemBase();
    ItemCells::Fill(*CtrlUI->UIBagItem, map);
    ItemCells::MarkChapter(*CtrlUI->UIBagItem, map);
    CtrlUI->NameText->SetText(stack ? ItemCells::ColoredName(map) : "");
    // The limit is what is left of the copied stack, not what the bag holds; an empty cell allows
    // 0.
    CtrlUI->BatchUse->Set({.most = stack ? stack->count : 0});
}

SGReward* ItemCompoundSys::FindSelected() {
    return m_selectBtmIndex < offered.Count() ? &m_origanList[offered[m_selectBtmIndex]] : nullptr;
}

void ItemCompoundSys::PutIn() {
    SGReward* stack = FindSelected();
    if (!stack) return;
    const std::int64_t count = CtrlUI->BatchUse->GetCount();
    // Put comes before the subtraction, so a refusal leaves the stack whole.
    if (!compound.Put(stack->id, count)) return MessageTipSys::ShowMessage(TextId::chapterNotReached);
    stack->count -= count;
    DrawPreview();
    // With 4 of 9 put in, 5 remain and the same cell stays selected without scrolling back. With
    // all 9 put in, the stack vanishes from the list and the first cell is selected.
    DrawOffered(stack->count > 0 ? m_selectBtmIndex : 0);
}

void ItemCompoundSys::CompoundSelected() {
    if (!CtrlUI || compound.GetPutIn().empty()) return;
    // The outcome is drawn only after Pay succeeds. Paid or not, the page then starts again from
    // the bag.
    if (Net().Pay(compound.GetPutIn(), SharedText::tooFew)) Net().AddItems(compound.Draw(), true);
    ResetCached(BagSys::GetListByType(ItemType::E_Map, true));
    Draw();
}
