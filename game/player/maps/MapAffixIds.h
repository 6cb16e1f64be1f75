#pragma once
// The map affixes that the rules know by number.
#include <cstdint>

namespace MapAffixId {
constexpr std::uint32_t moreMonsters = 100001;
constexpr std::uint32_t moreElites = 300001;
constexpr std::uint32_t boxes = 400001;
constexpr std::uint32_t fog = 400002;
constexpr std::uint32_t richerFog = 400003;  // its level counts the steps
constexpr std::uint32_t trader = 500001;
constexpr std::uint32_t betterLoot = 700001;
constexpr std::uint32_t moreLoot = 700002;
}  // namespace MapAffixId
