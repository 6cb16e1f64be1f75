#pragma once
// Bands of light: trails behind what moves, and lines between points.
#include <deque>
#include <string>
#include <vector>

#include "engine/draw/Curve.h"
#include "engine/draw/Renderer.h"

class Trail : public Renderer {
public:
    static void Describe(Class<Trail>& c);

    float life = 0.3f;  // seconds until a piece is gone
    float width = 0.2f;
    Vec3 blade{0};  // instead of a width: from the node to this point of its own space, the edge of a weapon
    Color color;    // at the node; it fades towards the end
    float additive = 1;
    void Clear() { pieces.clear(); }

    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void Draw(DrawList& list) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    struct Piece {
        Vec3 near, far;  // both sides of the band; the same point for one with a width
        double born;
    };
    std::string picture = "beam";
    Area uv;
    std::deque<Piece> pieces;
};

class Line : public Renderer {
public:
    static void Describe(Class<Line>& c);

    std::vector<Vec3> points;  // in the world
    float width = 0.2f;
    Color color;
    float additive = 1;
    void SetPoints(Vec3 from, Vec3 to) { points = {from, to}; }

    void Created() override;
    void Draw(DrawList& list) override;

protected:
    std::shared_ptr<Material> MakeMaterial() const override;

private:
    std::string picture = "beam";
    Area uv;
};
