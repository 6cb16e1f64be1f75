/*
 * Moves small pictures on the processor and hands them to the draw list as flat rectangles.
 * Enabled systems stand in one shared list, which the frame loop steps after each frame. A step
 * ages and moves the living first, then finds the bursts and the share of the rate that fall into
 * it; Emit turns these into whole births and Add gives each its first values. Places and speeds
 * are in the node's space if movesWithNode is set, otherwise in the world. Add and Draw both go by
 * that flag, so changing it while particles live makes them jump.
 */
#include "engine/draw/Particles.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/EffectPictures.h"
#include "engine/scene/Scene.h"

DESCRIBED(Particles);
DESCRIBED_ENUM(Particles::Shape, {{"Point", 0}, {"Ball", 1}, {"Cone", 2}, {"Circle", 3}, {"Line", 4}});
DESCRIBED_ENUM(Particles::Facing, {{"Camera", 0}, {"Ground", 1}, {"Upright", 2}, {"Along", 3}, {"Floor", 4}});

// Plain pointers, without ownership: Enabled puts them in and Disabled takes them out.
static std::vector<Particles*> systems;

// Templates write a range as "2" or "1 3", bursts as "0 12, 0.2 6".
template <Particles::Range Particles::*range>
static std::string GetRange(Particles& p) {
    return Format("{0} {1}", (p.*range).low, (p.*range).high);
}
template <Particles::Range Particles::*range>
static void SetRange(Particles& p, std::string text) {
    // "1 3" gives 1 to 3, and "2" gives 2 for both ends. An unreadable first number counts as 0,
    // an unreadable second one as the first.
    const std::size_t blank = text.find(' ');
    const float low = float(ParseNumber(text.substr(0, blank)).value_or(0));
    const bool two = blank != text.npos;
    p.*range = {low, two ? float(ParseNumber(text.substr(blank)).value_or(low)) : low, two};
}

void Particles::Describe(Class<Particles>& c) {
    const auto range = [&]<Range Particles::*member>(const char* name) {
        c.property(name, &GetRange<member>, &SetRange<member>);
    };
    range.operator()<&Particles::startSpeed>("speed");
    range.operator()<&Particles::startSize>("size");
    range.operator()<&Particles::life>("life");
    range.operator()<&Particles::startTurn>("turn");
    range.operator()<&Particles::spin>("spin");
    c.base<Renderer>()
        .field("picture", &Particles::picture)
        .field("facing", &Particles::facing)
        .field("shape", &Particles::shape)
        .field("aspect", &Particles::aspect)
        .field("radius", &Particles::radius)
        .field("angle", &Particles::angle)
        .field("rate", &Particles::rate)
        .field("maximum", &Particles::maximum)
        .field("duration", &Particles::duration)
        .field("delay", &Particles::delay)
        .field("loops", &Particles::loops)
        .field("force", &Particles::force)
        .field("drag", &Particles::drag)
        .field("movesWithNode", &Particles::movesWithNode)
        .field("additive", &Particles::additive)
        .field("stretch", &Particles::stretch)
        .field("color", &Particles::startColor)
        .property(
            "colorTo", [](Particles& p) { return p.startColorHigh; },
            [](Particles& p, Color color) { p.startColorHigh = color, p.colorKind = StartColor::Two; })
        .property(
            "colors", [](Particles& p) { return p.startGradient.ToText(); },
            [](Particles& p, std::string text) {
                // Setting the colours also chooses their kind, so whichever of colorTo and colors
                // is set last decides.
                p.startGradient = Gradient(text), p.colorKind = StartColor::Gradient;
            })
        .property(
            "grow", [](Particles& p) { return p.grow.ToText(); },
            [](Particles& p, std::string text) { p.grow = Curve(text); })
        .property(
            "fade", [](Particles& p) { return p.fade.ToText(); },
            [](Particles& p, std::string text) { p.fade = Gradient(text); })
        .property(
            "bursts",
            [](Particles& p) {
                // Bursts borrow the text form of a curve, with time as the key's time and count as
                // its value.
                Curve list;
                for (const Burst& burst : p.bursts) list.keys.push_back({burst.time, burst.count});
                return list.ToText();
            },
            [](Particles& p, std::string text) {
                p.bursts.clear();
                for (const Curve::Key& key : Curve(text).keys) p.bursts.push_back({key.time, key.value});
            });
}

