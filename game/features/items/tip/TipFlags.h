#pragma once
// What the item tip offers, by where the item was tapped, and which of its controls follow from that.

class ItemBase;

struct TipFlags {
    enum class Store { None = 0, PutIn = 1, TakeOut = 2 };

    bool fromSlotClick = false;     // a worn piece was tapped: it is shown alone
    bool showBtmBtns = false;       // the actions on the viewed item, and its lock
    bool showLeftBtns = false;      // the actions on the worn piece, its lock and its gem sockets
    bool showRightRebuild = false;  // seen only with showBtmBtns, like the next
    bool showRightPuton = false;
    Store warehouseFlag = Store::None;
    Store bookFlag = Store::None;  // in place of rebuild, decompose and put on
    bool showRightGem = false;     // the gem sockets of the viewed piece
    bool onlyshow = false;         // the worn piece is another player's: nothing acts on it

    static TipFlags Reward() { return {.showLeftBtns = true}; }
    static TipFlags Owned() { return {.showBtmBtns = true, .showLeftBtns = true}; }
    static TipFlags Bag(bool equipment) {
        return {.showBtmBtns = true,
                .showLeftBtns = true,
                .showRightPuton = equipment,
                .warehouseFlag = equipment ? Store::PutIn : Store::None};
    }
    static TipFlags Warehouse() { return {.showBtmBtns = true, .showLeftBtns = true, .warehouseFlag = Store::TakeOut}; }
    static TipFlags Worn() { return {.fromSlotClick = true, .showBtmBtns = true, .showLeftBtns = true}; }
    static TipFlags Ranked() {
        return {.fromSlotClick = true, .showBtmBtns = true, .showLeftBtns = true, .onlyshow = true};
    }
    static TipFlags Suit() { return {.showRightGem = true}; }
    static TipFlags Candidate() { return {.showRightRebuild = true, .showRightPuton = true}; }
    static TipFlags InBook() { return {.showBtmBtns = true, .showLeftBtns = true, .bookFlag = Store::TakeOut}; }
    static TipFlags ForBook() { return {.showBtmBtns = true, .bookFlag = Store::PutIn}; }
};

// The controls that the player can see.
struct TipControls {
    // Of the worn piece.
    bool leftLock = false, leftBar = false, leftSockets = false;
    // Of a viewed piece.
    bool rightLock = false, rightGems = false;
    bool rebuild = false, decompose = false, putOn = false;
    bool intoWarehouse = false, outOfWarehouse = false, intoBook = false, outOfBook = false;
    // Of other items; a skill stone has `decompose`.
    bool compose = false, use = false, batch = false;

    // Nothing acts on an item that the player does not own, whatever the flags say.
    static TipControls For(const ItemBase& item, const TipFlags& flags);
};
