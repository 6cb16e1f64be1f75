#pragma once
// The change-notice bus: player data, time or the battle has changed. Most notices carry nothing; a record that
// travels with one derives from NotifyNet::Message.
#include "game/core/framework/EventBus.h"

namespace Pb {
enum class CNetMsgID : int {
#define MESSAGE(name, id) name = id,
#include "game/core/framework/CNetMsgID.inc"
#undef MESSAGE
};
}  // namespace Pb

namespace NotifyNet {

struct Message : EventPayload {};

struct Id {
    int value;
    Id(int value) : value(value) {}
    Id(Pb::CNetMsgID id) : value(int(id)) {}
};

class Event {
public:
    template <class T, class F>
    static void Register(Id id, T* owner, F callback) {
        Bus().Register(id.value, owner, BindEvent(owner, std::move(callback)));
    }
    static void Deregister(Ref<Object> owner) { Bus().Deregister(owner); }
    // At once, the owner registered last comes first.
    static void Fire(Id id) { Bus().Fire(id.value, nullptr); }
    static void Fire(Id id, const Message& payload) { Bus().Fire(id.value, &payload); }
    // Once with the next fixed step, the owner registered first comes first; at once when there is a payload.
    static void Firedelay(Id id) { Bus().FireLater(id.value); }
    static void Firedelay(Id id, const Message& payload) { Fire(id, payload); }
    static void Update() { Bus().Pump(); }

private:
    static EventBus& Bus();
};

}  // namespace NotifyNet
