#pragma once
// A ball around its node that reports which colliders it begins and ceases to touch. Volumes do not touch each other.
#include <vector>

#include "engine/base/Signal.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

class TouchVolume : public Component {
public:
    static void Describe(Class<TouchVolume>& c);

    Vec3 center{0};  // in the node's own space
    float radius = 0.5f;
    std::uint32_t layers = ~0u;  // of the colliders that it feels

    // Told the other node. A node that is destroyed while touched is not reported again, one that is hidden is.
    Signal<Node*> entered, left;
    std::vector<Node*> GetTouched() const;

    void Enabled() override;
    void Disabled() override;
    static void TestAll();  // World::Step calls it

private:
    void Test();
    std::vector<Ref<Node>> touched;
};
