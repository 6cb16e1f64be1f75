/*
 * Collects a role's messages as they are fired and calls their listeners together when Deliver
 * runs.
 */
#include "game/fight/roles/data/RoleNotify.h"

void RoleNotify::Register(RoleMsgID id, Ref<Object> owner, std::function<void()> listener) {
    ListenersOf(id).Add(owner, std::move(listener));
}

void RoleNotify::Deregister(RoleMsgID id, Ref<Object> owner) { ListenersOf(id).Remove(owner); }

void RoleNotify::Fire(RoleMsgID id) {
    if (ListenersOf(id).IsEmpty()) return;
    // Removed and added again at the end: fired as A, B, A, they are delivered as B, A.
    std::erase(fires, id);
    fires.push_back(id);
}

// What a listener fires waits for the next frame.
void RoleNotify::Deliver() {
    // After the swap, a listener that fires writes to the other list and cannot disturb this loop.
    delivering.swap(fires);
    for (RoleMsgID id : delivering) ListenersOf(id).Raise();
    delivering.clear();
}

void RoleNotify::OnClean() {
    fires.clear();
    for (Signal<>& listeners : eventsDic) listeners.Clear();
}
