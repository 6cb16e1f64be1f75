#pragma once
// Lets scripts attach functions to moments of the game by number.
#include <map>
#include <vector>

#include "engine/scene/Value.h"

enum class ELuaEvent : int { E_InitAudio = 0 };

template <class T>
class Class;

class LuaEventHandler {
public:
    static void Describe(Class<LuaEventHandler>& c);
    static void RegEvent(ELuaEvent id, FunctionValue function);  // once, however often it is asked for
    static void RemoveEvent(ELuaEvent id, FunctionValue function);
    static void CleanAllEvent() { mLuaEventHandlerDict.clear(); }
    static void TriggerEvent(ELuaEvent id);

private:
    inline static std::map<ELuaEvent, std::vector<FunctionValue>> mLuaEventHandlerDict;
};