std::shared_ptr<Material> Particles::MakeMaterial() const {
    return EffectPictures::GetMaterial(nullptr, facing == Facing::Floor);
}

void Particles::Created() { uv = EffectPictures::Find(picture); }

void Particles::Enabled() {
    Renderer::Enabled();
    static bool joined = false;
    // Added once for all systems, since StepAll goes through the whole list.
    if (!joined) FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, [] { StepAll(float(Clock::Delta())); });
    joined = true;
    systems.push_back(this);
    Restart();
}

void Particles::Disabled() {
    Renderer::Disabled();
    std::erase(systems, this);
    particles.clear();
}

void Particles::CopyFrom(const Component& original, const CopyMap& copies) {
    Renderer::CopyFrom(original, copies);
    const Particles& other = static_cast<const Particles&>(original);
    // These have no entry in Describe. The kind comes after the base's copying, as the setters of
    // colorTo and colors would change it.
    colorKind = other.colorKind;
    sizePerAxis = other.sizePerAxis, startSizeLow = other.startSizeLow, startSizeHigh = other.startSizeHigh;
}

// The delay runs again as well. The seed stays, so the new round differs from the last.
void Particles::Restart() {
    particles.clear();
    time = owed = 0;
    emitting = true;
}

void Particles::StepAll(float seconds) {
    for (std::size_t i = 0; i < systems.size(); ++i) systems[i]->Step(seconds);
}

// Its own source: effects must not change what the game draws from its random numbers.
float Particles::Chance() {
    static std::uint32_t next = 1;
    // A seed of 0 means none yet; each system takes the next from a shared row, so that they
    // differ.
    if (seed == 0) seed = next = next * 747796405u + 2891336453u;
    seed = seed * 1664525u + 1013904223u;
    // The upper 24 bits fit a float exactly and give 0 up to just below 1: 8388608 becomes 0.5.
    return float(seed >> 8) / 16777216.0f;
}

void Particles::Step(float seconds) {
    // Both times count from the end of the delay and are negative during it.
    const float before = time - delay;
    time += seconds;
    const float now = time - delay;
    std::erase_if(particles, [&](Particle& p) { return (p.age += seconds) >= p.life; });
    // Held at 0, because a drag of 2 over 0.6 seconds would give -0.2 and turn the flight around.
    const float kept = std::max(0.0f, 1 - drag * seconds);
    for (Particle& p : particles) {
        p.speed = (p.speed + force * seconds) * kept;
        p.place += p.speed * seconds;
        p.turn += p.spin * seconds;
    }
    if (!emitting || now <= 0) return;
    // Asks for the time before the step, so the step that crosses the end still emits.
    if (!loops && before >= duration) {
        emitting = false;
        return;
    }
    // The first step begins just below 0, so that a burst at 0 is caught. Later ones lie within
    // the round: with duration 1, a step from 2.9 to 3.1 becomes 0.9 to 1.1, and a burst at 0 is
    // found at 0 + 1. The start is left out and the end counted, so neighbouring steps don't share
    // a burst.
    const float from = before > 0 ? std::fmod(before, duration) : -0.001f,
                to = from + (now - std::max(before, 0.0f)) + (before > 0 ? 0 : 0.001f);
    for (const Burst& burst : bursts)
        for (float at : {burst.time, burst.time + duration})
            if (at > from && at <= to && (loops || at == burst.time)) Emit(burst.count);
    Emit(rate * seconds);
}

// Fractions wait for later steps: 10 a second at 0.016 seconds owe 0.16 each time, so the seventh
// step bears one and keeps 0.12. Births beyond the maximum are dropped, not saved up.
void Particles::Emit(float count) {
    owed += count;
    const float due = std::floor(owed);
    owed -= due;
    const int room = maximum - int(particles.size());
    for (int left = int(std::min(due, float(room))); left > 0; --left) Add();
}

