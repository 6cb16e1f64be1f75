/*
 * Draws a hero's portrait button and passes a press on to pressAction only while the hero can be
 * used. The owner calls awake once the parts are set, and then drives the cool-down and the usable
 * flag separately; neither changes the other. The death flag meets the cool-down in SetCD, which
 * decides whether the mask is up.
 */
#include "game/features/battle/spare/BattleHeroUICtrl.h"

#include "game/core/resources/UIManager.h"
#include "game/core/widgets/spare/StarLayoutHelpter.h"
#include "game/features/common/Widgets.h"

DESCRIBED(BattleHeroUICtrl);
DESCRIBED(battleItemBtnView);

void BattleHeroUICtrl::Describe(Class<BattleHeroUICtrl>& c) {
    using Self = BattleHeroUICtrl;
    c.base<BaseUICtrl>()
        .field("heroUIRoot", &Self::heroUIRoot)
        .field("headRoot", &Self::headRoot)
        .field("icon", &Self::icon)
        .field("ready", &Self::ready)
        .field("deadMask", &Self::deadMask)
        .field("txtCD", &Self::txtCD)
        .field("gridHelper", &Self::gridHelper)
        .field("actor_id", &Self::actor_id)
        .field("pressAction", &Self::pressAction)
        .property("CanUse", &Self::CanUse, &Self::SetCanUse)
        .method("awake", &Self::awake)
        .method("SetCD", &Self::SetCD)
        .method("RoleDie", &Self::RoleDie)
        .method("onPress", &Self::onPress);
}

void battleItemBtnView::Describe(Class<battleItemBtnView>& c) {
    c.base<BaseUICtrl>().field("itemIcon", &battleItemBtnView::itemIcon);
}

void BattleHeroUICtrl::awake() {
    mIsDead = false;
    SetCD(0);
    OnPress(heroUIRoot, [this] { onPress(); });
}

void BattleHeroUICtrl::SetCD(std::uint32_t seconds) {
    txtCD->SetText(seconds ? ToText(seconds) : "");
    Show(deadMask, mIsDead || seconds != 0);
}

void BattleHeroUICtrl::SetCanUse(bool on) {
    // Only a change reaches the picture. The flag starts as true, so a first call with true draws
    // nothing.
    if (std::exchange(m_bCanUse, on) != on) Show(ready, on);
}

void BattleHeroUICtrl::RoleDie() {
    SetCanUse(false);
    // Set before SetCD, which reads it: 0 seconds empties the text, yet the mask stays up.
    mIsDead = true;
    SetCD(0);
}

void BattleHeroUICtrl::onPress() {
    if (m_bCanUse && pressAction) pressAction(actor_id, this);
}

void BattleHeroUICtrl::UILeave() {
    if (icon) UIManager::Instance()->UnloadUITextrue(*icon);
    BaseUICtrl::UILeave();
}
