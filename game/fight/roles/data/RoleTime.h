#pragma once
// A role's own clock, which may run slower or faster than the game's. In seconds.
#include <algorithm>

#include "engine/base/Clock.h"

class RoleTime {
public:
    float timeScale = 1;
    double time = Clock::Game();
    float deltaTime = 0;  // game time since his last frame

    void SetTimeScale(float scale) { timeScale = std::max(scale, 0.f); }
    float deltaTimeScale() const { return deltaTime * timeScale; }
    float deltaTimeWait() const { return timeScale > 0 ? deltaTime / timeScale : 0; }

    void OnUpdate() {
        const double now = Clock::Game();
        deltaTime = float(now - m_fTimer);
        m_fTimer = now;
        time += deltaTime * timeScale * Clock::GetScale();
    }

private:
    double m_fTimer = time;
};
