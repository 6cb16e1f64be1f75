/*
 * Turns threes of map items into items of the next chapter, working on tables with one row of
 * counts for each chapter. Climb hands neighbouring rows to a conversion from the lowest chapter
 * up, so what one step makes can be used by the next. Put keeps the raw lines and updates the
 * preview, while Draw builds a fresh table from the raw lines and rolls it.
 */
#include "game/features/hosting/compounding/MapCompound.h"

#include <numeric>

#include "game/core/framework/DebugX.h"
#include "game/core/rules/Rolls.h"

using namespace MapNumbers;
using Counts = MapCompound::Counts;

namespace {
constexpr int groupSize = 3;

// Checks no bounds: Put has to refuse unknown items before they get here.
std::int64_t& CountOf(std::vector<Counts>& table, std::uint32_t item) {
    return table[std::size_t(ChapterOfItem(item) - 1)][std::size_t(QualityOfItem(item) - white)];
}

// A count of 7 hands on 2 and keeps 1.
void MoveWholeGroups(std::int64_t& from, std::int64_t& to) {
    to += from / groupSize;
    from %= groupSize;
}

// Whole groups first; the rest is grouped from the best quality down.
void ConvertForPreview(Counts& from, Counts& to) {
    for (std::size_t quality = 0; quality < from.size(); ++quality) MoveWholeGroups(from[quality], to[quality]);
    // Each count is now at most 2. With rests of 2 white, 1 green and 2 orange, 5 / 3 gives one
    // mixed group, which takes both orange and the green and leaves the white.
    const std::int64_t mixed = std::reduce(from.begin(), from.end()) / groupSize;
    to.front() += mixed;
    std::int64_t open = mixed * groupSize;
    for (auto count = from.rbegin(); count != from.rend(); ++count) {
        const std::int64_t taken = std::min(*count, open);
        *count -= taken;
        open -= taken;
    }
}

// From the best quality down; a group that is begun is filled before whole ones are taken.
void ConvertByDrawing(Counts& from, Counts& to) {
    List<std::size_t> group;
    for (std::size_t quality = from.size(); quality-- > 0;) {
        while (from[quality] > 0) {
            // With 4 orange and 2 pink, three orange make one orange; the fourth begins a group
            // that both pink complete, and PickAny decides between the two qualities.
            if (group.empty()) MoveWholeGroups(from[quality], to[quality]);
            if (from[quality] == 0) break;
            --from[quality];
            group.Add(quality);
            if (group.Count() < groupSize) continue;
            ++to[PickAny(group)];
            group.clear();
        }
    }
    // At most two are left in an unfinished group, and they go back to their chapter.
    for (const std::size_t quality : group) ++from[quality];
}

// The last row is never converted: 9 white in chapter 1 end as one in chapter 3, but as three in
// chapter 2 if that is the last.
void Climb(std::vector<Counts>& table, void (*convert)(Counts& from, Counts& to)) {
    for (std::size_t next = 1; next < table.size(); ++next) convert(table[next - 1], table[next]);
}
}  // namespace

bool MapCompound::Put(std::uint32_t mapItem, std::int64_t count) {
    if (mapItem == 0 || count < 1) return false;
    const int chapter = ChapterOfItem(mapItem), quality = QualityOfItem(mapItem);
    // Rebuilding the id catches numbers that decode to a chapter and quality but are no map item.
    // The range checks keep CountOf inside the table.
    if (mapItem != ItemOf(chapter, quality) || chapter < 1 || chapter > int(preview.size()) || !IsQuality(quality)) {
        DebugX::LogWarning("1.不包含Key:{0}", mapItem / 10);
        return false;
    }
    AddReward(putIn, {mapItem, count});
    CountOf(preview, mapItem) += count;
    Climb(preview, ConvertForPreview);
    return true;
}

List<SGReward> MapCompound::Draw() const {
    Table table(preview.size());
    for (const SGReward& line : putIn) CountOf(table, line.id) += line.count;
    Climb(table, ConvertByDrawing);
    return LinesOf(table);
}

List<SGReward> MapCompound::LinesOf(const Table& table) {
    List<SGReward> lines;
    for (int chapter = 1; const Counts& counts : table) {
        for (int quality = white; const std::int64_t count : counts) {
            if (count > 0) lines.Add({ItemOf(chapter, quality), count});
            ++quality;
        }
        ++chapter;
    }
    return lines;
}
