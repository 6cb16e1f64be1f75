#pragma once
// The joystick as the fight sees it. Its page calls Steer once a frame; states, AI and skills read the result.
#include "engine/base/Math.h"

class MoveInput {
public:
    // Turns the axes (x right, y up, -1 to 1) by the camera and walks the hero that way. A flick casts his dash.
    static void Steer(Vec2 axes, bool flicked);

    inline static Vec3 InputMoveDir{0};  // on the ground, of length 1; zero at rest
    inline static bool Isjoymove = false;
};
