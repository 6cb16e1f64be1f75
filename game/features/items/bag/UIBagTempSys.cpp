/*
 * Offers the rewards held in CDropTempCS and has them saved when the player takes them. OpenSysTry
 * opens the window only if GetOffered finds something, and Draw fills it by asking GetOffered
 * again.
 */
#include "game/features/items/bag/UIBagTempSys.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/types/Lists.h"
#include "game/features/items/popups/RewardPopup.h"
#include "game/player/ScriptValues.h"
#include "views/uibag/UIBagTempPanel.h"

DESCRIBED(UIBagTempSys);

UIBagTempSys::UIBagTempSys() = default;
UIBagTempSys::~UIBagTempSys() = default;

void UIBagTempSys::Describe(Class<UIBagTempSys>& c) {
    c.base<CGameSystem>()
        .function("OpenSysTry", &OpenSysTry)
        .function("OpenSys", &OpenSys)
        .function("CloseSys", &CloseSys)
        .function("SetmapDropTemp", &SetmapDropTemp)
        .function("SaveDropTemp", &SaveDropTemp)
        .function("CleanmapDropTemp", &CleanmapDropTemp);
}

List<SGReward> UIBagTempSys::GetOffered() const {
    const CDropTempCS& bag = CDropTempCS::Current();
    List<SGReward> offered = bag.GetGivenToday();
    // Once the player has been told what is waiting, it is offered again only when there is room.
    // Otherwise rewards that don't fit would bring the window back at each OpenSysTry.
    if (!knowsWaiting || bag.HasRoomForWaiting()) Append(offered, bag.waiting);
    return offered;
}

void UIBagTempSys::OpenSysTry() {
    if (Instance()->GetOffered().empty()) return;
    CloseSys();  // it may still show less
    OpenSys();
}

void UIBagTempSys::BindFunc() {
    const auto take = [this] {
        SaveDropTemp(false);
        knowsWaiting = true;
        CloseSys();
        // Asked after SaveDropTemp, so that it tells what is still waiting then.
        const std::string rest = CDropTempCS::Current().TellWaiting();
        if (!rest.empty()) MessageTipSys::ShowMessage(rest);
    };
    Bind({{CtrlUI->TakeBtn, ClickSound::Button, take}});
}

void UIBagTempSys::Draw() { RewardPopup::Fill(*CtrlUI->ScrollLooper, ItemBase::FromRewards(GetOffered())); }
