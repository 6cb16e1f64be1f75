#pragma once
// How map items and their maps are numbered. Every chapter has a map item and a map for each quality from white to
// orange. A chapter's base row is no map itself: pages and scripts name the chapter by it.
#include <cstdint>

#include "game/core/names/Qualities.h"
#include "game/core/names/SharedId.h"

namespace MapNumbers {
using Qualities::white, Qualities::green, Qualities::pink, Qualities::orange;
constexpr int levelsAboveItem = 2;  // from the level of a map item to that of its map
constexpr std::uint32_t itemBase = 600000, rowBase = SharedId::openedMaps;

constexpr std::uint32_t ItemOf(int chapter, int quality) { return itemBase + std::uint32_t(10 * chapter + quality); }
constexpr std::uint32_t BaseRowOf(int chapter) { return rowBase + std::uint32_t(1000 * chapter); }
constexpr std::uint32_t RowOf(int chapter, int quality) { return BaseRowOf(chapter) + std::uint32_t(quality); }

constexpr int ChapterOfItem(std::uint32_t item) { return int(item % itemBase / 10); }
constexpr int QualityOfItem(std::uint32_t item) { return int(item % 10); }
constexpr int ChapterOfRow(std::uint32_t row) { return row < rowBase ? 0 : int((row - rowBase) / 1000); }
constexpr int QualityOfRow(std::uint32_t row) { return int(row % 10); }
constexpr bool IsQuality(int quality) { return quality >= white && quality <= orange; }
}  // namespace MapNumbers
