/*
 * Decides in BeginFrame whether a frame is drawn, lets the Cover methods called after it add to
 * that, and answers from one shared state, whose part for the frame each BeginFrame sets anew.
 */
#include "engine/device/DrawPace.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace {
struct {
    bool hidden = false, resting = false, pictureLost = true;
    double nextAtRest = 0;
    bool drawn = true, covered = false, onlyIfChanged = false;  // of this frame
    int coveredEnd = 0;
} state;
}  // namespace

void DrawPace::SetHidden(bool hidden) {
    state.hidden = hidden;
    state.pictureLost = true;
}

void DrawPace::SetResting(bool resting) {
    state.resting = resting;
    // With 0 the first frame at rest is looked at without waiting for restSeconds.
    state.nextAtRest = 0;
}

bool DrawPace::IsWatched() { return !state.hidden && !state.resting; }

void DrawPace::BeginFrame(bool shownWindow, bool isWorthIt) {
    const bool waits = state.hidden || !isWorthIt || (state.resting && Clock::Real() < state.nextAtRest);
    state.drawn = !shownWindow || !waits;
    state.covered = false;
    state.coveredEnd = 0;
    // Read before pictureLost is cleared below: the first frame drawn after a loss stays drawn,
    // even when the pages say that nothing changed.
    state.onlyIfChanged = shownWindow && state.resting && !state.pictureLost;
    if (!state.drawn) return;
    state.pictureLost = false;
    if (state.resting) state.nextAtRest = Clock::Real() + restSeconds;
}

void DrawPace::CoverWorld(bool unchanged) {
    state.covered = true;
    if (unchanged && state.onlyIfChanged) state.drawn = false;
}

void DrawPace::CoverLowerEnd(int pixels) { state.coveredEnd = std::max(state.coveredEnd, pixels); }

bool DrawPace::IsFrameDrawn() { return state.drawn; }
bool DrawPace::IsWorldCovered() { return state.covered; }
int DrawPace::GetCoveredEnd() { return state.coveredEnd; }
