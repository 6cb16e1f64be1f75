/*
 * Finds what a ray meets first among the enabled colliders, and the nearest point of a collider to
 * a position. Rays::Cast asks each collider, which tests its box in the world and then hands the
 * ray, in its own coordinates, to the CastLocal of its kind. Places on a ray are shares of `step`,
 * which stay the same from one set of coordinates to the other. Follow renews the matrix and the
 * box when the node's place has changed.
 */
#include "engine/world/Collider.h"

#include <algorithm>

#include "engine/assets/Assets.h"

DESCRIBED(Collider);
DESCRIBED(BoxCollider);
DESCRIBED(RoundCollider);
DESCRIBED(HullCollider);

// Bare pointers to the enabled colliders, so a collider must be disabled before it is destroyed.
static std::vector<Collider*> colliders;

// Boxes along the axes

Bounds Bounds::MovedBy(const Mat4& matrix) const {
    if (low.x > high.x) return *this;  // of nothing, anywhere
    Bounds moved;
    // The three bits of the number choose the sides: corner 5 is high x, low y, high z. The new
    // box lies along the axes again, so around a turned one it is larger than the shape.
    for (int corner = 0; corner < 8; ++corner)
        moved.Add(Vec3(matrix *
                       Vec4(corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z, 1)));
    return moved;
}

