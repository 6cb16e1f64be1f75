#pragma once
// The playable heroes, and the card that stands for one of them or for a skin.
#include <functional>
#include <string>

#include "engine/base/Rec.h"

class Node;
struct ResHeroData;
struct ResHeroSkinData;

struct CreateHeroData {
    static List<CreateHeroData> ListAll();  // in the order of their table
    std::uint32_t Price() const;            // diamonds; 0 once the player has him

    Rec<ResHeroData> heroData;
    List<Rec<ResHeroSkinData>> heroSkinLst;
};

struct HeroCard {
    std::string name;
    std::uint32_t picture = 0;
    bool owned = false, selected = false;
    std::function<void()> onPress;

    void Fill(Node& card) const;  // made from "uirole/HeroCardItem"
};
