#pragma once
// The monster of the seasonal activity: while that runs, it waits on some orange maps that are drawn at fixed hours.
#include <cstdint>

template <class T>
class Class;

class YearMonster {
public:
    static void Describe(Class<YearMonster>& c);
    static constexpr std::uint32_t activity = 25000, monsterId = 90072;
    inline static std::int64_t yearBossMaxHp = 10;  // for each level of the map
    inline static std::uint32_t yearBossBehitFx = 11104012, yearBossDieFx = 10000;

    static bool IsyearOpen();
    static bool IsyearMap(std::uint32_t mapId);
    static void RefreshYear(int hour);  // at every full hour; draws the maps when it is one of the monster's
};
