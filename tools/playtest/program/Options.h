#pragma once
// The command line of playtest.
#include <span>
#include <string>

#include "tools/playtest/play/Playthrough.h"
#include "tools/playtest/road/Wayfarer.h"

struct Options {
    // Throws a PlayFailure for a word that it cannot read.
    static Options Read(std::span<char*> words);

    std::string path;  // the one word that is no option
    Beginning beginning;
    int presses = 1000, days = 1;
    Wayfarer::Habits habits;
    std::string also;   // a file of steps
    std::string only;   // a word of the pages' names
    std::string sound;  // a file for what is heard
    bool log = false, unreached = false;
};
