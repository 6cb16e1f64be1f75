/*
 * Keeps a component's hooks and updates in step with its node and its own switch. SetEnabled and
 * Destroy both go through Refresh, which compares the wanted state with the recorded one and calls
 * hooks only on a change. End then cuts the component off from updates, routines, timers and its
 * class. The rest looks up class descriptions and remembers the offsets that CastTo uses.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "engine/scene/Updates.h"

namespace {
// What a component is after its end: nothing that anybody could ask for.
const ComponentClass& NoClass() {
    static const ComponentClass none{&typeid(void), 0, nullptr, {}};
    return none;
}
}  // namespace

// The constructor takes no arguments, so its maker leaves the node in this variable beforehand. It
// is emptied at once, so that no second component gets it.
Component::Component() : node(std::exchange(detail::nodeOfNewComponent, nullptr)), kind(&NoClass()) {}

Component::~Component() { Hooks::Leave(*this); }

void Component::SetEnabled(bool on) {
    if (enabled == on || !IsAlive()) return;
    enabled = on;
    Refresh();
}

// Every hook may change what it stands on, so the state is compared anew after each.
void Component::Refresh() {
    // Only a hidden node stops routines; switching off the component alone lets them run on.
    if (!node->active) StopRoutines();
    if (node->active && !created) {
        // Set before the hook, so a Refresh from inside Created does not call it again.
        created = true;
        Hooks::Call(*this, &Component::Created, "Created");
    }
    bool on = created && enabled && node->active && IsAlive();
    if (on == active) return;
    // Also set first: if Enabled switches the component off, the inner Refresh sees it active and
    // calls Disabled.
    active = on;
    if (on) {
        Hooks::Enter(*this);
        Hooks::Call(*this, &Component::Enabled, "Enabled");
    } else {
        Hooks::Leave(*this);
        Hooks::Call(*this, &Component::Disabled, "Disabled");
    }
}

void Component::Destroy() {
    if (!IsAlive()) return;
    if (IsPartOfNode())
        return Log::Error("{0}: its {1} goes with the node only", node->GetName(), ReadableName(kind->type->name()));
    // Switched off while still alive, so Disabled comes before Destroyed.
    enabled = false;
    Refresh();
    // Disabled may have destroyed it already.
    if (!IsAlive()) return;
    Retire();
    SceneTree::Bury(*this);
    node->TreeChanged();
    End(true);
}

void Component::End(bool withHook) {
    Hooks::Leave(*this);
    StopRoutines();
    CancelTimers();
    // CastTo can no longer use the offsets known for its real class.
    kind = &NoClass();
    if (withHook && created) Hooks::Call(*this, &Component::Destroyed, "Destroyed");
}

void Component::After(double seconds, std::function<void()> call) {
    if (IsAlive()) Timers::Add(*this, seconds, std::move(call));
}
void Component::CancelTimers() {
    if (hasTimers) Timers::Cancel(*this);
}
void Component::StopRoutines() {
    if (!routines.empty()) Routines::StopAllOf(*this);
}

void Component::Describe(Class<Component>& c) {
    c.property("Enabled", &Component::IsEnabled, &Component::SetEnabled)
        .readOnly("Node", [](Component& self) { return Ref<Node>(self.GetNode()); })
        .method("IsActive", &Component::IsActive)
        .method("Destroy", &Component::Destroy);
}
DESCRIBED(Component);

const ClassInfo* ComponentClass::Info() const {
    if (!infoKnown) info = Classes::Find(*type);
    // Set for null as well, so a class without a description is searched for once.
    infoKnown = true;
    return info;
}

namespace detail {
int NextCastNumber() {
    static int next = 0;
    return next++;
}
void StoreOffset(const ComponentClass& kind, int number, std::int32_t offset) {
    // Storing number 5 in a list of 2 makes it 6 long; the gap reads as not yet asked.
    if (kind.offsets.size() <= std::size_t(number)) kind.offsets.resize(std::size_t(number) + 1, offsetUnknown);
    kind.offsets[std::size_t(number)] = offset;
}
}  // namespace detail
