#pragma once
// One level of a play mode, as its page shows it and as it is entered.
#include "game/core/types/SGReward.h"
#include "game/player/items/ItemBase.h"

struct ResDegreeData;
struct ResMapData;

struct RewardAndWords {
    RewardAndWords() = default;
    // The layers of the endless stair share one degree; theirs are the maps that follow the degree's.
    explicit RewardAndWords(const ResDegreeData& degree, std::uint32_t layer = 0);

    std::string words() const;  // its affixes and those of its map, one a line, in the language of the moment

    List<ItemBase> rewards;   // one of each thing that may be found
    List<SGKeyValue> affixs;  // the map is entered with exactly these
    std::uint32_t mapId = 0;
    Rec<ResMapData> mapData;  // empty when the table lacks it
};
