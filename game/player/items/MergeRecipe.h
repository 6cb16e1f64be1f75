#pragma once
// What an item can be merged into: `needed` of it and `coins` make one `result`.
#include <cstdint>

class ItemBase;

struct MergeRecipe {
    static MergeRecipe OfGem(const ItemBase& gem);
    static MergeRecipe OfMaterial(std::uint32_t item);
    static MergeRecipe OfChip(std::uint32_t item);

    std::uint32_t from = 0;
    int needed = 0;
    std::int64_t coins = 0;
    std::uint32_t result = 0;
    bool IsValid() const;  // it takes something and gives something else
};
