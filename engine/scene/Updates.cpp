/*
 * Keeps what the frame loop works through: hooks of active components, timed calls by due time,
 * and destroyed objects waiting to be freed. Code that runs during a visit may change the same
 * lists, so entries are blanked, appended or moved out first. Each group's state is made at first
 * use and not deleted.
 */
#include "engine/scene/Updates.h"

#include "engine/base/Log.h"

// ---- Hooks

namespace {
// Components in the order they became active. A gap is left where one went, and closed after the next visit.
struct Visited {
    std::vector<Component*> components;
    bool hasGaps = false;
};
struct HookState {
    Visited lists[3];
    std::vector<Ref<Component>> toStart;
};
HookState& AllHooks() {
    static HookState* state = new HookState;
    return *state;
}
// These tables and HookState::lists are indexed by Hooks::Kind, so their order must follow that
// enum.
constexpr std::uint8_t bitOf[] = {HookFixedStep, HookFrame, HookLateFrame};
void (Component::*const hookOf[])() = {&Component::FixedStep, &Component::Frame, &Component::LateFrame};
constexpr const char* nameOf[] = {"FixedStep", "Frame", "LateFrame"};
}  // namespace

void Hooks::Call(Component& component, void (Component::*hook)(), const char* name) {
    try {
        (component.*hook)();
    } catch (...) {
        LogCurrentException((ReadableName(typeid(component).name()) + "::" + name).c_str());
    }
}

void Hooks::Enter(Component& component) {
    HookState& state = AllHooks();
    std::uint8_t hooks = component.kind->hooks;
    for (int kind = 0; kind < 3; ++kind) {
        if (!(hooks & bitOf[kind])) continue;
        // The place lets Leave find the entry without a search. A component must have left before
        // it enters again, or the place of its first entry would be lost.
        component.places[kind] = std::int32_t(state.lists[kind].components.size());
        state.lists[kind].components.push_back(&component);
    }
    if ((hooks & HookStarted) && !component.started) state.toStart.push_back(component);
}

void Hooks::Leave(Component& component) {
    for (int kind = 0; kind < 3; ++kind) {
        std::int32_t& place = component.places[kind];
        if (place < 0) continue;
        Visited& list = AllHooks().lists[kind];
        // Blanked, not erased, so that the places of the others and the index of a running visit
        // stay right. A place below 0 means not listed, so a second Leave does nothing.
        list.components[std::size_t(place)] = nullptr;
        list.hasGaps = true;
        place = -1;
    }
}

void Hooks::RunStarts() {
    std::vector<Ref<Component>>& toStart = AllHooks().toStart;
    // The size is read anew each round, because Started may bring in components, which then start
    // in the same pass.
    for (std::size_t i = 0; i < toStart.size(); ++i) {
        Component* component = toStart[i].Get();
        if (!component || component->started || !component->active) continue;
        component->started = true;
        Call(*component, &Component::Started, "Started");
    }
    toStart.clear();
}

void Hooks::Run(Kind kind) {
    RunStarts();
    Visited& list = AllHooks().lists[kind];
    // The count is fixed beforehand: what enters during the visit waits for the next Run, which
    // calls Started first.
    for (std::size_t i = 0, count = list.components.size(); i < count; ++i)
        if (Component* component = list.components[i]) Call(*component, hookOf[kind], nameOf[kind]);
    if (!list.hasGaps) return;
    std::erase(list.components, nullptr);
    // With a, a gap and c, c moves from place 2 to 1; its own record must follow, or Leave would
    // blank the wrong entry.
    for (std::size_t i = 0; i < list.components.size(); ++i) list.components[i]->places[kind] = std::int32_t(i);
    list.hasGaps = false;
}

// ---- Timed calls

