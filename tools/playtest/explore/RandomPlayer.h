#pragma once
// Presses whatever can be pressed, preferring what it has not tried: also twice within a frame, before a window has
// opened, and during videos, loading and fades; with drags, waits, midnights and restarts between.
#include "tools/playtest/explore/Explorer.h"

class RandomPlayer : public Explorer {
public:
    using Explorer::Explorer;
    void Run(int wantedPresses);
    std::string GetSummary() const;

private:
    void Turn();
    void Press(const Choice& choice);
    void Interrupt();
    void TapAnywhere();
    void WatchFight();

    int strolling = 0;  // presses left before it heads for the next goal
    int nextWatch = 0, nextSaveCheck = 0;
};
