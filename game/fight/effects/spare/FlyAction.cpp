/*
 * Moves a node one step per call, so the caller repeats the call until `done` comes. FlyDirect and
 * FlySphere reckon the place from the time since the flight began, while the others step on by the
 * time of the frame. Begins tells the first call of an id from the later ones, and End forgets the
 * id. Flights that overlap under different ids overwrite each other's start, so those that note
 * something down should run one after the other.
 */
#include "game/fight/effects/spare/FlyAction.h"

#include "engine/scene/Node.h"
#include "game/fight/Directions.h"

namespace {

bool Arrived(Vec3 place, Vec3 end) { return glm::distance(place, end) <= 0.01f; }

// Direction and length both go evenly from one to the other. Opposite directions meet over the top.
Vec3 Slerp(Vec3 from, Vec3 to, float share) {
    const Vec3 a = UnitOf(from), b = UnitOf(to);
    // Rounding can bring the product slightly above 1, for which acos has no result.
    const float cosine = std::clamp(glm::dot(a, b), -1.f, 1.f), angle = std::acos(cosine) * share;
    Vec3 across = UnitOf(b - a * cosine);
    // Equal or opposite directions leave nothing at right angles, so the upward part is used. For
    // equal ones the angle is 0 and it has no effect; for opposite ones half the way points along
    // it.
    if (across == Vec3(0)) across = UnitOf(Vec3(0, 1, 0) - a * a.y);
    return (a * std::cos(angle) + across * std::sin(angle)) * Lerp(glm::length(from), glm::length(to), share);
}

}  // namespace

FlyAction::FlyAction(Node& node) : m_transform(node) {}

void FlyAction::End(int id, const Done& done) {
    // Forgotten before `done` is called, so that `done` may begin a flight with the same id.
    underWay.erase(id);
    if (done) done();
}

// At a speed of 0.5 the share is 0.5 after one second and stays at 1 from the second one on.
float FlyAction::GetShare(float time, float speed) const { return std::clamp((time - begin_time) * speed, 0.f, 1.f); }

void FlyAction::FlyFreeForce(float time, float deltaTime, float height, float force, float speed, const Done& done,
                             int id) {
    if (Begins(id)) begin_time = time;
    const Vec3 next = m_transform->GetPosition() + Vec3(0, force * (time - begin_time) * speed * deltaTime, 0);
    // The sign of the force tells from which side the height is reached. The node stays at its
    // last place short of it.
    if (force > 0 ? next.y >= height : next.y <= height) return End(id, done);
    m_transform->SetPosition(next);
}

void FlyAction::FlyTo(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done, int id) {
    constexpr float unitsOfSpeed = 10;
    const Vec3 way = end - begin;
    if (Begins(id)) cache = way;
    // `cache` is the way left at the call before. If 0.3 was left and it is now -0.2, the product
    // is negative: the node has passed the goal.
    const bool overshot = way != Vec3(0) && cache != Vec3(0) && glm::dot(way, cache) <= 0;
    const Vec3 next = m_transform->GetPosition() + UnitOf(way) * deltaTime * speed * unitsOfSpeed;
    if (overshot || Arrived(next, end)) return End(id, done);
    m_transform->SetPosition(next);
    cache = way;
}

void FlyAction::FlyLerp(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done, int id) {
    // No beginning is noted here: each call goes a share of the way from the given `begin`. If
    // that is the node's present place, a share of 0.1 leaves 9 of 10 units, then 8.1.
    if (Arrived(begin, end)) return End(id, done);
    m_transform->SetPosition(glm::mix(begin, end, std::clamp(deltaTime * speed, 0.f, 1.f)));
}

void FlyAction::FlyLerpMin(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done, int id) {
    FlyLerp(deltaTime, begin, end, glm::distance(begin, end) < 1 ? 2 * speed : speed, done, id);
}

void FlyAction::FlyDirect(float time, Vec3 begin, Vec3 end, float speed, const Done& done, int id) {
    if (Begins(id)) {
        begin_time = time;
        riseCenter = begin;
    }
    if (!Arrived(m_transform->GetPosition(), end))
        m_transform->SetPosition(glm::mix(riseCenter, end, GetShare(time, speed)));
    if (Arrived(m_transform->GetPosition(), end)) End(id, done);
}

void FlyAction::FlySphere(float time, Vec3 begin, Vec3 end, float speed, float arc, const Done& done, int id) {
    if (Begins(id)) {
        begin_time = time;
        // The centre lies below the middle of the way, and a larger `arc` makes the curve flatter.
        // Over 10 units, 0 gives a half circle 5 high, and 0.5 a rise of about 2.1. It is noted
        // once, so `end` must stay the same during the flight.
        center = (begin + end) * 0.5f - Vec3(0, glm::distance(begin, end) * arc, 0);
        riseCenter = begin - center;
        setCenter = end - center;
    }
    if (!Arrived(m_transform->GetPosition(), end))
        m_transform->SetPosition(center + Slerp(riseCenter, setCenter, GetShare(time, speed)));
    if (Arrived(m_transform->GetPosition(), end)) End(id, done);
}
