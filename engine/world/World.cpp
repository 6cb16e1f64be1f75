/*
 * Moves the agents before it tests the volumes, so touches are judged by this frame's places;
 * however many components join, one hook is added.
 */
#include "engine/world/World.h"

#include "engine/base/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/world/NavAgent.h"
#include "engine/world/TouchVolume.h"

void World::Step(float seconds) {
    NavAgent::MoveAll(seconds);
    TouchVolume::TestAll();
}

void World::Join() {
    static bool joined = false;
    if (!joined) FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, [] { Step(float(Clock::Delta())); });
    joined = true;
}
