#pragma once
// The program's random source. Seeded by whoever starts the program, so a test gets the same draws each time.
#include <cstdint>

class Random {
public:
    static void Seed(std::uint64_t seed);
    // Whole numbers from `from` up to but not including `to`; `from` when the range is empty.
    static int Range(int from, int to);
    // Real numbers, both ends included.
    static float Range(float from, float to);
    static float Value() { return Range(0.0f, 1.0f); }
    static std::uint32_t Bits();
};
