#pragma once
// The command line of playtest.
#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "tools/playtest/play/Session.h"

struct Options {
    // Throws a PlayFailure for a word that it cannot read.
    static Options Read(std::span<char*> words);

    std::string path;  // the one word that is no option
    Session::Setup setup;
    int level = 0;  // 0: none was named
    std::uint64_t seed = 1;
    std::optional<double> date;  // wall time of the start
    int presses = 1000;
    std::string also;  // a file of steps
    bool guide = false, log = false, unreached = false, noPictures = false;
};
