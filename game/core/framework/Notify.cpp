/*
 * Creates the two notice buses and opens the game bus to scripts. Register wraps a script function
 * so that it receives its own copy of the payload, while Firedelay hands a script's record to the
 * same event class that C++ callers use. The names of both id enums are registered during static
 * initialisation, from the lists that also declare the enums.
 */
#include "game/core/framework/Notify.h"

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/NotifyNet.h"

EventBus& Notify::Event::Bus() {
    static EventBus* bus = new EventBus(EventBus::Order::NewestFirst);
    return *bus;
}

EventBus& NotifyNet::Event::Bus() {
    static EventBus* bus = new EventBus(EventBus::Order::OldestFirst);
    return *bus;
}

DESCRIBED(GameNotify);
DESCRIBED(Notify::LuaEvent);

void GameNotify::Describe(Class<GameNotify>& c) {
    c.constructor<int, float, bool, std::string, Ref<Object>>()
        .field("intContent", &GameNotify::intContent)
        .field("floatContent", &GameNotify::floatContent)
        .field("boolContent", &GameNotify::boolContent)
        .field("strContent", &GameNotify::strContent)
        .field("objContent", &GameNotify::objContent);
}

void Notify::LuaEvent::Describe(Class<LuaEvent>& c) {
    c.function("Register", &LuaEvent::Register)
        .function("Firedelay", &LuaEvent::Firedelay)
        .function("DeRegister", &LuaEvent::DeRegister);
}
void Notify::LuaEvent::Register(GameMsgID id, Ref<Object> owner, std::function<void(Rec<GameNotify>)> callback) {
    if (!callback) return Log::Error("a script listens to event {0} without a function", id);
    // The payload pointer is null when an id is fired alone; the script then gets an empty Rec.
    Event::Register(id, owner.Get(), [callback](const GameNotify* payload) {
        callback(payload ? Rec<GameNotify>::Make(*payload) : Rec<GameNotify>());
    });
}
void Notify::LuaEvent::Firedelay(GameMsgID id, Rec<GameNotify> payload) {
    payload ? Event::Firedelay(id, *payload) : Event::Firedelay(id);
}

// Scripts name the ids as the code does.
#define MESSAGE(name, id) {#name, id},
// The constant exists to run this lambda at start-up. MESSAGE(E_A, 5) becomes {"E_A", 5}, so the
// macro must stay defined until both lists are included.
static const bool namesOfIds = [] {
    Classes::RegisterEnum({"GameMsgID",
                           {
#include "game/core/framework/GameMsgID.inc"
                           }},
                          typeid(GameMsgID));
    Classes::RegisterEnum({"Pb.CNetMsgID",
                           {
#include "game/core/framework/CNetMsgID.inc"
                           }},
                          typeid(Pb::CNetMsgID));
    return true;
}();
#undef MESSAGE
