#pragma once
// A component gives a node behaviour. Created by Node::Add or a template; destroyed with its node or by Destroy.
// Override a hook to have it called; classes that don't are not visited for it.
#include <functional>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

class Node;
template <class T>
class Class;

class Component : public Object {
public:
    static void Describe(Class<Component>& c);
    ~Component() override;

    Node& GetNode() const { return *node; }
    bool IsEnabled() const { return enabled; }  // its own switch
    void SetEnabled(bool on);
    bool IsActive() const;  // enabled, on a node that is shown
    void Destroy();

    // A template was made or a node copied, and the whole tree stands: keep references to what lies below.
    // Called for inner nodes first, hidden ones too, before any other hook. Not called by Node::Add.
    virtual void FindParts() {}

    virtual void Created() {}    // once, at first activation, inside the call that adds or shows it
    virtual void Enabled() {}    // each time it becomes active
    virtual void Started() {}    // before its first update; all Created hooks of a scene come first
    virtual void FixedStep() {}  // 60 times a second of game time
    virtual void Frame() {}
    virtual void LateFrame() {}  // after every Frame
    virtual void Disabled() {}
    virtual void Destroyed() {}  // references to it are already empty

    // Calls after so many seconds of game time, while this component is active or not. Several may be pending.
    void After(double seconds, std::function<void()> call);
    void CancelTimers();

    // Stops every routine that this component owns (engine/scene/Routine.h).
    void StopRoutines();

private:
    friend class Node;
    friend class Hooks;
    friend class Routine;
    Node* node = nullptr;
    bool enabled = true;
    bool created = false, started = false, active = false;
    std::uint8_t hooks = 0;  // which hooks the class overrides
};

#include "engine/scene/Node.h"
