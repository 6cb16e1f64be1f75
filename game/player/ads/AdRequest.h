#pragma once
// One request for a video, from its checks to its reward. Only the controller's sources include this.
#include "game/player/ads/AdController.h"

struct AdController::Request {
    enum class State {
        Asked,  // the player may still choose between a video and his card
        Loading,
        Showing,
        Taken,  // completed or given up: nothing can pay it any more
    };
    AdType purpose;
    Action callback;
    DateTime date;  // when it passed its checks
    State state = State::Asked;
};
