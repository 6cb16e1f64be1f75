#pragma once
// What moves by itself in the world: agents walk, then touch volumes look at what they reached. Runs after the Frame
// hooks of each frame, so that cameras and bars that follow in LateFrame see the new places.
class World {
public:
    static void Step(float seconds);
    static void Join();  // hooks Step into the frame loop, once; agents and volumes call it
};
