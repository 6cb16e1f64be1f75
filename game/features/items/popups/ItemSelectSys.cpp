/*
 * Lets the player tick one of several rewards and grants it, to the bag or as a step of the
 * sign-in. OpenItemsPreview fills the instance before it opens or redraws the popup; a tick writes
 * an index into m_cachelist, and Take reads it.
 */
#include "game/features/items/popups/ItemSelectSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/features/items/popups/RewardPopup.h"
#include "game/player/CNetSys.h"
#include "game/player/ScriptValues.h"
#include "views/uibag/UIBagItem.h"
#include "views/uibag/UIItemsSelect.h"

DESCRIBED(ItemSelectSys);
DESCRIBED_ENUM(ItemSelectType, {{"SignSelect", 0}, {"ItemPackageSelect", 1}});

namespace {
constexpr int chooseFirstText = 100104;
}

ItemSelectSys::ItemSelectSys() = default;
ItemSelectSys::~ItemSelectSys() = default;

void ItemSelectSys::Describe(Class<ItemSelectSys>& c) {
    c.base<CGameSystem>().function("OpenItemsPreview", &ItemSelectSys::OpenItemsPreview);
}

void ItemSelectSys::OpenItemsPreview(ItemSelectType selectType, std::uint32_t index, const List<SGReward>& rewards,
                                     std::function<void()> callback) {
    const Ref<ItemSelectSys> popup = Instance();
    if (!popup || rewards.empty()) return;
    popup->m_selectType = selectType;
    popup->m_index = index;
    popup->m_rewardsPool = rewards;
    popup->onCallBack = std::move(callback);
    // An index left from an earlier list would point at a reward that the player did not tick.
    popup->ticked = -1;
    popup->m_cachelist.clear();
    for (const SGReward& reward : rewards)
        if (reward.id != 0 && reward.count != 0) popup->m_cachelist.emplace_back(reward.id, reward.count);
    if (CGameRoot::SystemIsOn(SystemEnum::ItemSelect))
        popup->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::ItemSelect);
}

void ItemSelectSys::BindFunc() {
    Bind({{CtrlUI->CloseBgImg, ClickSound::Close, Close},
          {CtrlUI->CloseBtn, ClickSound::Close, Close},
          {CtrlUI->TakeBtn, ClickSound::Button, [this] { Take(); }}});
}

void ItemSelectSys::Draw() {
    if (!CtrlUI) return;
    RewardPopup::Fill(*CtrlUI->ScrollLooper, m_cachelist,
                      {.cell = {.showTog = true},
                       .onFill = [this](UIBagItemView& cell, const ItemBase&, int index) { FillTick(cell, index); }});
}

// A tick cannot be taken away, only moved.
void ItemSelectSys::FillTick(UIBagItemView& cell, int index) {
    cell.CheckBox->SetOnSilently(index == ticked);
    // The new value is not looked at: Refresh sets the boxes again from `ticked`, so a box pressed
    // twice stays on.
    cell.CheckBox->onValueChanged.Set(this, [this, index](bool) {
        ticked = index;
        CtrlUI->ScrollLooper->Refresh();
    });
}

void ItemSelectSys::Take() {
    // The test for -1 must come first, as it guards the index.
    if (ticked < 0 || m_cachelist[ticked].IsNullData()) return MessageTipSys::ShowMessage(chooseFirstText);
    const ItemBase chosen = m_cachelist[ticked];
    // Of several rewards of one item only the first is on offer.
    if (std::ranges::find(m_rewardsPool, chosen.ItemID, &SGReward::id)->count != chosen.ItemNum()) return;
    CNetSys& net = Net();
    // Checked before the callback is taken and the popup closed, so that without room the choice
    // stays open.
    if (!net.CheckRoomFor({chosen.ToReward()})) return;
    // Taken out before Close and the grant, so it runs once and can open the popup again with a
    // callback of its own.
    const auto callback = std::exchange(onCallBack, nullptr);
    Close();
    if (m_selectType == ItemSelectType::ItemPackageSelect)
        net.AddItems(List<SGReward>{chosen.ToReward()}, true);
    else
        net.TakeSignTotalReward(m_index, chosen);
    if (callback) callback();
}
