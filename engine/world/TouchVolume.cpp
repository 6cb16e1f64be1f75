/*
 * Polls which nodes have a collider inside a ball and raises entered and left for what changed
 * since the last test. Enabled volumes stand in one shared list, which TestAll walks; each Test
 * works out the new set, stores it in touched and only then raises signals, so a listener that
 * calls GetTouched sees the new state. Disabling reports left for the nodes still held.
 */
#include "engine/world/TouchVolume.h"

#include <algorithm>

#include "engine/world/Collider.h"
#include "engine/world/World.h"

DESCRIBED(TouchVolume);

static std::vector<TouchVolume*> volumes;

void TouchVolume::Describe(Class<TouchVolume>& c) {
    c.base<Component>()
        .field("center", &TouchVolume::center)
        .field("radius", &TouchVolume::radius)
        // With a sign: a script's ~0 is -1.
        .property(
            "layers", [](const TouchVolume& volume) { return std::int64_t(volume.layers); },
            [](TouchVolume& volume, std::int64_t bits) { volume.layers = std::uint32_t(bits); });
}

void TouchVolume::Enabled() {
    World::Join();
    volumes.push_back(this);
}

void TouchVolume::Disabled() {
    std::erase(volumes, this);
    // Emptied before the signals, so that GetTouched gives nothing while listeners hear of the
    // end.
    std::vector<Ref<Node>> before;
    before.swap(touched);
    for (const Ref<Node>& node : before)
        if (node) left.Raise(node.Get());
}

std::vector<Node*> TouchVolume::GetTouched() const {
    std::vector<Node*> nodes;
    for (const Ref<Node>& node : touched)
        if (node) nodes.push_back(node.Get());
    return nodes;
}

void TouchVolume::TestAll() {
    const std::vector<Ref<TouchVolume>> now(volumes.begin(), volumes.end());  // listeners may end any of them
    for (const Ref<TouchVolume>& volume : now)
        if (volume && volume->IsActive()) volume->Test();
}

void TouchVolume::Test() {
    const Vec3 middle = GetNode().ToWorld(center);
    // Only the x scale counts: radius 0.5 on a node scaled by 2 reaches 1 unit.
    const float reach = radius * GetNode().GetScale().x;
    std::vector<Ref<Node>> before, now;
    for (Collider* collider : Collider::GetActive()) {
        Node& node = collider->GetNode();
        // One bit for each layer: layers = 5 feels layers 0 and 2. Its own node and those below it
        // never count.
        if (!(layers >> node.GetLayer() & 1) || &node == &GetNode() || node.IsBelow(GetNode())) continue;
        // The box holds the collider, so a box out of reach spares the search for the nearest
        // point.
        if (glm::distance(collider->GetBounds().Clamp(middle), middle) > reach) continue;
        if (glm::distance(collider->GetNearest(middle), middle) > reach) continue;
        // A node with several colliders enters once and leaves when the last of them is out of
        // reach.
        if (std::find(now.begin(), now.end(), Ref<Node>(node)) == now.end()) now.emplace_back(node);
    }
    before = touched;
    touched = now;
    const auto missing = [](const std::vector<Ref<Node>>& list, const Ref<Node>& node) {
        return node && std::find(list.begin(), list.end(), node) == list.end();
    };
    // A listener may destroy this volume, and its signals with it; the lists walked here are
    // locals. From {A, B} to {B, C}, A leaves first, then C enters.
    const Ref<TouchVolume> self = this;
    for (const Ref<Node>& node : before)
        if (self && missing(now, node)) left.Raise(node.Get());
    for (const Ref<Node>& node : now)
        if (self && missing(before, node)) entered.Raise(node.Get());
}
