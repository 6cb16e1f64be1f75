#pragma once
// Who reads which rows of the reward table, by their ids: the first and the last of each.
#include <cstdint>

struct RewardRows {
    std::uint32_t first, last;
    constexpr bool Has(std::uint32_t id) const { return id >= first && id <= last; }

    static const RewardRows minutesAtAStretch, minutesInAll, videosToday, firstWeek, wheel;
    // Among them stand those of the minutes at a stretch and in all.
    static constexpr bool IsForMinutesToday(std::uint32_t id);
};

inline constexpr RewardRows RewardRows::minutesAtAStretch{301, 399};
inline constexpr RewardRows RewardRows::minutesInAll{401, 499};
inline constexpr RewardRows RewardRows::videosToday{1000, 9999};
inline constexpr RewardRows RewardRows::firstWeek{10001, 10009};
inline constexpr RewardRows RewardRows::wheel{20001, 20049};

constexpr bool RewardRows::IsForMinutesToday(std::uint32_t id) {
    return RewardRows{100, 999}.Has(id) && !minutesAtAStretch.Has(id) && !minutesInAll.Has(id);
}
