#pragma once
// Finding, adding and sorting in lists, above all in those of records.
#include <algorithm>

#include "engine/base/Rec.h"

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

// The first record whose field holds the value; a new one is appended when there is none.
template <class T, class Field, class Owner, class Wanted>
Rec<T> FindOrAdd(List<Rec<T>>& list, Field Owner::*field, const Wanted& value) {
    if (Rec<T> found = RecordWith(list, field, value)) return found;
    list.Add(Rec<T>::Make());
    (*list.back()).*field = value;
    return list.back();
}

// False when the list has it already.
template <class T>
bool AddOnce(List<T>& list, T value) {
    if (list.Contains(value)) return false;
    list.Add(value);
    return true;
}

template <class T>
void Append(List<T>& list, const List<T>& more) {
    list.insert(list.end(), more.begin(), more.end());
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
