#pragma once
// What many operations of the authority say alike.
#include <algorithm>
#include <limits>

#include "game/core/framework/PlatformTime.h"
#include "game/core/rules/GameItemHelper.h"
#include "game/core/tables/TableResMgr.h"
#include "game/player/items/Operations.h"

// The first record whose field holds the value; a new one is appended when there is none.
template <class T, class Field, class Owner, class Wanted>
Rec<T> FindOrAdd(List<Rec<T>>& list, Field Owner::*field, const Wanted& value) {
    if (Rec<T> found = RecordWith(list, field, value)) return found;
    list.Add(Rec<T>::Make());
    (*list.back()).*field = value;
    return list.back();
}

// The row that a call names. Without one the call is logged as refused.
template <class Row>
Rec<Row> KnownRow(std::string_view what, std::uint32_t id) {
    return Known(GetRecordById<Row>(id), what, id);
}

// False when the list has it already.
template <class T>
bool AddOnce(List<T>& list, T value) {
    if (list.Contains(value)) return false;
    list.Add(value);
    return true;
}

// Copies that share nothing with the caller's lines.
inline List<Rec<SGKeyValue>> CopyLines(const List<Rec<SGKeyValue>>& lines) {
    List<Rec<SGKeyValue>> copies;
    for (const Rec<SGKeyValue>& line : lines)
        if (line) copies.Add(line->Clonenew());
    return copies;
}

// The lines that name an item and a count, as rewards.
inline List<SGReward> ToRewards(const List<Rec<SGKeyValue>>& lines) {
    List<SGReward> rewards;
    for (const Rec<SGKeyValue>& line : lines)
        if (line->id != 0 && line->value >= 1) rewards.Add(SGReward(*line));
    return rewards;
}

// Changes a count, which stays between 0 and the greatest int.
inline void AddToCount(int& count, std::int64_t change) {
    count = int(std::clamp<std::int64_t>(count + change, 0, std::numeric_limits<int>::max()));
}

// Whole minutes from a stored date to now; below 0 when it lies ahead.
inline int MinutesSince(std::int64_t stored) {
    return int(std::clamp((PlatformTime::Now() - DateTime::FromBinary(stored)) / 60, -2e9, 2e9));
}

inline DateTime LastSecondOf(DateTime day) { return day.Date().AddDays(1).AddSeconds(-1); }

// Claiming a reward, and pressing one that was claimed before.
constexpr std::uint32_t claimSound = 11300101, claimedSound = 11300105;
