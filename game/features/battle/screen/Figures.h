#pragma once
// Numbers and rows that follow the fight from step to step.
#include <optional>
#include <string>

#include "game/fight/buffs/BuffManager.h"

class GridLayoutHelper;
class UIHeadBarBuffView;

// Remembers what a text shows, so that it is written only when that changes.
template <class T>
class LastShown {
public:
    bool Take(const T& value) { return std::exchange(last, value) != value; }  // whether it is new
    void Forget() { last.reset(); }

private:
    std::optional<T> last;
};

float RoundSecondsLeft(float seconds);  // tenths in the last second, else whole ones
std::string GetPercentText(float rate);

void FillBuff(UIHeadBarBuffView& cell, const BuffBase& buff);

// The icons of a role's buffs, with their times.
class BuffRow {
public:
    explicit BuffRow(GridLayoutHelper& grid, int most) : grid(grid), most(most) {}
    bool Update(const BuffList& buffs);  // whether an icon or a time changed

private:
    GridLayoutHelper& grid;
    int most;  // that have room
    std::optional<std::vector<std::pair<std::uint32_t, float>>> shown;
    std::vector<std::pair<std::uint32_t, float>> now;
};