void Particles::Add() {
    Particle p{};
    const float around = Chance() * 2 * std::numbers::pi_v<float>;
    const Vec3 flat{std::sin(around), 0, std::cos(around)};
    Vec3 way{0, 1, 0};
    switch (shape) {
        case Shape::Point:
            break;
        case Shape::Ball: {
            // Even heights give even directions on a ball. The cube root spreads the places evenly
            // through its volume: an eighth of them lie within half the radius.
            const float up = Chance() * 2 - 1;
            way = flat * std::sqrt(1 - up * up) + Vec3(0, up, 0);
            p.place = way * radius * std::cbrt(Chance());
            break;
        }
        case Shape::Cone:
            // The root spreads births evenly over the disc: a quarter lie within half the radius.
            p.place = flat * radius * std::sqrt(Chance());
            // Held at 89 degrees, since the tangent grows without bound towards 90. The lean
            // follows the side of birth, so the paths spread outwards.
            way = glm::normalize(Vec3(0, 1, 0) +
                                 flat * std::tan(std::min(angle, 89.0f) * toRadians) * std::sqrt(Chance()));
            break;
        case Shape::Circle:
            p.place = flat * radius;
            way = flat;
            break;
        case Shape::Line:
            p.place = Vec3((Chance() * 2 - 1) * radius, 0, 0);
            break;
    }
    p.speed = way * Pick(startSpeed);
    p.size = Vec2(1, aspect) * Pick(startSize);
    // One draw serves both axes, so width and height grow together; aspect has no part in it.
    if (sizePerAxis) p.size = glm::mix(Vec2(startSizeLow), Vec2(startSizeHigh), Chance());
    // Life must stay above 0, as Draw divides the age by it.
    p.turn = Pick(startTurn), p.spin = Pick(spin), p.life = std::max(Pick(life), 0.01f);
    p.color = startColor;
    if (colorKind == StartColor::Two) p.color = Lerp(startColor, startColorHigh, Chance());
    if (colorKind == StartColor::Gradient) p.color = startGradient.At(Chance());
    // Carried into the world once, at birth, so later moves of the node leave it behind. The
    // matrix without its shift turns the speed.
    if (!movesWithNode) {
        const Mat4& node = GetNode().GetMatrix();
        p.place = Vec3(node * Vec4(p.place, 1));
        p.speed = glm::mat3(node) * p.speed;
        p.size *= glm::length(Vec3(node[0]));
    }
    particles.push_back(p);
}

void Particles::Draw(DrawList& list) {
    if (particles.empty()) return;
    const Mat4& node = GetNode().GetMatrix();
    const float scale = movesWithNode ? glm::length(Vec3(node[0])) : 1;
    const CameraView& view = list.GetView();
    const Vec3 center = Vec3(node[3]);
    // Made unit length, as the node's scale is already in the size.
    const Vec3 flat[] = {glm::normalize(Vec3(node[0])), glm::normalize(Vec3(node[2]))};
    list.BeginEffect(GetMaterial(), GetSortingOrder(), center);
    const Area shown = EffectPictures::FindShown(*GetMaterial(), uv);
    for (const Particle& p : particles) {
        const Vec3 at = movesWithNode ? Vec3(node * Vec4(p.place, 1)) : p.place;
        // Age runs from 0 to 1; the half is there because the picture reaches out from its middle
        // to both sides.
        const float age = p.age / p.life, size = scale * (grow.keys.empty() ? 1 : grow.At(age)) * 0.5f;
        Vec3 right = view.right, up = view.up;
        if (facing == Facing::Ground || facing == Facing::Floor) right = flat[0], up = flat[1];
        if (facing == Facing::Upright) right = glm::normalize(Vec3(view.right.x, 0, view.right.z)), up = {0, 1, 0};
        Vec2 half = p.size * size;
        if (facing == Facing::Along) {
            const Vec3 way = movesWithNode ? glm::mat3(node) * p.speed : p.speed;
            const float pace = glm::length(way);
            up = pace > 1e-4f ? way / pace : view.up;
            // Turns the picture around its line of flight towards the eye. Seen straight along
            // that line the product vanishes, and the view's right steps in.
            right = glm::cross(up, view.eye - at);
            right = glm::length(right) > 1e-5f ? glm::normalize(right) : view.right;
            // A pace of 10 and a stretch of 0.1 add 0.5 at each end, one unit in all.
            half.y += pace * stretch * 0.5f;
        } else if (p.turn != 0) {
            // Turns both axes within their plane: at 90 degrees right becomes up, and up becomes
            // the old left.
            const float s = std::sin(p.turn * toRadians), c = std::cos(p.turn * toRadians);
            const Vec3 turned = right * c + up * s;
            up = up * c - right * s;
            right = turned;
        }
        const Color over = fade.At(age);
        list.AddPicture(at, right * half.x, up * half.y, uv,
                        Tint(Color{p.color.r * over.r, p.color.g * over.g, p.color.b * over.b, p.color.a * over.a}),
                        additive, facing == Facing::Camera, shown);
    }
}
