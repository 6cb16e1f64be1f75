/*
 * Builds bands of light from quads that turn their flat side to the camera. A Trail records where
 * its node has been, once a frame at most, and forgets pieces older than `life`; a Line takes its
 * points as given. Both Draw methods make an Edge at each point and join it to the one before
 * through AddBand, so four points give three quads. Created looks up the picture's area, which
 * drawing relies on.
 */
#include "engine/draw/Ribbons.h"

#include "engine/base/Clock.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/EffectPictures.h"

DESCRIBED(Trail);
DESCRIBED(Line);

namespace {
struct Edge {  // one cut across a band
    Vec3 near, far;
    Tint color;
};

// The picture lies across the band, its middle row repeated along it.
void AddBand(DrawList& list, const Edge& a, const Edge& b, const Area& uv, float additive) {
    // The share becomes a byte, rounded down: 0.5 gives 127.
    const auto add = std::uint8_t(std::clamp(additive, 0.0f, 1.0f) * 255);
    const float v = uv.y + uv.height / 2;
    list.AddQuad({{a.near, {uv.x, v}, a.color, add},
                  {b.near, {uv.x, v}, b.color, add},
                  {b.far, {uv.x + uv.width, v}, b.color, add},
                  {a.far, {uv.x + uv.width, v}, a.color, add}});
}

// Across the way from one point to the next, as the camera sees it.
Vec3 Across(const CameraView& view, Vec3 at, Vec3 way) {
    // At right angles to both the way and the line of sight, which makes the band face the eye.
    const Vec3 side = glm::cross(way, view.eye - at);
    const float length = glm::length(side);
    // The product vanishes when two points coincide or the way leads straight to the eye. Dividing
    // by its length would then spoil the corners, so the camera's right stands in.
    return length > 1e-6f ? side / length : view.right;
}
}  // namespace

void Trail::Describe(Class<Trail>& c) {
    c.base<Renderer>()
        .field("picture", &Trail::picture)
        .field("life", &Trail::life)
        .field("width", &Trail::width)
        .field("blade", &Trail::blade)
        .field("color", &Trail::color)
        .field("additive", &Trail::additive);
}

std::shared_ptr<Material> Trail::MakeMaterial() const { return EffectPictures::GetMaterial(); }
void Trail::Created() { uv = EffectPictures::Find(picture); }
void Trail::Enabled() {
    Renderer::Enabled();
    // Otherwise a node enabled again elsewhere would draw a band from its old place.
    pieces.clear();
}

// New pieces go to the back, so the oldest is in front and the clearing may stop at the first
// young one.
void Trail::LateFrame() {
    while (!pieces.empty() && Clock::Game() - pieces.front().born > life) pieces.pop_front();
    const Vec3 near = GetNode().GetPosition(), far = blade == Vec3(0) ? near : GetNode().ToWorld(blade);
    // Both sides are added up, so without a blade, where they coincide, a step of 0.015 is enough.
    // A resting node adds nothing, and its trail runs out.
    if (!pieces.empty() && glm::distance(pieces.back().far, far) + glm::distance(pieces.back().near, near) < 0.03f)
        return;
    pieces.push_back({near, far, Clock::Game()});
}

void Trail::Draw(DrawList& list) {
    if (pieces.size() < 2) return;
    list.BeginEffect(GetMaterial(), GetSortingOrder(), pieces.back().near);
    Edge before;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const Piece& piece = pieces[i];
        // Falls from 1 at birth to 0 at the end of `life`. Halfway it is 0.5: half the width, but
        // a quarter of the opacity, which takes the square.
        const float left = std::max(0.0f, 1 - float(Clock::Game() - piece.born) / life);
        Edge edge{piece.near, piece.far, Tint(color.WithAlpha(color.a * left * left))};
        if (blade == Vec3(0)) {
            // From the piece before to the piece after, so that neighbouring quads share one
            // slanted edge at a bend. The first and last piece use themselves for the missing
            // neighbour.
            const Vec3 way = pieces[std::min(i + 1, pieces.size() - 1)].near - pieces[i ? i - 1 : 0].near;
            const Vec3 side = Across(list.GetView(), piece.near, way) * (width * 0.5f * left);
            edge.near -= side, edge.far += side;
        }
        if (i > 0) AddBand(list, before, edge, uv, additive);
        before = edge;
    }
}

void Line::Describe(Class<Line>& c) {
    c.base<Renderer>()
        .field("picture", &Line::picture)
        .field("width", &Line::width)
        .field("color", &Line::color)
        .field("additive", &Line::additive);
}

std::shared_ptr<Material> Line::MakeMaterial() const { return EffectPictures::GetMaterial(); }
void Line::Created() { uv = EffectPictures::Find(picture); }

void Line::Draw(DrawList& list) {
    if (points.size() < 2) return;
    list.BeginEffect(GetMaterial(), GetSortingOrder(), points[0]);
    Edge before;
    for (std::size_t i = 0; i < points.size(); ++i) {
        // The same way between neighbours as in Trail::Draw, but the width stays constant along
        // the line.
        const Vec3 way = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
        const Vec3 side = Across(list.GetView(), points[i], way) * (width * 0.5f);
        const Edge edge{points[i] - side, points[i] + side, Tint(color)};
        if (i > 0) AddBand(list, before, edge, uv, additive);
        before = edge;
    }
}
