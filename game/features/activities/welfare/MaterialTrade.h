#pragma once
// Leftovers that are handed in all at once, one for one: finds for diamonds, old stones for those in use today.
#include <span>

#include "game/player/items/ItemBase.h"

struct MaterialTrade {
    struct Line {
        std::uint32_t first, last;  // a range of items
        std::uint32_t becomes;
    };
    std::span<const Line> lines;

    static const MaterialTrade sale, heritage;

    List<ItemBase> GetStock() const;
    bool HasStock() const;  // walks the bag
    // Takes what the bag holds now, and pays for that. False, after the player was told, when it holds nothing.
    bool HandIn() const;
};
