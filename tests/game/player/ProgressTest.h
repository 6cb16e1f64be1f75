#pragma once
// What the tests of account, maps, events and shops share. They begin at ten o'clock on 1 January 2026.
#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/support/PlayerTest.h"

class ProgressTest : public PlayerTest {
protected:
    static constexpr double minute = 60, hour = 60 * minute, day = 24 * hour;
    static constexpr std::uint32_t coins = AppHelper::coin_stone, diamonds = AppHelper::gold_stone;

    ProgressTest() { Restart(10 * hour); }

    void Pass(double seconds) { deviceStart += seconds; }
    static DateTime Now() { return PlatformTime::Now(); }
    static int Config(std::uint32_t id) { return GameItemHelper::GetConfigValueInt(id); }
    static void Give(std::uint32_t item, std::int64_t count) { Net().AddItemOne(item, count); }
    static std::int64_t Has(std::uint32_t item) { return Net().GetNum(item); }
    static Rec<SGKeyValue> Line(std::uint32_t id, float value) { return Rec<SGKeyValue>::Make(id, value); }

    // Whether the player owns so many times the lines; for rewards that he did not have before.
    static bool Owns(const List<SGReward>& lines, int times = 1) {
        return !lines.empty() &&
               std::ranges::all_of(lines, [&](auto& line) { return Has(line.id) == line.count * times; });
    }
};
