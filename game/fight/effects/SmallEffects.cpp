/*
 * Hides, shakes, scrolls and circles nodes, driven by the calls the engine makes when a component
 * is created, shown or due for a frame. The components do not depend on one another. ScrollUV and
 * BallCircle reckon their state from the game clock, so uneven frames do not change their course,
 * while ImageUV adds up the time of each frame. SmoothNoise gives BallCircle its height.
 */
#include "game/fight/effects/SmallEffects.h"

#include "engine/base/Random.h"
#include "engine/draw/Animator.h"
#include "engine/draw/Particles.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Image.h"
#include "game/fight/display/CameraMotion.h"

DESCRIBED(FxAutoDisappear);
DESCRIBED(FxDuration);
DESCRIBED(FxShake);
DESCRIBED(ImageUV);
DESCRIBED(ScrollUV);
DESCRIBED(BallCircle);

namespace {

// The slope of the noise at a corner of the grid, applied to a step from there.
float Slope(std::int64_t cornerX, std::int64_t cornerY, Vec2 step) {
    // The same corner has to give the same direction in every call, or neighbouring squares would
    // not meet. Negative corners wrap around in the unsigned conversion.
    std::uint32_t bits = std::uint32_t(cornerX) * 0x9e3779b1u ^ std::uint32_t(cornerY) * 0x85ebca6bu;
    bits = (bits ^ bits >> 15) * 0x2c1b3c6du;
    // The upper 16 bits become an angle from 0 to just below 360 degrees: 32768 gives 180.
    const float angle = float(bits >> 16) / 65536 * 360 * toRadians;
    return std::cos(angle) * step.x + std::sin(angle) * step.y;
}

// Pictures repeat, so only the fraction counts; a float would lose it after days of play.
float Fraction(double value) { return float(value - std::floor(value)); }

}  // namespace

float SmoothNoise(double x, double y) {
    const auto left = std::int64_t(std::floor(x)), low = std::int64_t(std::floor(y));
    const Vec2 in(Fraction(x), Fraction(y));
    // Level at both ends, so squares join without a crease: 0.25 gives about 0.10, and 0.5 gives
    // 0.5.
    const Vec2 blend = in * in * in * (in * (in * 6.f - 15.f) + 10.f);
    auto row = [&](int up) {
        return Lerp(Slope(left, low + up, in - Vec2(0, up)), Slope(left + 1, low + up, in - Vec2(1, up)), blend.x);
    };
    // With slopes of length 1 the blend stays within about 0.707 either way; dividing by the root
    // of 2 makes that 0.5. On a corner the result is exactly 0.5.
    return 0.5f + Lerp(row(0), row(1), blend.y) / std::numbers::sqrt2_v<float>;
}

void FxAutoDisappear::Describe(Class<FxAutoDisappear>& c) {
    c.base<Component>().field("duration", &FxAutoDisappear::duration);
}
void FxAutoDisappear::Frame() {
    // Enabled notes the time afresh, so a node that is shown again gets its full duration.
    if (Clock::Game() - record > duration + Clock::tolerance) GetNode().Show(false);
}

void FxDuration::Describe(Class<FxDuration>& c) {
    c.base<Component>().field("duration", &FxDuration::duration).method("Excute", &FxDuration::Excute);
}
void FxDuration::Excute() {
    // A duration set in the template stays, and a second call does not measure again.
    if (duration != unmeasured) return;
    // Also the lower bound: particles of 0.4 and 0.7 seconds give 1, and a clip of 2.5 seconds
    // gives 2.5.
    duration = 1;
    for (const Particles* particles : GetNode().GetAllBelow<Particles>())
        duration = std::max(duration, particles->duration);
    for (const Animator* animator : GetNode().GetAllBelow<Animator>())
        duration = std::max(duration, animator->GetLength());
}

void FxShake::Describe(Class<FxShake>& c) {
    c.base<Component>().field("reach", &FxShake::reach).field("delay", &FxShake::delay);
}

void FxShake::Enabled() {
    // The camera is looked up when the delay is over, as there may be none by then. Disabled
    // cancels the timer, so a node hidden earlier does not shake it.
    After(delay, [this] {
        if (const Ref<CameraMotion> camera = CameraMotion::Instance()) camera->Shake(reach);
    });
}

void ImageUV::Describe(Class<ImageUV>& c) {
    c.base<Component>()
        .field("image", &ImageUV::image)
        .field("speed", &ImageUV::speed)
        .field("offset", &ImageUV::offset);
}
void ImageUV::Frame() {
    if (!image) return;
    // `offset` is the rate and `speed` the sum: 0.1 seconds at 0.5 add 0.05.
    speed += float(Clock::Delta()) * offset;
    image->SetUv({0, speed, 1, 1});
}

void ScrollUV::Describe(Class<ScrollUV>& c) {
    c.base<Component>()
        .field("scrollSpeed_X", &ScrollUV::scrollSpeed_X)
        .field("scrollSpeed_Y", &ScrollUV::scrollSpeed_Y);
}
void ScrollUV::Created() { meshrender = GetNode().Get<Renderer>(); }
void ScrollUV::Frame() {
    if (!meshrender) return;
    const double now = Clock::Game();
    // Multiplied as double before the whole part is dropped: 100.5 seconds at 0.5 give 50.25, thus
    // 0.25. A negative speed works too: -0.25 gives 0.75.
    meshrender->OwnMaterial().SetOffset("_MainTex", {Fraction(now * scrollSpeed_X), Fraction(now * scrollSpeed_Y)});
}

void BallCircle::Describe(Class<BallCircle>& c) {
    c.base<Component>().field("target", &BallCircle::target).method("SetTarget", &BallCircle::SetTarget);
}
void BallCircle::Created() {
    // Shifts both the angle and the noise, so that balls around one target neither start together
    // nor rise together.
    angleOffset = float(Random::Range(1, 1000));
    speed = Random::Range(2.f, 5.f);
    radius = Random::Range(1.f, 4.f);
}
void BallCircle::Frame() {
    if (!target) return;
    const double now = Clock::Game(), angle = now * speed + angleOffset;
    // The noise is not negative, so the ball stays between the height of its target and one radius
    // above it.
    const Vec3 way(std::cos(angle), SmoothNoise(now + angleOffset, 0), std::sin(angle));
    GetNode().SetPosition(target->GetPosition() + way * radius);
}
