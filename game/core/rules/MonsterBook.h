#pragma once
// The monsters that the monster book knows, random cards of them, and what its pages are called.
#include "game/core/tables/ResGroupData.h"

struct ResMonsterData;

class MonsterBook {
public:
    static const List<Rec<ResMonsterData>>& GetmonsterbookList();  // by card
    // Cards of monsters met up to the chapter that the player has reached, one line for each kind.
    static List<SGReward> GetMonsterChips(std::int64_t count);
    // The name that the player gave to a page, else its number. The first page has index 0.
    static std::string TitleOf(const std::string& typed, int index);
};
