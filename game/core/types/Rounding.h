#pragma once
// How the game rounds what it shows and stores: halves go to the even neighbour, whole numbers are rounded down.
// The product is rounded as a double, after a multiplication in single precision.
#include <algorithm>
#include <cmath>
#include <cstdint>

inline float Float0(float value) { return std::floor(value); }
inline float Float1(float value) { return float(std::nearbyint(double(value * 10.f))) / 10.f; }
inline float Float2(float value) { return float(std::nearbyint(double(value * 100.f))) / 100.f; }
inline int FloatInt(float value) {
    if (std::isnan(value)) return 0;
    return int(std::clamp(std::nearbyint(double(value)), double(INT32_MIN), double(INT32_MAX)));
}
// Towards zero, held at the ends of the range.
inline int FloatTruncate(float value) {
    if (std::isnan(value)) return 0;
    return int(std::clamp(double(value), double(INT32_MIN), double(INT32_MAX)));
}
