#pragma once
// The map items that the player has chosen on the hosting page. They stay in his bag until the choice is handed over.
#include "game/core/types/SGReward.h"

class MapChoice {
public:
    using Lines = List<Rec<SGKeyValue>>;
    MapChoice() = default;
    explicit MapChoice(const Lines& booked);  // a copy that shares nothing with the save

    void Add(std::uint32_t mapItem, std::int64_t count);
    std::int64_t CountOf(std::uint32_t mapItem) const;
    std::int64_t CountAll() const;
    const Lines& GetLines() const { return lines; }  // one for each map item

private:
    Lines lines;
};