// Keeps the part of the ray that is between both sides on every axis. A box from 2 to 4 on x, met
// from 0 with a step of 10, is entered at 0.2 and left at 0.4; a share of 0.1 ends before it. A
// ray that starts inside counts as crossing.
bool Bounds::IsCrossed(Vec3 from, Vec3 step, float share) const {
    float enter = 0, leave = share;
    for (int axis = 0; axis < 3; ++axis) {
        if (step[axis] == 0) {
            if (from[axis] < low[axis] || from[axis] > high[axis]) return false;
            continue;
        }
        const float a = (low[axis] - from[axis]) / step[axis], b = (high[axis] - from[axis]) / step[axis];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    return enter <= leave;
}

// Rays

bool Rays::Cast(Vec3 from, Vec3 direction, float length, std::uint32_t layers, RayHit* hit) {
    const float unit = glm::length(direction);
    if (unit < 1e-6f || length <= 0) return false;
    // The direction may have any length but almost none; one step covers the whole ray. `nearest`
    // shrinks with each hit, so colliders farther off drop out at their box. `hit` may be null and
    // is left alone if nothing is met.
    const Vec3 step = direction * (length / unit);
    float nearest = 1;
    Collider* found = nullptr;
    Vec3 normal{0, 1, 0};
    for (Collider* collider : colliders) {
        if (!(layers >> collider->GetNode().GetLayer() & 1)) continue;
        if (std::optional<float> share = collider->Cast(from, step, nearest, normal)) {
            nearest = *share;
            found = collider;
            if (hit) hit->normal = normal;
        }
    }
    if (found && hit) {
        hit->point = from + step * nearest;
        hit->distance = nearest * length;
        hit->node = &found->GetNode();
    }
    return found;
}

// Colliders in general

void Collider::Describe(Class<Collider>& c) { c.base<Component>(); }
const std::vector<Collider*>& Collider::GetActive() { return colliders; }
void Collider::Enabled() { colliders.push_back(this); }
void Collider::Disabled() { std::erase(colliders, this); }

void Collider::Follow() {
    const std::uint32_t version = GetNode().GetPlaceVersion();
    if (placeVersion == version) return;
    placeVersion = version;
    toLocal = glm::inverse(GetNode().GetMatrix());
    bounds = GetLocalBounds().MovedBy(GetNode().GetMatrix());
}

const Bounds& Collider::GetBounds() {
    Follow();
    return bounds;
}

std::optional<float> Collider::Cast(Vec3 from, Vec3 step, float share, Vec3& normal) {
    if (!GetBounds().IsCrossed(from, step, share)) return std::nullopt;
    Vec3 local;
    // The point takes the whole matrix, the step only its turning and scaling. The step is not
    // brought to length 1, as that would change the meaning of the share.
    std::optional<float> met = CastLocal(Vec3(toLocal * Vec4(from, 1)), glm::mat3(toLocal) * step, share, local);
    // `toLocal` is already the inverse, so its transpose brings a normal back into the world,
    // still upright on the surface under uneven scale.
    if (met) normal = glm::normalize(glm::transpose(glm::mat3(toLocal)) * local);
    return met;
}

Vec3 Collider::GetNearest(Vec3 position) {
    Follow();
    return GetNode().ToWorld(GetNearestLocal(Vec3(toLocal * Vec4(position, 1))));
}

// Boxes

void BoxCollider::Describe(Class<BoxCollider>& c) {
    c.base<Collider>().field("center", &BoxCollider::center).field("size", &BoxCollider::size);
}

std::optional<float> BoxCollider::CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const {
    const Bounds box = GetLocalBounds();
    // The ray is inside once it has passed the facing side on the last axis, and that axis gives
    // the normal. With sides at -1 and 1, a ray from x = -5 with a step of 10 enters at 0.4 with
    // normal -x. IsCrossed then decides whether it hits at all; from inside, the share is 0.
    float enter = -1;
    normal = Vec3(0, 1, 0);
    for (int axis = 0; axis < 3; ++axis) {
        if (step[axis] == 0) continue;
        const float side = step[axis] > 0 ? box.low[axis] : box.high[axis];
        const float at = (side - from[axis]) / step[axis];
        if (at <= enter) continue;
        enter = at;
        normal = Vec3(0);
        normal[axis] = step[axis] > 0 ? -1.0f : 1.0f;
    }
    if (!box.IsCrossed(from, step, share)) return std::nullopt;
    return std::max(enter, 0.0f);
}

// Balls and posts

void RoundCollider::Describe(Class<RoundCollider>& c) {
    c.base<Collider>()
        .field("center", &RoundCollider::center)
        .field("radius", &RoundCollider::radius)
        .field("height", &RoundCollider::height);
}

Vec3 RoundCollider::GetAxisPoint(float y) const {
    const float half = std::max(0.0f, height * 0.5f - radius);
    return {center.x, std::clamp(y, center.y - half, center.y + half), center.z};
}

Bounds RoundCollider::GetLocalBounds() const {
    const Vec3 half{radius, std::max(radius, height * 0.5f), radius};
    return {center - half, center + half};
}

Vec3 RoundCollider::GetNearestLocal(Vec3 position) const {
    const Vec3 axis = GetAxisPoint(position.y);
    const float distance = glm::distance(position, axis);
    return distance <= radius ? position : axis + (position - axis) * (radius / distance);
}

static std::optional<float> CastBall(Vec3 from, Vec3 step, float radius) {
    // Solves a * t² + 2 * b * t + c = 0 for the first meeting. From x = -5 with a step of 10 and
    // radius 1, a = 100, b = -50, c = 24 and the root is of 100, which gives (50 - 10) / 100 =
    // 0.4. c up to 0 means a start inside, b above 0 a ray that leads away.
    const float a = glm::dot(step, step), b = glm::dot(from, step), c = glm::dot(from, from) - radius * radius;
    if (c <= 0) return 0.0f;
    if (a <= 0) return std::nullopt;
    const float root = b * b - a * c;
    if (root < 0 || b > 0) return std::nullopt;
    return (-b - std::sqrt(root)) / a;
}

std::optional<float> RoundCollider::CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const {
    std::optional<float> met;
    const auto keep = [&](std::optional<float> at) {
        if (at && *at <= share && (!met || *at < *met)) met = at;
    };
    const float half = std::max(0.0f, height * 0.5f - radius);
    keep(CastBall(from - center - Vec3(0, half, 0), step, radius));
    if (half > 0) {
        keep(CastBall(from - center + Vec3(0, half, 0), step, radius));
        const Vec3 flat{1, 0, 1};
        // Without y the post is a circle. The hit counts only where the ray's height is on the
        // straight part; beyond it the balls at the ends decide.
        std::optional<float> side = CastBall((from - center) * flat, step * flat, radius);
        if (side && std::abs(from.y + step.y * *side - center.y) <= half) keep(side);
    }
    if (!met) return std::nullopt;
    const Vec3 point = from + step * *met, out = point - GetAxisPoint(point.y);
    // A ray that starts on the axis has no direction outwards, so up is taken instead of dividing
    // by 0.
    normal = glm::dot(out, out) > 1e-12f ? glm::normalize(out) : Vec3(0, 1, 0);
    return met;
}

// Hulls on nodes

void HullCollider::Describe(Class<HullCollider>& c) { c.base<Collider>().field("asset", &HullCollider::asset); }
// A hull that has already been set goes before the asset. With neither, casts meet nothing.
void HullCollider::Created() {
    if (!hull && !asset.empty()) SetHull(Assets::Load<Hull>(asset));
}
Bounds HullCollider::GetLocalBounds() const { return hull ? hull->GetBounds() : Bounds(); }
std::optional<float> HullCollider::CastLocal(Vec3 from, Vec3 step, float share, Vec3& normal) const {
    return hull ? hull->Cast(from, step, share, normal) : std::nullopt;
}
