#pragma once
// The game bus: interface events, guide steps, red dots, save requests, network arrivals. Listeners register under
// an owner and are gone with it:
//
//     Notify::Event::Register(GameMsgID::E_GroupTab, this, [this](const GameNotify* tab) { Show(tab->intContent); });
//     Notify::Event::Fire(GameMsgID::E_GroupTab, GameNotify(3, 0, false, "", nullptr));
#include <string>

#include "engine/base/Rec.h"
#include "game/core/framework/EventBus.h"
#include "game/core/types/CampType.h"

enum class GameMsgID : int {
#define MESSAGE(name, id) name = id,
#include "game/core/framework/GameMsgID.inc"
#undef MESSAGE
};

class RoleBase;
struct GameNotify;
struct MsgEntity;
template <class T>
class Class;

namespace Notify {

struct Args : EventPayload {};

struct Id {  // any number serves as one, though most are named in GameMsgID
    int value;
    Id(int value) : value(value) {}
    Id(GameMsgID id) : value(int(id)) {}
};

class Event {
public:
    template <class T, class F>
    static void Register(Id id, T* owner, F callback) {
        Bus().Register(id.value, owner, BindEvent(owner, std::move(callback)));
    }
    static void Degister(Ref<Object> owner) { Bus().Deregister(owner); }
    // At once, the owner registered last comes first.
    static void Fire(Id id) { Bus().Fire(id.value, nullptr); }
    static void Fire(Id id, const Args& payload) { Bus().Fire(id.value, &payload); }
    // Once with the next fixed step, however often it is asked for; at once when there is a payload.
    static void Firedelay(Id id) { Bus().FireLater(id.value); }
    static void Firedelay(Id id, const Args& payload) { Fire(id, payload); }
    static bool TakeQueued(Id id) { return Bus().TakeQueued(id.value); }
    static void Update() { Bus().Pump(); }

private:
    static EventBus& Bus();
};

// What scripts may do on this bus. Their payload is a GameNotify.
struct LuaEvent {
    static void Describe(Class<LuaEvent>& c);
    static void Register(GameMsgID id, Ref<Object> owner, std::function<void(Rec<GameNotify>)> callback);
    static void Firedelay(GameMsgID id, Rec<GameNotify> payload);
    static void DeRegister(Ref<Object> owner) { Event::Degister(owner); }
};

}  // namespace Notify

struct GameNotify : Notify::Args {
    static void Describe(Class<GameNotify>& c);
    int intContent = 0;
    float floatContent = 0;
    bool boolContent = false;
    std::string strContent;
    Ref<Object> objContent;
    GameNotify() = default;
    explicit GameNotify(Ref<Object> objContent) : objContent(objContent) {}
    GameNotify(int intContent, float floatContent, bool boolContent, std::string strContent, Ref<Object> objContent)
        : intContent(intContent),
          floatContent(floatContent),
          boolContent(boolContent),
          strContent(std::move(strContent)),
          objContent(objContent) {}
};

struct NotifyGameSpawn : Notify::Args {
    std::uint32_t task_id = 0, dialog_id = 0, monster_id = 0;
    NotifyGameSpawn(std::uint32_t task_id, std::uint32_t dialog_id) : task_id(task_id), dialog_id(dialog_id) {}
    explicit NotifyGameSpawn(std::uint32_t monster_id) : monster_id(monster_id) {}
};

struct NotifyMapSpawn : Notify::Args {
    std::uint32_t mapId, plantId, instanceId;
    NotifyMapSpawn(std::uint32_t mapId, std::uint32_t plantId, std::uint32_t instanceId)
        : mapId(mapId), plantId(plantId), instanceId(instanceId) {}
};

struct NotifyEnrollRefresh : Notify::Args {
    std::uint32_t type;
    explicit NotifyEnrollRefresh(std::uint32_t type) : type(type) {}
};

struct NotifyEnergyRevert : Notify::Args {
    CampType camp;
    explicit NotifyEnergyRevert(CampType camp) : camp(camp) {}
};

struct NotifyRoleDie : Notify::Args {
    Ref<RoleBase> role;
    explicit NotifyRoleDie(Ref<RoleBase> role) : role(role) {}
};

struct NotifyNetwork : Notify::Args {  // one received network message
    Rec<MsgEntity> data;
    explicit NotifyNetwork(Rec<MsgEntity> data) : data(std::move(data)) {}
};

struct NotifyOnlineHour : Notify::Args {
    int online;
    explicit NotifyOnlineHour(int online) : online(online) {}
};

struct NotifyOnlineWeek : Notify::Args {
    int week;
    explicit NotifyOnlineWeek(int week) : week(week) {}
};
