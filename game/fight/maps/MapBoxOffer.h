#pragma once
// What can be done to a box on the map before it is opened: its affixes in words, and the stones that change it.
// It reads the save when it is made; make a new one after E_UpdateBox.
#include <string>

#include "game/core/types/SGReward.h"

struct ResMapBoxData;

class MapBoxOffer {
public:
    explicit MapBoxOffer(int uid);

    // Pays the stone of that item and changes the box. False, and nothing changes, when it is not offered or too few
    // are owned.
    bool Use(std::uint32_t stoneId) const;

    int uid;
    Rec<ResMapBoxData> box;  // empty when the save has no such box
    std::string affixText;   // a line for each
    List<SGReward> stones;   // item and price: the touch stone, then the wash stone, as far as the quality allows
    std::uint32_t touchStone = 0, washStone = 0;  // the items of this map's stage
};
