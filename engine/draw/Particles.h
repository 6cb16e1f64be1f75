#pragma once
// Many small pictures that are born, move and fade. Settings may be changed at any time; Restart begins anew with them.
#include <string>
#include <vector>

#include "engine/draw/Curve.h"
#include "engine/draw/Renderer.h"

class Particles : public Renderer {
public:
    static void Describe(Class<Particles>& c);

    // One value, or any between two.
    struct Range {
        float low = 0, high = 0;
        bool isRange = false;  // "two constants"
    };
    struct Burst {
        float time, count;
    };
    enum class Shape { Point, Ball, Cone, Circle, Line };  // where they are born; the cone opens along y
    // Ground: in the node's plane of x and z. Floor: the same, painted on whatever ground there is, below all that
    // stands there. Along: drawn out in the direction of flight.
    enum class Facing { Camera, Ground, Upright, Along, Floor };
    enum class StartColor { One, Two, Gradient };

    Range startSpeed, startSize{0.3f, 0.3f}, life{1, 1}, startTurn, spin;
    float aspect = 1;          // how much higher than wide
    bool sizePerAxis = false;  // then between these two, for width and height
    Vec3 startSizeLow{0.3f}, startSizeHigh{0.3f};
    float radius = 0, angle = 25;  // of the shape; degrees of the cone
    float rate = 10;               // a second
    std::vector<Burst> bursts;
    int maximum = 200;
    float duration = 1;  // of one round, in which the bursts come once
    float delay = 0;
    bool loops = true;
    StartColor colorKind = StartColor::One;
    Color startColor, startColorHigh;
    Gradient startGradient;
    Vec3 force{0};   // gained speed a second
    float drag = 0;  // share of the speed lost a second
    bool movesWithNode = true;

    void Restart();
    void Stop() { emitting = false; }  // lets those alive die out
    bool IsOver() const { return !emitting && particles.empty(); }
    int GetCount() const { return int(particles.size()); }

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Draw(DrawList& list) override;
    void CopyFrom(const Component& original, const CopyMap& copies) override;
    static void StepAll(float seconds);  // for the frame loop

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    struct Particle {
        Vec3 place, speed;
        Vec2 size;
        float turn, spin, age, life;
        Color color;
    };
    float Chance();
    float Pick(const Range& range) { return range.low + (range.high - range.low) * Chance(); }
    void Step(float seconds);
    void Emit(float count);
    void Add();

    std::string picture = "glow";
    Area uv;
    Facing facing = Facing::Camera;
    Shape shape = Shape::Point;
    float additive = 0.25f, stretch = 0.1f;
    Curve grow;     // size over a particle's life
    Gradient fade;  // colour over it
    std::vector<Particle> particles;
    std::uint32_t seed = 0;
    float time = 0, owed = 0;
    bool emitting = true;
};
