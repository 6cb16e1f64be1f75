#pragma once
// How often the fallen hero may still stand up on this map, and what it costs. The death page shows and calls it;
// BattleCourse::Instance()->revives is the one of the running fight.
#include <cstdint>

struct Revives {
    static std::int64_t GetCoins();  // revive coins held: one pays for a revive before diamonds do
    static int GetPrice();           // diamonds

    bool CanPay() const;  // one is left, and a coin or the diamonds are there
    bool Pay();           // takes them and uses one up; false, and nothing changes, when it cannot
    void UseFree();       // after a video

    int lastRebornNum = 2;  // left on this map
};
