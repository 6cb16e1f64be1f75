/*
 * Lists the gems that fit a slot and lets the player set, swap or take out the one in a chosen
 * socket. OpenGemReplace checks the socket and stores slot, index and callback before it switches
 * the overlay on. Draw gathers the gems with the one already set in front, a row's button passes
 * the choice to PutOnGem and closes, and SysLeave runs the opener's callback.
 */
#include "game/features/items/replace/GemReplaceSys.h"

#include "game/core/records/SGRoleSlotDataCS.h"
#include "game/core/tables/Items.h"
#include "game/core/types/Lists.h"
#include "game/features/common/Widgets.h"
#include "game/features/common/names/SoundId.h"
#include "game/features/items/ItemCells.h"
#include "game/features/items/bag/BagLists.h"
#include "game/player/CNetSys.h"
#include "views/uigem/UIGemItemReplace.h"
#include "views/uigem/UIGemReplacePanel.h"

DESCRIBED(GemReplaceSys);

namespace {
constexpr int neededLevelText = 10785;

void Close() { CGameRoot::CloseOverlapState(SystemEnum::GemReplace); }

// Nothing when there is no such socket, 0 when it is empty.
std::optional<std::uint32_t> GemIn(ItemSlot slot, int socket) {
    const Rec<SGRoleSlotDataCS> record = Net().GetCurrentRoleSlotData(int(slot));
    if (!record || !HasIndex(record->gem_lst, socket)) return {};
    return record->gem_lst[socket];
}
}  // namespace

GemReplaceSys::GemReplaceSys() = default;
GemReplaceSys::~GemReplaceSys() = default;

void GemReplaceSys::Describe(Class<GemReplaceSys>& c) {
    c.base<CGameSystem>().function("OpenGemReplace", &OpenGemReplace);
}

void GemReplaceSys::OpenGemReplace(ItemSlot slot, int gemIndex, std::function<void()> callback) {
    const Ref<GemReplaceSys> list = Instance();
    // An empty socket passes, since an optional that holds 0 still counts as true. A missing
    // record or an index out of range ends here.
    if (!list || !GemIn(slot, gemIndex)) return;
    // Has to come before the new callback is stored: SysLeave runs whatever OnCallBack holds.
    Close();
    list->slot = slot;
    list->gemIndex = gemIndex;
    list->OnCallBack = std::move(callback);
    CGameRoot::OverlapState(SystemEnum::GemReplace);
}

void GemReplaceSys::BindFunc() {
    Bind({{CtrlUI->CloseBtn, ClickSound::Close, Close}, {CtrlUI->CloseBG, ClickSound::Close, Close}});
    CtrlUI->ScrollLooper->onCellInit = [this](Ref<ScrollViewCell> cell, int index) {
        FillCell(*cell->GetNode().Get<UIGemItemReplaceView>(), index);
    };
}

void GemReplaceSys::Draw() {
    m_cachelist = BagLists::GetListByType(ItemType::E_Gem);
    // The table row is tested first because its slots are read right after.
    std::erase_if(m_cachelist, [this](const ItemBase& gem) { return !gem.gemTab || !gem.gemTab->slot.Contains(slot); });
    BagLists::SortBagList(m_cachelist, Net().GetLevel());
    // An empty socket gives id 0 and so no row in front.
    const ItemBase set(GemIn(slot, gemIndex).value_or(0), 1);
    leadsWithSet = !set.IsNullData();
    // Inserted after the sorting to stay at index 0, where FillCell expects it.
    if (leadsWithSet) m_cachelist.insert(m_cachelist.begin(), set);
    CtrlUI->Empty->Show(m_cachelist.empty());
    CtrlUI->ScrollLooper->BindDataSource(this, m_cachelist, true);
}

void GemReplaceSys::FillCell(UIGemItemReplaceView& view, int index) {
    const ItemBase& gem = m_cachelist[index];
    // At level 30 a gem of level 30 is usable, while one of 31 gets the text and neither button,
    // even if it is the one set.
    const bool isSet = index == 0 && leadsWithSet, usable = gem.ItemLevel() <= Net().GetLevel();
    ItemCells::SetGemItemView(*view.Gem, gem);
    Show(view.On, isSet);
    view.BtnPutoff->Show(usable && isSet);
    view.BtnReplace->Show(usable && !isSet);
    Show(view.LvNoTxt, !usable);
    view.LvNoTxt->SetText(PageText(neededLevelText, gem.ItemLevel()));
    // Id 0 empties the socket, so taking out and replacing share one call.
    Bind({{isSet ? view.BtnPutoff : view.BtnReplace, SoundId::gem, [this, id = isSet ? 0 : gem.ItemID] {
               Net().PutOnGem(int(slot), gemIndex, id);
               Close();
           }}});
}

void GemReplaceSys::SysLeave() {
    Page::SysLeave();
    // Taken out of the field before it runs, so it runs once and may open this window again with a
    // new callback.
    if (const auto callback = std::exchange(OnCallBack, nullptr)) callback();
}
