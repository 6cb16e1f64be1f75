/*
 * Draws numbers from one state shared by the whole program; both Range forms are built on Bits, so
 * each call with a non-empty range moves the same sequence on by one.
 */
#include "engine/base/Random.h"

namespace {
// A small permuted congruential generator: two multiplications a draw, a 64-bit state.
std::uint64_t state = 0x853c49e6748fea9bull;
}  // namespace

void Random::Seed(std::uint64_t seed) {
    state = seed + 0x9e3779b97f4a7c15ull;
    // One draw is thrown away so that the seed is mixed into the state first.
    Bits();
}

std::uint32_t Random::Bits() {
    std::uint64_t old = state;
    state = old * 6364136223846793005ull + 1442695040888963407ull;
    auto mixed = std::uint32_t(((old >> 18) ^ old) >> 27);
    auto turn = std::uint32_t(old >> 59);
    // Rotates right by `turn`; the mask turns a left shift by 32, which is undefined, into 0.
    return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

int Random::Range(int from, int to) {
    if (to <= from) return from;
    // In 64 bits, since to - from can overflow an int. For Range(0, 10) a draw of 0x80000000 gives
    // 5.
    auto width = std::uint64_t(std::int64_t(to) - from);
    return int(from + std::int64_t((Bits() * width) >> 32));
}

float Random::Range(float from, float to) {
    return float(from + (double(to) - from) * (double(Bits()) / 4294967295.0));
}
