#pragma once
// Walks its node over the navigation mesh to a destination and turns it the way it goes. Agents give way to each other
// without ever blocking one another; one that stands off the mesh comes back to it by itself. All of them move together
// after the Frame hooks.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Describe.h"

// Somebody who moves by other means and gives way to nobody: agents slide out of his circle.
class NavBlocker : public Component {
public:
    float radius = 0.4f;
    float widestMoved = 0.7f;  // agents of a larger radius stand firm

    void Enabled() override;
    void Disabled() override;
};

class NavAgent : public Component {
public:
    static void Describe(Class<NavAgent>& c);
    NavAgent();
    ~NavAgent() override;

    // Settings, free to change at any time. Lengths in world units, whatever the node's scale.
    float radius = 0.4f;         // others keep that much away
    float elbowRoom = 0;         // and other agents that much more
    float speed = 3.5f;          // units a second
    float acceleration = 1024;   // units a second, each second
    float angularSpeed = 720;    // degrees a second
    float stoppingDistance = 0;  // on the ground plane
    float baseOffset = 0;        // height of the node above the ground
    bool autoBraking = true;     // slows down before the destination

    // The way is planned at the next move. A point off the mesh leads to the walkable one nearest to it.
    void SetDestination(Vec3 point);
    void SetStopped(bool on) { stopped = on; }  // keeps the destination
    void Stop();                                // forgets the destination

    bool IsOnMesh() const;  // stands where it can walk
    bool IsMoving() const { return hasDestination && !stopped; }

    void Enabled() override;
    void Disabled() override;

    static void MoveAll(float seconds);  // World::Step calls it

private:
    struct Way;
    void Locate(int serial);
    void ComeBack(float seconds);
    void Plan();
    Vec3 Steer(float seconds);
    void MakeRoom(NavAgent& other);
    void MakeRoom(const NavBlocker& obstacle, Vec3 place);
    void Move(float seconds);
    void Place(Vec3 point);

    std::unique_ptr<Way> way;
    Vec3 destination{0}, position{0}, velocity{0}, room{0};
    bool hasDestination = false, planned = false, stopped = false, onMesh = false;
    int meshSerial = -1;
    float stuckTime = 0, nearest = 0;  // seconds without coming nearer, and how near it came
};