namespace {
struct Timer {
    double due;
    std::uint64_t number;  // of two that are due together the older one is first
    Ref<Component> owner;
    std::function<void()> call;
    // The heap functions keep the greatest in front, so the order is reversed: a timer due at 2
    // counts as less than one due at 1.
    bool operator<(const Timer& other) const { return due != other.due ? due > other.due : number > other.number; }
};
struct TimerState {
    std::vector<Timer> heap;
    std::uint64_t next = 0;
    bool running = false;
};
TimerState& AllTimers() {
    static TimerState* state = new TimerState;
    return *state;
}
}  // namespace

// Negative seconds count as 0. RunDue accepts what is due up to one tolerance ahead, so two
// tolerances put a new call beyond its running loop.
void Timers::Add(Component& owner, double seconds, std::function<void()> call) {
    TimerState& state = AllTimers();
    owner.hasTimers = true;
    // One set by a timed call has its turn in the next frame at the earliest.
    double due = Clock::Game() + std::max(seconds, state.running ? 2 * Clock::tolerance : 0);
    state.heap.push_back({due, state.next++, owner, std::move(call)});
    std::push_heap(state.heap.begin(), state.heap.end());
}

void Timers::Cancel(Component& owner) {
    // Moved out first: what the calls hold may cancel others as it goes.
    std::vector<Timer>& heap = AllTimers().heap;
    // Timers whose owner has gone are dropped too. The partition breaks the heap order, hence
    // make_heap afterwards.
    auto isOther = [&](const Timer& timer) { return timer.owner && timer.owner != &owner; };
    auto end = std::partition(heap.begin(), heap.end(), isOther);
    std::vector<Timer> cancelled(std::make_move_iterator(end), std::make_move_iterator(heap.end()));
    heap.erase(end, heap.end());
    std::make_heap(heap.begin(), heap.end());
    owner.hasTimers = false;
}

void Timers::RunDue() {
    TimerState& state = AllTimers();
    const double now = Clock::Game() + Clock::tolerance;
    state.running = true;
    while (!state.heap.empty() && state.heap.front().due <= now) {
        std::pop_heap(state.heap.begin(), state.heap.end());
        Timer timer = std::move(state.heap.back());
        state.heap.pop_back();
        if (timer.owner) Guard("timed call", timer.call);
    }
    state.running = false;
}

void Timers::Clear() { std::vector<Timer> gone = std::move(AllTimers().heap); }

// ---- What was destroyed

namespace {
struct TreeState {
    std::vector<Node*> roots;
    std::vector<Node*> deadNodes;
    std::vector<Component*> deadComponents;
};
TreeState& Tree() {
    static TreeState* state = new TreeState;
    return *state;
}
}  // namespace

std::vector<Node*>& SceneTree::Roots() { return Tree().roots; }
void SceneTree::Bury(Node& node) { Tree().deadNodes.push_back(&node); }
void SceneTree::Bury(Component& component) { Tree().deadComponents.push_back(&component); }

void SceneTree::FreeDead() {
    TreeState& tree = Tree();
    // Destructors may bury more, so this goes on until both lists stay empty. Components go before
    // nodes, because each is looked up in its node, which must still stand.
    while (!tree.deadNodes.empty() || !tree.deadComponents.empty()) {
        std::vector<Component*> components = std::move(tree.deadComponents);
        std::vector<Node*> nodes = std::move(tree.deadNodes);
        tree.deadComponents.clear();
        tree.deadNodes.clear();
        for (Component* component : components) {
            Node& node = component->GetNode();
            auto held = std::find_if(node.components.begin(), node.components.end(),
                                     [&](const auto& each) { return each.get() == component; });
            // Held until the end of the round, so its destructor runs when the node's list and
            // hook bits are right again.
            std::unique_ptr<Component> last = std::move(*held);
            node.components.erase(held);
            node.hooks = 0;
            for (const auto& other : node.components) node.hooks |= other->GetClass().hooks;
        }
        for (Node* node : nodes) delete node;
    }
}

void SceneTree::DestroyAll(bool keptToo) {
    // A copy, so that the walk does not depend on what Destroy does to the list.
    std::vector<Node*> roots = Roots();
    for (Node* root : roots)
        if (keptToo || !root->kept) root->Destroy();
}
