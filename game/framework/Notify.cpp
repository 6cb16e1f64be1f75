/*
 * Provides the two event buses, which differ in the order they serve listeners, and registers the
 * message ids by name during static initialisation, before scripts can ask for them.
 */
#include "game/framework/Notify.h"

#include "engine/scene/Describe.h"
#include "game/framework/NotifyNet.h"

EventBus& Notify::Event::Bus() {
    // Created on first use and never deleted, so it outlives other statics at exit.
    static EventBus* bus = new EventBus(EventBus::Order::NewestFirst);
    return *bus;
}

EventBus& NotifyNet::Event::Bus() {
    static EventBus* bus = new EventBus(EventBus::Order::OldestFirst);
    return *bus;
}

// Scripts name the ids as the code does.
#define MESSAGE(name, id) {#name, id},
static const bool namesOfIds = [] {
    Classes::RegisterEnum({"GameMsgID",
                           {
#include "game/framework/GameMsgID.inc"
                           }},
                          typeid(GameMsgID));
    Classes::RegisterEnum({"Pb.CNetMsgID",
                           {
#include "game/framework/CNetMsgID.inc"
                           }},
                          typeid(Pb::CNetMsgID));
    return true;
}();
#undef MESSAGE
