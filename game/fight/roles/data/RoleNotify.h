#pragma once
// A role's own messages. However often one is fired, it is delivered once with his next frame, in the place of its
// last firing.
#include <array>
#include <vector>

#include "engine/base/Signal.h"

enum class RoleMsgID : int { E_UpdateBuff = 1, E_ChangeWeapon = 2, E_ChangeModel = 3, E_ChangeWing = 4 };

class RoleNotify {
public:
    void Register(RoleMsgID id, Ref<Object> owner, std::function<void()> listener);
    void Deregister(RoleMsgID id, Ref<Object> owner);
    void Fire(RoleMsgID id);  // dropped when nobody listens
    void OnUpdate() {
        if (!fires.empty()) Deliver();
    }
    void OnClean();

private:
    void Deliver();
    Signal<>& ListenersOf(RoleMsgID id) { return eventsDic.at(std::size_t(id) - 1); }
    std::vector<RoleMsgID> fires, delivering;
    std::array<Signal<>, std::size_t(RoleMsgID::E_ChangeWing)> eventsDic;
};
