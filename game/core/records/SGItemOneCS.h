#pragma once
// One stack of goods or one piece of equipment. Copies share nothing with their source.
#include "twins/items.h"

struct SGItemOneCS : SGItemOneCSData {
    std::size_t SocketCount() const { return equip_hole > 0 ? std::size_t(equip_hole) : 0; }
    void EmptySockets() { use_skill.assign(SocketCount(), 0); }

    // All data of the source, guid included.
    static void CloneItemData(const Rec<SGItemOneCS>& target, const Rec<SGItemOneCS>& source);
    static Rec<SGItemOneCS> CloneItemOne(const Rec<SGItemOneCS>& source);  // nothing from nothing
    // Exchanges the data; both objects stay in their bag or slot.
    static void SwapItems(const Rec<SGItemOneCS>& first, const Rec<SGItemOneCS>& second);
};
