#pragma once
// Publish and subscribe by number, the machinery of the game's two buses (Notify.h and NotifyNet.h).
// Main thread only. Owners may come, leave or be destroyed while an event is delivered.
#include <functional>
#include <list>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/base/Object.h"

struct EventPayload {
    virtual ~EventPayload() = default;
};

// Passes a payload to listeners that each name the kind they expect; another kind reads as null.
struct AnyPayload {
    const EventPayload* payload = nullptr;
    template <class T>
    requires std::is_base_of_v<EventPayload, T>
    operator const T*() const { return dynamic_cast<const T*>(payload); }
};

using EventCallback = std::function<void(AnyPayload)>;

// A listener out of any callable or member function that takes nothing or a const pointer to its payload.
template <class T, class F>
EventCallback BindEvent(T* owner, F callback) {
    if constexpr (std::is_member_function_pointer_v<F>) {
        if constexpr (std::is_invocable_v<F, T*>)
            return [owner, callback](AnyPayload) { (owner->*callback)(); };
        else
            return [owner, callback](AnyPayload payload) { (owner->*callback)(payload); };
    } else if constexpr (std::is_invocable_v<F>) {
        return [callback = std::move(callback)](AnyPayload) { callback(); };
    } else {
        return callback;
    }
}

class EventBus {
public:
    enum class Order { NewestFirst, OldestFirst };
    explicit EventBus(Order pumpOrder) : pumpOrder(pumpOrder) {}

    // One entry for each owner and id; further callbacks of the owner join it and are called in the order added.
    void Register(int id, Ref<Object> owner, EventCallback callback);
    void Deregister(Ref<Object> owner);
    // Delivers at once, the owner registered last comes first.
    void Fire(int id, const EventPayload* payload);
    // Delivers once with the next pump. Dropped when nobody listens now; a repeated request goes to the end.
    void FireLater(int id);
    // Removes it from what the next pump delivers. False when it was not there.
    bool TakeQueued(int id) { return std::erase(queue, id) > 0; }
    void Pump();

private:
    struct Entry {
        Ref<Object> owner;
        std::list<EventCallback> callbacks;  // a list: one may be added while another runs
        bool removed = false;
        bool IsLive() const { return !removed && owner; }
    };
    using Entries = std::vector<std::unique_ptr<Entry>>;

    bool HasListeners(int id) const;
    void Deliver(int id, const EventPayload* payload, Order order);
    void Call(int id, Entry& entry, const EventPayload* payload);
    void Sweep();

    Order pumpOrder;
    std::unordered_map<int, Entries> entriesOf;
    std::vector<int> queue;
    int delivering = 0;  // entries are only marked while a delivery walks them
    bool unswept = false;
};
