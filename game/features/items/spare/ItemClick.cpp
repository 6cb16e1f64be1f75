/*
 * Opens the tip of a fixed item when its node is pressed, and lets scripts call the same Click.
 */
#include "game/features/items/spare/ItemClick.h"

#include "game/features/common/Widgets.h"
#include "game/features/items/tip/ItemTipSys.h"

DESCRIBED(ItemClick);

void ItemClick::Describe(Class<ItemClick>& c) {
    c.base<Component>().field("uid", &ItemClick::uid).method("Click", &ItemClick::Click);
}

void ItemClick::Created() {
    // Asked once, at creation: a uid set later does not make the node react to a press.
    if (uid != 0) OnPress(GetNode(), [this] { Click(); });
}

void ItemClick::Click() {
    if (uid != 0) ItemTipSys::OpenItemTip(ItemBase(uid, 1), TipFlags::Reward());
}
