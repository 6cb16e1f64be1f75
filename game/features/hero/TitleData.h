#pragma once
// One entry of the list of titles: a gift, a hidden one, or a family that climbs from level to level.
#include <string>

#include "engine/base/Rec.h"
#include "game/core/types/TableEnums.h"

struct ResTitleData;
struct SGTitleOneCS;

struct TitleData {
    // What the player's page lists: his own by id, then what is still to be earned. Gifts only once he has them.
    static List<TitleData> ListAll();

    Rec<ResTitleData> tab;      // the present level; none for a family that is not earned yet
    Rec<ResTitleData> nextTab;  // none at the last level
    Rec<SGTitleOneCS> one;      // none until the player has any progress

    const ResTitleData& Row() const { return tab ? *tab : *nextTab; }
    bool IsFamily() const;
    bool IsSame(const TitleData& other) const;  // whatever their levels
    bool isUnlock() const;
    bool isWear() const;
    bool isLvUp() const;  // the next level can be taken
    float LvProgress() const;
    std::string LvProgressStr() const;
};
