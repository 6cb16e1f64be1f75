#pragma once
// Measures what no test can hear: whether each packed sound is as loud as its recipe asks, what small speakers leave of
// it, and whether all that sounds at once in a fight still fits and is as loud as in others.
#include <filesystem>
#include <iosfwd>

#include "tools/playtest/play/Playthrough.h"

class SoundCheck {
public:
    SoundCheck(std::filesystem::path recipes, std::ostream& out) : recipes(std::move(recipes)), out(out) {}
    // Each prints what it measures, marks what is wrong, and answers whether all is well.
    bool CheckSounds();                           // while a game runs
    bool CheckFight(const Beginning& beginning);  // on the road, then with the next lamp's boss

private:
    bool JudgeFight(const char* name, const std::vector<float>& samples);

    std::filesystem::path recipes;
    std::ostream& out;
};
