#pragma once
// The page of the shop and of the merchant, which differ only by a Store. Its cells are made from the authority's
// record whenever that changes; nothing is kept here.
#include "game/core/resources/PageSys.h"
#include "game/player/shop/ShopCellData.h"

class StoreView;

struct Store {
    SystemEnum system;
    Pb::CNetMsgID notice;  // its goods have changed
    List<Rec<ShopCellData>> (*goods)();
    std::uint32_t (*refreshesLeft)();
    int (*refreshPrice)();  // diamonds
    void (*refresh)();      // paid, and one of those left

    // Draws the page and keeps it up to date until the scope ends. Answers the buttons for the system to bind.
    std::vector<ButtonRow> Open(const Ref<StoreView>& view, Scope& scope) const;
    static bool IsRefreshHour(int hour);

private:
    void Draw(StoreView& view, bool fromStart) const;
    void AskToRefresh() const;
};
