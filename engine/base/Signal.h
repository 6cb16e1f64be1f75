#pragma once
// A list of callbacks that an owner raises. Each is stored with the object it belongs to and skipped once that is
// gone. A callback may add, remove or clear listeners, or destroy the owner of the signal, while it is called.
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Object.h"

template <class... Args>
class Signal {
public:
    using Callback = std::function<void(Args...)>;

    // A listener without an owner stays until it is cleared.
    void Add(Callback callback) { Insert({}, false, std::move(callback)); }
    void Add(Ref<Object> owner, Callback callback) { Insert(owner, true, std::move(callback)); }
    void Set(Ref<Object> owner, Callback callback) {
        Clear();
        Add(owner, std::move(callback));
    }
    void Remove(Ref<Object> owner) {
        for (auto& listener : listeners)
            if (listener->owned && listener->owner == owner) listener->removed = true;
        Sweep();
    }
    void Clear() {
        for (auto& listener : listeners) listener->removed = true;
        Sweep();
    }
    bool IsEmpty() const { return listeners.empty(); }
    std::size_t Count() const { return listeners.size(); }

    // Calls those that were there when it began, oldest first, each guarded on its own.
    void Raise(Args... args) const {
        if (listeners.empty()) return;
        std::vector<std::shared_ptr<Listener>> snapshot = listeners;
        for (const auto& listener : snapshot) {
            if (listener->removed || (listener->owned && !listener->owner)) continue;
            Guard("signal", [&] { listener->callback(args...); });
        }
    }

private:
    struct Listener {
        Ref<Object> owner;
        bool owned;
        Callback callback;
        bool removed = false;
    };
    void Insert(Ref<Object> owner, bool owned, Callback callback) {
        if (!callback) return;
        Sweep();
        listeners.push_back(std::make_shared<Listener>(Listener{owner, owned, std::move(callback)}));
    }
    void Sweep() {
        std::erase_if(listeners, [](const auto& l) { return l->removed || (l->owned && !l->owner); });
    }
    std::vector<std::shared_ptr<Listener>> listeners;
};
