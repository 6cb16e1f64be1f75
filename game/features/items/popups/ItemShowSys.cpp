/*
 * Shows a list of rewards, with nothing left to take, from its own copy of the items.
 */
#include "game/features/items/popups/ItemShowSys.h"

#include "game/features/items/popups/RewardPopup.h"
#include "game/player/ScriptValues.h"
#include "views/uibag/UIItemsShow.h"

DESCRIBED(ItemShowSys);

ItemShowSys::ItemShowSys() = default;
ItemShowSys::~ItemShowSys() = default;

void ItemShowSys::Describe(Class<ItemShowSys>& c) {
    c.base<CGameSystem>().function("OpenItemsShow", &ItemShowSys::OpenItemsShow);
}

void ItemShowSys::OpenItemsShow(const List<ItemBase>& data) {
    const Ref<ItemShowSys> popup = Instance();
    if (!popup || !RewardPopup::HasAny(data)) return;
    popup->m_cachelist = data;
    if (CGameRoot::SystemIsOn(SystemEnum::ItemShow))
        popup->Draw();
    else
        CGameRoot::OverlapState(SystemEnum::ItemShow);
}

void ItemShowSys::BindFunc() { Bind({{CtrlUI->CloseBgImg, ClickSound::Close, Close}}); }

void ItemShowSys::Draw() {
    constexpr double hostedSeconds = 0.2;
    if (!CtrlUI) return;
    RewardPopup::Fill(*CtrlUI->ScrollLooper, m_cachelist);
    const CGameSystem* hosting = CGameRoot::GetSystem(SystemEnum::MapHostWin);
    // Without the hosting window, or while it is not entered, the popup waits for the player.
    if (hosting && hosting->IsSysEnter()) After(hostedSeconds, Close);
}

void ItemShowSys::SysLeave() {
    // A close that is still waiting would otherwise shut the popup when it is opened again within
    // that time.
    CancelTimers();
    Page::SysLeave();
}
