/*
 * Copies the goods of a shop record, offers operations to scripts and resets activity entries to
 * their defaults.
 */
#include "game/core/records/SGShopRefreshCS.h"

#include "engine/scene/Describe.h"

Rec<SGShopRefreshCS> SGShopRefreshCS::Clone() const {
    auto copy = Rec<SGShopRefreshCS>::Make();
    // Each good is cloned, so that the copy's list shares no good with the record.
    for (const Rec<SGShopOneCS>& good : shopOne_lst) copy->shopOne_lst.Add(good->Clone());
    return copy;
}

void SGShopRefreshCS::Describe(Class<SGShopRefreshCS>& c) { c.method("Clone", &SGShopRefreshCS::Clone); }

void DescribeOperations(Class<SGActivityGiftOneCS>& c) { c.readOnly("gift_type", &SGActivityGiftOneCS::gift_type); }
int SGActivityGiftOneCS::gift_type() const { return items.empty() ? 0 : items[0]->gift_type; }
void SGActivityGiftOneCS::Clean() { *this = {}; }
void SGActivitySwapOneCS::Clean() { *this = {}; }
