#pragma once
// What a page or system listens to while it is open. End (or the scope's own end) removes every listener that was
// added through it at once: from both buses and from the signals of buttons, toggles and whatever else takes an owner.
//
//     scope.Listen(GameMsgID::E_Redpoint, [this] { ShowRedpoint(); });
//     scope.Listen(Pb::CNetMsgID::E_UpdateCoin, [this] { ShowCoins(); });
//     scope.Listen(button->onClick, [this] { Buy(); });
#include <memory>

#include "engine/base/Signal.h"
#include "game/core/framework/Notify.h"
#include "game/core/framework/NotifyNet.h"

// Removes what was registered under this owner from both buses.
inline void StopListening(Ref<Object> owner) {
    Notify::Event::Degister(owner);
    NotifyNet::Event::Deregister(owner);
}

class Scope {
public:
    Scope() = default;
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
    ~Scope() { End(); }

    template <class F>
    void Listen(Notify::Id id, F callback) {
        Notify::Event::Register(id, GetOwner(), callback);
    }
    template <class F>
    void Listen(GameMsgID id, F callback) {
        Listen(Notify::Id(id), std::move(callback));
    }
    template <class F>
    void Listen(Pb::CNetMsgID id, F callback) {
        NotifyNet::Event::Register(id, GetOwner(), std::move(callback));
    }
    template <class... Args, class F>
    void Listen(Signal<Args...>& signal, F callback) {
        signal.Add(GetOwner(), std::move(callback));
    }
    // The owner to name where something else is to end with this scope.
    Object* GetOwner() {
        if (!owner) owner = std::make_unique<Object>();
        return owner.get();
    }
    void End() {
        if (!owner) return;
        owner.reset();
        StopListening({});  // sweeps the listeners whose owner is gone
    }

private:
    std::unique_ptr<Object> owner;
};
