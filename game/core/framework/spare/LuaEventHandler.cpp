/*
 * Keeps one list of script functions for each event, shared by the whole program, and calls them
 * in the order in which they were registered.
 */
#include "game/core/framework/spare/LuaEventHandler.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Describe.h"

DESCRIBED(LuaEventHandler);
DESCRIBED_ENUM(ELuaEvent, {{"E_InitAudio", 0}});

void LuaEventHandler::Describe(Class<LuaEventHandler>& c) {
    c.function("RegEvent", &LuaEventHandler::RegEvent)
        .function("RemoveEvent", &LuaEventHandler::RemoveEvent)
        .function("CleanAllEvent", &LuaEventHandler::CleanAllEvent)
        .function("TriggerEvent", &LuaEventHandler::TriggerEvent);
}

void LuaEventHandler::RegEvent(ELuaEvent id, FunctionValue function) {
    if (!function) {
        // An event that has no described name is logged by its number.
        const std::string* name = Classes::FindEnum(typeid(ELuaEvent))->NameOf(std::int64_t(id));
        return Log::Warning("注册的lua回调函数不存在, EventId=：{0}", name ? *name : ToText(id));
    }
    std::vector<FunctionValue>& functions = mLuaEventHandlerDict[id];
    // A second entry would make the function run twice for one event.
    if (std::find(functions.begin(), functions.end(), function) == functions.end()) functions.push_back(function);
}

void LuaEventHandler::RemoveEvent(ELuaEvent id, FunctionValue function) {
    if (auto found = mLuaEventHandlerDict.find(id); found != mLuaEventHandlerDict.end())
        std::erase(found->second, function);
}

void LuaEventHandler::TriggerEvent(ELuaEvent id) {
    auto found = mLuaEventHandlerDict.find(id);
    if (found == mLuaEventHandlerDict.end()) return;
    // Calls work on this copy, so changes made by a function count from the next trigger on: one
    // that is added waits, and one that is removed meanwhile still runs this time.
    const std::vector<FunctionValue> functions = found->second;  // one may remove itself
    for (const FunctionValue& function : functions) (*function)({});
}
