#pragma once
// What several gems, chips or materials of one kind can be made into.
#include "game/player/items/ItemBase.h"
#include "game/player/items/MergeRecipe.h"

enum class GemCompType : int { Gem = 140, StoneChip = 141, MaterialComp = 142 };  // the types of their tabs

struct Composition : MergeRecipe {
    static List<Composition> FromBag(GemCompType type);  // the plainest first
    Composition(GemCompType type, const ItemBase& item);

    std::int64_t GetLargestBatch() const;
    std::int64_t GetCost(std::int64_t batch) const;
    bool IsPossible(std::int64_t batch) const;  // by its price; the authority counts the items
    void Make(std::int64_t batch) const;

    GemCompType type;
    ItemBase item;  // with the count that is owned
};
