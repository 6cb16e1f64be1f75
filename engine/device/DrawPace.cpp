#include "engine/device/DrawPace.h"

#include "engine/base/Clock.h"

namespace {
struct {
    bool hidden = false, resting = false, drawn = true;
    double nextAtRest = 0;
} state;
}  // namespace

void DrawPace::SetHidden(bool hidden) { state.hidden = hidden; }

void DrawPace::SetResting(bool resting) {
    state.resting = resting;
    state.nextAtRest = 0;
}

void DrawPace::BeginFrame(bool shownWindow) {
    const bool waits = state.hidden || (state.resting && Clock::Real() < state.nextAtRest);
    state.drawn = !shownWindow || !waits;
    if (state.drawn && state.resting) state.nextAtRest = Clock::Real() + restSeconds;
}

bool DrawPace::IsFrameDrawn() { return state.drawn; }
