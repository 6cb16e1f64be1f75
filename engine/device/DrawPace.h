#pragma once
// What is worth drawing. The game runs in all frames; drawing is what costs a core, so a window that nobody can see
// gets none, and a screen on which nothing happens is looked at a few times each second and drawn when it has changed.
class DrawPace {
public:
    static constexpr double restSeconds = 0.25;  // of real time between the looks at a resting screen

    static void SetHidden(bool hidden);    // the window says so, and with it that its picture may be lost
    static void SetResting(bool resting);  // the game says so; it holds only in a shown window
    static bool IsWatched();               // neither of the two

    static void BeginFrame(bool shownWindow, bool isWorthIt = true);  // decides for this frame
    // The pages say so before the frame is drawn: one of them hides the world, and it may show what it showed before.
    static void CoverWorld(bool unchanged);
    static void CoverLowerEnd(int pixels);  // of the world; the highest of them counts
    static bool IsFrameDrawn();
    static bool IsWorldCovered();
    static int GetCoveredEnd();
};
