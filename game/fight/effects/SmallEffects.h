#pragma once
// Components that time or move an effect by themselves.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class RawImage;
class Renderer;

// Hides its node so many seconds after it was shown.
class FxAutoDisappear : public Component {
public:
    static void Describe(Class<FxAutoDisappear>& c);
    float duration = 5;
    void Enabled() override { record = Clock::Game(); }
    void Frame() override;

private:
    double record = 0;
};

// How long an effect is shown when nobody says otherwise.
class FxDuration : public Component {
public:
    static void Describe(Class<FxDuration>& c);
    static constexpr float unmeasured = -1;
    float duration = unmeasured;  // seconds; measured, it is the longest of its particles and clips, and at least 1
    void Created() override { Excute(); }
    void Excute();
};

// Shakes the battle camera, some time after its node was shown.
class FxShake : public Component {
public:
    static void Describe(Class<FxShake>& c);
    float reach = 0.15f, delay = 0;  // world units and seconds
    void Enabled() override;
    void Disabled() override { CancelTimers(); }
};

// Scrolls a picture of a page upward.
class ImageUV : public Component {
public:
    static void Describe(Class<ImageUV>& c);
    Ref<RawImage> image;
    float speed = 1;      // how far it has come
    float offset = 0.5f;  // heights of the picture a second
    void Frame() override;
};

// Scrolls the main picture of what its node draws.
class ScrollUV : public Component {
public:
    static void Describe(Class<ScrollUV>& c);
    float scrollSpeed_X = 0.5f, scrollSpeed_Y = 0.5f;
    void Created() override;
    void Frame() override;

private:
    Ref<Renderer> meshrender;
};

// Circles a node, rising and sinking, at a speed and distance of its own.
class BallCircle : public Component {
public:
    static void Describe(Class<BallCircle>& c);
    Ref<Node> target;
    float speed = 1, radius = 1, angleOffset = 0;  // radians
    void SetTarget(Ref<Node> node) { target = node; }
    void Created() override;
    void Frame() override;
};

// Gradient noise from 0 to 1, with hills about 1 apart.
float SmoothNoise(double x, double y);
