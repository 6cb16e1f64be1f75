#pragma once
// Numbers of tables, sounds and pictures that more than one floor of the game names. What one floor uses stays there.
#include <cstdint>

namespace SharedId {
constexpr std::uint32_t gongSound = 11300203;  // greets every map, and ends one that is lost
constexpr std::uint32_t bossMusic = 11300204;
constexpr std::uint32_t townMusic = 11300205;
constexpr std::uint32_t openedMaps = 310000;         // the rows of maps that a map item opens lie behind it
constexpr std::uint32_t dropEffects = 11200010;      // that of quality N lies N behind it
constexpr std::uint32_t chapterPictures = 11500000;  // that of chapter N lies N behind it
constexpr std::uint32_t hpSpentBuff = 20004;
constexpr std::uint32_t mpSpentBuff = 20005;
}  // namespace SharedId
