/*
 * Counts chosen map items, one line per item id, starting from a copy of the booked lines.
 */
#include "game/features/hosting/MapChoice.h"

#include "game/features/hosting/MapNumbers.h"
#include "game/player/Operations.h"

MapChoice::MapChoice(const Lines& booked) : lines(CopyLines(booked)) {}

void MapChoice::Add(std::uint32_t mapItem, std::int64_t count) {
    // Adding 2 and then 3 of one item leaves a single line of 5; its `level` is worked out from
    // the id each time.
    const Rec<SGKeyValue> line = FindOrAdd(lines, &SGKeyValue::id, mapItem);
    line->value += float(count);
    line->level = std::uint32_t(MapNumbers::QualityOfItem(mapItem));
}

std::int64_t MapChoice::CountOf(std::uint32_t mapItem) const {
    const Rec<SGKeyValue> line = RecordWith(lines, &SGKeyValue::id, mapItem);
    // An item that was never added counts as 0.
    return line ? std::int64_t(line->value) : 0;
}

std::int64_t MapChoice::CountAll() const {
    std::int64_t count = 0;
    for (const Rec<SGKeyValue>& line : lines) count += std::int64_t(line->value);
    return count;
}
