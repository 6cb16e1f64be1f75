#pragma once
// Which of two pets is the better one: by place, quality, stars and level.
#include "game/core/records/SGPetOneCS.h"
#include "game/core/types/Lists.h"

namespace PetOrder {
// The smallest is the best.
inline auto RankOf(const Rec<SGPetOneCS>& pet) { return std::tuple(-pet->pos, -pet->quality, -pet->star, -pet->level); }
inline void SortBestFirst(List<Rec<SGPetOneCS>>& pets) { SortByKey(pets, RankOf); }  // equals keep their order
}  // namespace PetOrder
