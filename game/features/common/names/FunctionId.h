#pragma once
// The functions that open as the player gets along the road, for Gate and GameItemHelper::CheckFuncUnlock. Behind which
// lamp each opens stands in content/tables/openings.lua.
#include <cstdint>

namespace FunctionId {
constexpr std::uint32_t none = 0;  // always open; only Gate and RedDots know it
constexpr std::uint32_t home = 1001;
constexpr std::uint32_t equipment = 1002;
constexpr std::uint32_t skills = 1003;
constexpr std::uint32_t town = 1004;
constexpr std::uint32_t signIn = 1005;  // and the newcomer's event
constexpr std::uint32_t bag = 1006;
constexpr std::uint32_t skillsFromHeroPage = 1009;
constexpr std::uint32_t worldMap = 1010;
constexpr std::uint32_t rebuild = 1011;
constexpr std::uint32_t mainSkill = 1012;
constexpr std::uint32_t onlineHosting = mainSkill;
constexpr std::uint32_t attrBuff = 1013;
constexpr std::uint32_t camera = 1014;
constexpr std::uint32_t events = 1015;  // and achievements, war orders and the market
constexpr std::uint32_t mapCompound = 1017;
constexpr std::uint32_t dropBuff = 1019;
constexpr std::uint32_t hosting = 1020;
constexpr std::uint32_t welfare = 1021;
constexpr std::uint32_t fastReward = 1022;
constexpr std::uint32_t heroes = 1023;  // and skins
constexpr std::uint32_t pets = 1024;
// The first level of each place beside the road.
constexpr std::uint32_t ruins = 2001;
constexpr std::uint32_t tower = 2101;
constexpr std::uint32_t monument = 2201;
constexpr std::uint32_t bossArea = 2301;
constexpr std::uint32_t stair = 2401;
}  // namespace FunctionId
