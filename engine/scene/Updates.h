#pragma once
// What the frame loop visits, inside this library: hooks of active components, timed calls, routines, and what was
// destroyed and is to be freed.
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

class Hooks {
public:
    enum Kind { FixedStep, Frame, LateFrame };
    static void Enter(Component& component);
    static void Leave(Component& component);
    // Starts what is new, then calls the hook of all that were active when it began.
    static void Run(Kind kind);
    // One hook, guarded; an error is logged with the name of the class.
    static void Call(Component& component, void (Component::*hook)(), const char* name);

private:
    static void RunStarts();
};

class Timers {
public:
    static void Add(Component& owner, double seconds, std::function<void()> call);
    static void Cancel(Component& owner);
    static void RunDue();
    static void Clear();
};

class Routines {
public:
    static void Run(Wait::Phase phase);
    static void BeginFixedStep();
    static void StopAllOf(Component& owner);
    static void FreeEnded();  // never from inside a routine

    using State = std::shared_ptr<Routine::State>;
    static void Begin(Component& owner, const State& state);
    static void Leave(Routine::State& state);  // it ended: its owner forgets it
    static void Stop(State state);             // with what it waits for and what waits for it
    static const State& StateOf(const Routine& routine) { return routine.state; }
};

class SceneTree {
public:
    static std::vector<Node*>& Roots();
    static Node* New(std::string name, Node* parent);  // without any hook
    // Puts trees that were built apart in their place: finds all parts, then runs their first hooks.
    static void Place(std::span<Node* const> built);
    static void Bury(Node& node);  // already out of the tree
    static void Bury(Component& component);
    static void FreeDead();
    static void DestroyAll(bool keptToo);
    static void Keep(Node& root) { root.kept = true; }
    static Node* FindByTag(Node& top, std::string_view tag);
    static void FindParts(Node& node);
};
