/*
 * Turns what the place of the tap allows into the controls to show: the item's type picks the
 * candidates, and the flags and ownership decide each.
 */
#include "game/features/items/tip/TipFlags.h"

#include "game/player/items/ItemBase.h"

TipControls TipControls::For(const ItemBase& item, const TipFlags& flags) {
    using Store = TipFlags::Store;
    // Local data is an item the player does not own, so this one value shuts off the actions on
    // it.
    const bool acts = flags.showBtmBtns && !item.IsLocalData();
    TipControls shown;
    switch (item.Type()) {
        case ItemType::E_Equip:
            shown.leftLock = shown.leftSockets = flags.showLeftBtns;
            shown.leftBar = flags.showLeftBtns && !flags.onlyshow;
            shown.rightLock = acts && flags.bookFlag != Store::TakeOut;  // a piece in the book cannot be locked
            shown.rightGems = flags.showRightGem;
            // Only outside the book: with Bag(true) an owned piece shows rebuild, decompose, put
            // on and into warehouse.
            shown.rebuild = shown.decompose = acts && flags.bookFlag == Store::None;
            shown.putOn = shown.rebuild && flags.showRightPuton;
            shown.intoWarehouse = acts && flags.warehouseFlag == Store::PutIn;
            shown.outOfWarehouse = acts && flags.warehouseFlag == Store::TakeOut;
            shown.intoBook = acts && flags.bookFlag == Store::PutIn;
            shown.outOfBook = acts && flags.bookFlag == Store::TakeOut;
            break;
        case ItemType::E_Skill:
            shown.decompose = acts;
            break;
        case ItemType::E_Gem:
            shown.compose = acts;
            break;
        case ItemType::E_ItemPackage:
            shown.use = acts;
            // One package leaves nothing to batch.
            shown.batch = acts && item.ItemNum() > 1;
            break;
        default:
            break;
    }
    return shown;
}
