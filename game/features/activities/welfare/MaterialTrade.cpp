/*
 * Swaps whole ranges of bag items for others, one for one. `sale` and `heritage` share the methods
 * and differ only in their lines. HasStock serves as the quick test, GetStock lists the items, and
 * HandIn makes the exchange.
 */
#include "game/features/activities/welfare/MaterialTrade.h"

#include "game/core/resources/MessageTipSys.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/rules/Rolls.h"
#include "game/features/items/bag/BagLists.h"
#include "game/player/CNetSys.h"
#include "twins/items.h"

namespace {
constexpr int nothingToHandInText = 100149;
constexpr std::uint32_t oldChip = 210028, chip = 210027;

// Both ends of a range are included. The spans of `sale` and `heritage` only point at these
// arrays, which therefore need static storage.
constexpr MaterialTrade::Line saleLines[] = {
    {220001, 220020, AppHelper::gold_stone},
};
// 210013 lies between the first two lines and is not traded.
constexpr MaterialTrade::Line heritageLines[] = {
    {210010, 210012, AppHelper::touch_stone_1},
    {210014, 210014, AppHelper::touch_stone_1},
    {oldChip, oldChip, chip},
};
}  // namespace

const MaterialTrade MaterialTrade::sale{saleLines}, MaterialTrade::heritage{heritageLines};

List<ItemBase> MaterialTrade::GetStock() const {
    List<std::uint32_t> ids;
    for (const Line& line : lines)
        for (std::uint32_t id = line.first; id <= line.last; ++id) ids.Add(id);
    return BagLists::GetMaterials(ids);
}

bool MaterialTrade::HasStock() const {
    for (const Rec<SGItemOneCS>& stack : Net().bagItemCS->array)
        for (const Line& line : lines)
            if (stack->id >= line.first && stack->id <= line.last && stack->num > 0) return true;
    return false;
}

bool MaterialTrade::HandIn() const {
    CNetSys& net = Net();
    List<SGReward> taken;
    List<SGReward> due;
    // Counts everything before the bag is changed. Ten of 220001 and five of 220003 make two
    // entries in `taken` and 15 gold stones in `due`.
    for (const Line& line : lines)
        for (std::uint32_t id = line.first; id <= line.last; ++id)
            if (const std::int64_t held = net.GetNum(id); held > 0) {
                taken.emplace_back(id, held);
                AddReward(due, {line.becomes, held});
            }
    if (taken.empty()) {
        MessageTipSys::ShowMessage(nothingToHandInText);
        return false;
    }
    net.ReduceItems(taken);
    net.AddItems(due, true);
    return true;
}
