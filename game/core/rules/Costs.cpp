/*
 * Builds item costs from table lines and finds the first item that the player cannot pay for,
 * judged by the sum of its lines.
 */
#include "game/core/rules/Costs.h"

#include "game/core/rules/PlayerState.h"
#include "game/core/types/Counts.h"

List<SGReward> ToCost(const List<SGKeyValue>& lines, std::uint32_t ownItem) {
    List<SGReward> cost;
    for (const SGKeyValue& line : lines) cost.Add({line.id != 0 ? line.id : ownItem, line.id2});
    return cost;
}

std::uint32_t FindShortItem(const PlayerState& player, const List<SGReward>& cost) {
    for (const SGReward& line : cost) {
        if (line.id == 0 || line.count == 0) continue;
        // A negative count makes its item short, whatever the player owns.
        if (line.count < 0) return line.id;
        std::int64_t needed = 0;  // several lines may name one item
        for (const SGReward& other : cost)
            if (other.id == line.id && other.count > 0) AddUpTo(needed, other.count);
        // Two lines of 3 need 6, so owning 5 is too little.
        if (player.GetNum(line.id) < needed) return line.id;
    }
    return 0;
}
