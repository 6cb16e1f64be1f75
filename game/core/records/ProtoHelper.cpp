/*
 * Treats the line with `id2` of 0 or less as the one that stands for its affix, so counting and
 * indexing skip its other groups.
 */
#include "game/core/records/ProtoHelper.h"

bool ProtoHelper::CheckAffixCom(const Lines& lines, std::uint32_t id) {
    return std::any_of(lines.begin(), lines.end(), [&](const auto& line) { return line->id == id && line->id2 > 0; });
}

List<std::uint32_t> ProtoHelper::GetAffixIdList(const Lines& lines) {
    List<std::uint32_t> ids;
    for (const Rec<SGKeyValue>& line : lines)
        if (line->id2 <= 0) ids.Add(line->id);
    return ids;
}

// Lines (7,0), (7,1), (9,0) hold two affixes, and index 1 gives the third line. The index counts
// down at first lines only; a negative one finds nothing.
Rec<SGKeyValue> ProtoHelper::GetAffixByIndex(const Lines& lines, int index) {
    for (const Rec<SGKeyValue>& line : lines)
        if (line->id2 <= 0 && index-- == 0) return line;
    return {};
}

void ProtoHelper::RemoveAffixById(Lines& lines, std::uint32_t id) {
    std::erase_if(lines, [&](const auto& line) { return line->id == id; });
}
