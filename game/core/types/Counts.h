#pragma once
// Sums and products of counts that stop at the end of their type: a game that runs for years must not wrap round.
#include <algorithm>
#include <cstdint>
#include <limits>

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

// Changes a count, which stays between 0 and the greatest int.
inline void AddToCount(int& count, std::int64_t change) {
    count = int(std::clamp<std::int64_t>(count + change, 0, std::numeric_limits<int>::max()));
}
