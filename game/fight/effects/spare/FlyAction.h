#pragma once
// Moves one node along a curve, a step for each call. The first call with an id begins a flight; when it ends, `done`
// is called and the next call with that id begins another. All ids share what a beginning notes down.
#include <functional>
#include <set>

#include "engine/base/Math.h"
#include "engine/base/Object.h"

class Node;

class FlyAction {
public:
    using Done = std::function<void()>;
    explicit FlyAction(Node& node);

    // Straight up or down, ever faster, until the next step would pass the height.
    void FlyFreeForce(float time, float deltaTime, float height, float force, float speed, const Done& done, int id);
    // `begin` is where the node stands now. Ends at the goal or once that lies behind.
    void FlyTo(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done, int id);
    void FlyLerp(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done, int id);
    void FlyLerpMin(float deltaTime, Vec3 begin, Vec3 end, float speed, const Done& done,
                    int id);  // hurries at the end
    // `speed` is the share of the way a second.
    void FlyDirect(float time, Vec3 begin, Vec3 end, float speed, const Done& done, int id);
    void FlySphere(float time, Vec3 begin, Vec3 end, float speed, float arc, const Done& done, int id);

private:
    bool Begins(int id) { return underWay.insert(id).second; }
    void End(int id, const Done& done);
    float GetShare(float time, float speed) const;

    Ref<Node> m_transform;
    std::set<int> underWay;
    float begin_time = 0;
    Vec3 cache{0}, center{0}, riseCenter{0}, setCenter{0};
};
