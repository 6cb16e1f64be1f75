#pragma once
// The monsters that the monster book knows, and random cards of them.
#include "game/core/tables/ResGroupData.h"

struct ResMonsterData;

class MonsterBook {
public:
    static const List<Rec<ResMonsterData>>& GetmonsterbookList();  // by card
    // Cards of monsters met up to the chapter that the player has reached, one line for each kind.
    static List<SGReward> GetMonsterChips(std::int64_t count);
};
