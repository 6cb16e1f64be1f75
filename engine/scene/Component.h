#pragma once
// A component gives a node behaviour. Created by Node::Add or a template; destroyed with its node or by Destroy.
// Override a hook to have it called; classes that don't are not visited for it.
#include <functional>
#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

class CopyMap;
class Node;
struct ClassInfo;
struct ComponentClass;
template <class T>
class Class;

namespace detail {
inline Node* nodeOfNewComponent = nullptr;
}

class Component : public Object {
public:
    static void Describe(Class<Component>& c);
    Component();
    ~Component() override;

    Node& GetNode() const { return *node; }     // there from the constructor on
    bool IsEnabled() const { return enabled; }  // its own switch
    void SetEnabled(bool on);
    bool IsActive() const { return active; }  // enabled, on a node that is shown
    void Destroy();
    // Others on the node rely on it: it goes with the node only.
    virtual bool IsPartOfNode() const { return false; }

    // A template was made or a node copied, and the whole tree stands: keep references to what lies below.
    // Called for inner nodes first, hidden ones too, before any other hook. Not called by Node::Add.
    virtual void FindParts() {}

    virtual void Created() {}    // once, when its node is first active, inside the call that adds or shows it
    virtual void Enabled() {}    // each time it becomes active
    virtual void Started() {}    // before its first update; all Created hooks of a scene come first
    virtual void FixedStep() {}  // 60 times a second, whatever the time scale
    virtual void Frame() {}
    virtual void LateFrame() {}  // after every Frame
    virtual void Disabled() {}
    virtual void Destroyed() {}  // only after Created; references to it are already empty

    virtual void ParentChanged() {}    // its node, or one above, was moved below another parent
    virtual void ChildrenChanged() {}  // a child of its node came, went, changed its place in the order or was shown

    // Takes over what a copied component holds besides its described fields, which are there already.
    virtual void CopyFrom(const Component& original, const CopyMap& copies) {}

    // Calls after so many seconds of game time, while this component is active or not. Several may be pending.
    void After(double seconds, std::function<void()> call);
    void CancelTimers();

    // Stops every routine that this component owns (engine/scene/Routine.h).
    void StopRoutines();

    const ComponentClass& GetClass() const { return *kind; }

private:
    friend class Node;
    friend class Hooks;
    friend class Routines;
    friend class Timers;
    void Refresh();  // brings its state in line with its node and its own switch
    void End(bool withHook);

    Node* node;
    const ComponentClass* kind;
    bool enabled = true;
    bool created = false, started = false, active = false, hasTimers = false;
    std::int32_t places[3] = {-1, -1, -1};  // in the lists of what is updated
    std::vector<std::shared_ptr<Routine::State>> routines;
};

// What is known of each class of components; made at its first use.
struct ComponentClass {
    const std::type_info* type;
    std::uint8_t hooks;
    Component* (*make)();
    // Where an object of this class holds a wanted one: filled in as classes are asked for.
    mutable std::vector<std::int32_t> offsets;
    mutable const ClassInfo* info = nullptr;
    mutable bool infoKnown = false;

    const ClassInfo* Info() const;  // null when the class is not described
};

// The counterparts of what was copied together, for references inside a tree.
class CopyMap {
public:
    virtual ~CopyMap() = default;
    // The copy of an object of the copied tree; the object itself when it lies outside.
    template <class T>
    Ref<T> Of(const Ref<T>& original) const {
        T* object = original.Get();
        return object ? Ref<T>(static_cast<T*>(Find(object))) : Ref<T>();
    }

protected:
    virtual Object* Find(Object* original) const = 0;
};

namespace detail {
constexpr std::int32_t offsetUnknown = INT32_MIN, offsetNone = INT32_MIN + 1;
int NextCastNumber();
void StoreOffset(const ComponentClass& kind, int number, std::int32_t offset);
template <class T>
int CastNumber() {
    static const int number = NextCastNumber();
    return number;
}
}  // namespace detail

// The component as another class or interface that it implements, or null. Much faster than dynamic_cast.
template <class T>
T* CastTo(Component& component) {
    const ComponentClass& kind = component.GetClass();
    const int number = detail::CastNumber<T>();
    std::int32_t offset = std::size_t(number) < kind.offsets.size() ? kind.offsets[number] : detail::offsetUnknown;
    if (offset == detail::offsetUnknown) {
        if (!component.IsAlive()) return nullptr;
        T* found = dynamic_cast<T*>(&component);
        offset = found ? std::int32_t((const char*)(found) - (const char*)(&component)) : detail::offsetNone;
        detail::StoreOffset(kind, number, offset);
    }
    return offset == detail::offsetNone ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(&component) + offset);
}

#include "engine/scene/Node.h"
