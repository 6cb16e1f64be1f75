#pragma once
// Which frames are worth drawing. The game runs in all of them; drawing is what costs a core, so a window that nobody
// can see gets none, and a screen on which nothing happens a few each second.
class DrawPace {
public:
    static constexpr double restSeconds = 0.25;  // of real time between the drawn frames of a resting screen

    static void SetHidden(bool hidden);    // the window says so: minimised, or not on the desktop
    static void SetResting(bool resting);  // the game says so; it holds only in a shown window

    static void BeginFrame(bool shownWindow);  // decides for this frame
    static bool IsFrameDrawn();
};
