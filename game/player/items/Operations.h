#pragma once
// Small steps that the operations on goods and heroes share.
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/Rec.h"
#include "game/core/framework/NotifyNet.h"
#include "game/core/types/SGReward.h"

// Queues change notices.
template <std::same_as<Pb::CNetMsgID>... Notice>
void Announce(Notice... notices) {
    (NotifyNet::Event::Firedelay(notices), ...);
}

// Passes `found` on, and logs a call that names something which is not there.
template <class Found, class Key>
Found Known(Found found, std::string_view what, Key key) {
    if (!found) Log::Warning("refused: there is no {0} {1}", what, key);
    return found;
}

template <class T>
bool HasIndex(const List<T>& list, int index) {
    return index >= 0 && index < list.Count();
}
template <class T>
Rec<T> RecordAt(const List<Rec<T>>& list, int index) {
    return HasIndex(list, index) ? list[std::size_t(index)] : nullptr;
}
// The first record whose field holds the value, or none.
template <class T, class Field, class Value>
Rec<T> RecordWith(const List<Rec<T>>& list, Field field, Value value) {
    for (const Rec<T>& one : list)
        if ((*one).*field == value) return one;
    return {};
}

// Sorts by a key that is worked out once for each entry, the smallest first. Equal ones keep their order.
template <class T, class KeyOf>
void SortByKey(List<T>& list, KeyOf keyOf) {
    std::vector<std::pair<std::invoke_result_t<KeyOf, const T&>, std::size_t>> order;
    order.reserve(list.size());
    for (const T& one : list) order.emplace_back(keyOf(one), order.size());
    std::ranges::sort(order);
    List<T> sorted;
    sorted.reserve(list.size());
    for (const auto& [key, position] : order) sorted.Add(std::move(list[position]));
    list = std::move(sorted);
}

// Adds an amount that is not negative; the sum stops at the greatest number of its type.
template <class T, class Amount>
void AddUpTo(T& sum, Amount amount) {
    if (__builtin_add_overflow(sum, amount, &sum)) sum = std::numeric_limits<T>::max();
}
// The same for a product of two numbers that are not negative.
inline std::int64_t Times(std::int64_t a, std::int64_t b) {
    std::int64_t product;
    return __builtin_mul_overflow(a, b, &product) ? std::numeric_limits<std::int64_t>::max() : product;
}

// Appends cost lines of the experience table, in which item 0 stands for `ownItem`.
inline void AddCost(List<SGReward>& cost, const List<SGKeyValue>& lines, std::uint32_t ownItem) {
    for (const SGKeyValue& line : lines) cost.Add({line.id != 0 ? line.id : ownItem, line.id2});
}
