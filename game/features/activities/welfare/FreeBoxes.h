#pragma once
// Three boxes that fill again 2, 8 and 24 hours after they were opened. The authority keeps their countdowns, this
// device how often each may still be opened today. A box is named by its place, 0 to 2.
#include <array>

#include "engine/base/Rec.h"
#include "game/core/types/SGReward.h"

class FreeBoxes {
public:
    static constexpr int count = 3;

    void RollContents();  // once a run, by the stage of the main line
    void Open(int box) const;
    static void WatchToSpeedUp();

    static float GetSecondsLeft(int box);
    static bool IsReady(int box) { return GetSecondsLeft(box) <= 0; }  // whether or not an opening is left
    static int CountReady();
    static bool IsRed() { return CountReady() > 0; }
    static int GetOpeningsLeft(int box);
    static void RefillOpenings();

private:
    std::array<List<SGReward>, count> contents;
};
