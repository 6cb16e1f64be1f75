#pragma once
// What the benchmarks of the whole game share: a player of some level on his map, and the clocks.
#include <ctime>
#include <iostream>

#include "engine/base/Log.h"
#include "tools/playtest/play/Playthrough.h"

inline std::filesystem::path ContentFolder() {
    return std::filesystem::canonical("/proc/self/exe").parent_path() / "content";
}

class Player : public Playthrough {
public:
    explicit Player(std::int64_t level)
        : Playthrough({.setup = {.package = ContentFolder()}, .level = int(level)}, std::cerr) {
        Log::SetQuiet(true);
        Begin();
    }
};

// Of this thread's own work unless another clock is named, so that a busy machine does not count.
inline double Milliseconds(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}
