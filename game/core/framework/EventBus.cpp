/*
 * Delivers numbered events to callbacks grouped by owner, at once through Fire or at the next Pump
 * through FireLater. Listeners may register, deregister or fire during a delivery: removal then
 * only marks entries, and Sweep erases them when the outermost delivery is over.
 */
#include "game/core/framework/EventBus.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"

namespace {
// Stands in the queue behind what the running pump has still to deliver.
constexpr int endOfPump = std::numeric_limits<int>::min();
}  // namespace

void EventBus::Register(int id, Ref<Object> owner, EventCallback callback) {
    if (!owner || !callback) {
        Log::Error("a listener of event {0} has no {1} and is left out", id, owner ? "callback" : "owner");
        return;
    }
    Entries& entries = entriesOf[id];
    // An owner has one live entry per event, and its callbacks run in the order they were added,
    // even when entries go newest first.
    auto own = std::find_if(entries.begin(), entries.end(),
                            [&](const auto& entry) { return entry->IsLive() && entry->owner == owner; });
    if (own == entries.end()) own = entries.insert(own, std::make_unique<Entry>(Entry{owner, {}}));
    (*own)->callbacks.push_back(std::move(callback));
}

void EventBus::Deregister(Ref<Object> owner) {
    // Covers all events and also marks entries that are no longer live.
    for (auto& [id, entries] : entriesOf)
        for (auto& entry : entries)
            if (!entry->IsLive() || entry->owner == owner) entry->removed = unswept = true;
    Sweep();
}

void EventBus::Fire(int id, const EventPayload* payload) { Deliver(id, payload, Order::NewestFirst); }

void EventBus::FireLater(int id) {
    // Whoever registers between this call and the pump does not cause the event to be queued.
    if (!HasListeners(id)) return;
    // Points just behind the last marker, or at the start if there is none. Repeats are dropped
    // only from there on: with 7, marker, 4, 5 queued, another 4 gives 7, marker, 5, 4.
    const auto nextPump = std::find(queue.rbegin(), queue.rend(), endOfPump).base();
    queue.erase(std::remove(nextPump, queue.end(), id), queue.end());
    queue.push_back(id);
}

// An id stays in the queue until its turn, so that an earlier listener can still take it out.
void EventBus::Pump() {
    if (queue.empty()) return;
    // Events queued by listeners land behind this marker and wait for the next pump; otherwise an
    // event that queues itself would never let this one end. The marker's value must not be used
    // as an event id.
    queue.push_back(endOfPump);
    while (true) {
        const int id = queue.front();
        queue.erase(queue.begin());
        if (id == endOfPump) return;
        Deliver(id, nullptr, pumpOrder);
    }
}

bool EventBus::HasListeners(int id) const {
    auto found = entriesOf.find(id);
    return found != entriesOf.end() &&
           std::any_of(found->second.begin(), found->second.end(), [](const auto& entry) { return entry->IsLive(); });
}

void EventBus::Deliver(int id, const EventPayload* payload, Order order) {
    auto found = entriesOf.find(id);
    if (found == entriesOf.end()) return;
    Entries& entries = found->second;
    // A depth, not a flag, because a callback may fire another event.
    ++delivering;
    // Entries added meanwhile stand behind the counted ones and are not called.
    const std::size_t count = entries.size();
    for (std::size_t i = 0; i < count; ++i)
        Call(id, *entries[order == Order::NewestFirst ? count - 1 - i : i], payload);
    --delivering;
    Sweep();
}

void EventBus::Call(int id, Entry& entry, const EventPayload* payload) {
    // Counted first, so a callback added to this entry meanwhile waits for the next delivery.
    // Liveness is tested before each call, so deregistering the owner stops the rest.
    std::size_t count = entry.callbacks.size();
    for (auto callback = entry.callbacks.begin(); count > 0 && entry.IsLive(); ++callback, --count) {
        try {
            (*callback)(AnyPayload{payload});
        } catch (...) {
            // An exception ends only its own callback; the others still run.
            LogCurrentException(Format("event {0}", id).c_str());
        }
    }
    if (!entry.IsLive()) unswept = true;
}

void EventBus::Sweep() {
    if (delivering || !unswept) return;
    unswept = false;
    Entries gone;  // what a callback holds may call the bus again as it ends
    for (auto it = entriesOf.begin(); it != entriesOf.end();) {
        for (auto& entry : it->second)
            if (!entry->IsLive()) gone.push_back(std::move(entry));
        // Moving an entry out leaves a null pointer, which is erased here. The entries themselves
        // end with `gone`, after the loop, when the map is whole again.
        std::erase(it->second, nullptr);
        it = it->second.empty() ? entriesOf.erase(it) : std::next(it);
    }
}
