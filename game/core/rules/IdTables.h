#pragma once
// Numbers that stand for other numbers: pictures, texts and tuning values by quality, slot or kind.
#include <initializer_list>

// The entry for `number`, the first standing for `first`.
template <class T>
T Pick(std::initializer_list<T> list, int number, int first, T otherwise) {
    const auto index = std::size_t(number - first);
    return number >= first && index < list.size() ? *(list.begin() + index) : otherwise;
}

// `base` + number from `first` to `last`.
template <class T>
T PickRange(T base, int number, int first, int last, T otherwise) {
    return number >= first && number <= last ? base + T(number) : otherwise;
}
