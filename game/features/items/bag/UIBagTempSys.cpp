#include "game/features/items/bag/UIBagTempSys.h"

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

void UIBagTempSys::OpenSysTry() {
    if (CDropTempCS::Current().list.empty()) return;
    CloseSys();  // it may still show less
    OpenSys();
}

void UIBagTempSys::BindFunc() {
    const auto take = [] {
        SaveDropTemp(false);
        CloseSys();
    };
    Bind({{CtrlUI->TakeBtn, ClickSound::Button, take}});
}

void UIBagTempSys::Draw() {
    RewardPopup::Fill(*CtrlUI->ScrollLooper, ItemBase::FromRewards(CDropTempCS::Current().list));
}
